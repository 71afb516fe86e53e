using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>The safe: coins go into it freely, and come out with a one-time code.</summary>
public sealed class SafeForm(Node root, PortalContext portal) : View(root)
{
    private static readonly (string Name, long Amount)[] Quick = [("100K", 100_000), ("1M", 1_000_000), ("10M", 10_000_000)];

    private readonly Tabs<Way> ways = new();
    private readonly Label gold = root.Get<Label>("boxGold/Text");
    private readonly Label stock = root.Get<Label>("boxCashSave/Text");
    private readonly InputField deposit = root.Get<InputField>("TabIn/GoldSaveIF");
    private readonly InputField withdrawal = root.Get<InputField>("TabOut/GoldGetIF");
    private readonly InputField code = root.Get<InputField>("TabOut/OTPIF");

    private enum Way
    {
        In,
        Out,
    }

    /// <summary>Whether the quick amounts add up, and not replace each other. Then a code is only sent for an amount that can be withdrawn.</summary>
    public bool AddsUp { get; init; }

    public void Show() => ways.Show(Way.In);

    protected override void OnCreated()
    {
        ways.Add(Way.In, FindWay("BtnSaveCash"), Node.Get("TabIn"));
        ways.Add(Way.Out, FindWay("BtnGetCash"), Node.Get("TabOut"));
        foreach (var (name, amount) in Quick)
            Node.Get<Button>($"TabIn/ListSelectValue/{name}").Clicked += () => Choose(amount);
        Node.Get<Button>("TabIn/ListSelectValue/ALL").Clicked += () =>
            deposit.Text = Math.Min(portal.Wallet.Shown.Value, portal.Session.Gold).ToString(CultureInfo.InvariantCulture); // No more than he knows of.
        Node.Get<Button>("TabIn/btnAccept").Clicked += Deposit;
        Node.Get<Button>("TabIn/btnCancle").Clicked += () => deposit.Text = "";
        Node.Get<Button>("TabOut/btnAccept").Clicked += Withdraw;
        Node.Get<Button>("TabOut/btnCancle").Clicked += () => withdrawal.Text = code.Text = "";
        deposit.Submitted += _ => Deposit();
        FormKeys.LeadThrough(Withdraw, withdrawal, code);
        _ = new CodeButton(Node.Get("TabOut/btnGetOTP"), portal, OTP_TYPE.SAFE, "Bg") { CanAsk = () => !AddsUp || IsInSafe(out _) };

        Follow(portal.Wallet.Shown, amount => gold.Text = Money.Format(amount));
        Follow(portal.Session.Stock, amount => stock.Text = Money.Format(amount));
    }

    private Toggle FindWay(string name) => Node.Get<Toggle>($"pages/{name}");

    private void Choose(long amount)
    {
        if (AddsUp && Money.TryParse(deposit.Text, out var before))
            deposit.Text = Money.Format(amount + before);
        else if (AddsUp || amount <= portal.Session.Gold)
            deposit.Text = Money.Format(amount);
        else
            Tell("NOT_ENOUGHT_MONEY_SAVE");
    }

    private void Deposit()
    {
        if (!Read(deposit, out var amount))
            return;
        if (amount > portal.Session.Gold)
        {
            Tell("NOT_ENOUGHT_MONEY_SAVE");
            return;
        }

        Move(SafeDeposit.Code, new SafeDeposit(amount).Write(), HubServerCode.MSG_SERVER_PAY_TO_SAFE, deposit);
    }

    private void Withdraw()
    {
        if (!Read(withdrawal, out _))
            return;
        if (code.Text.Length == 0)
            Tell("OTP_NOT_NULL");
        else if (IsInSafe(out var amount))
            Move(SafeWithdrawal.Code, new SafeWithdrawal(amount, code.Text).Write(), HubServerCode.MSG_SERVER_WITHDRAW_TO_SAFE, withdrawal);
    }

    private void Move(HubRequestCode request, ParameterTable values, HubServerCode answer, InputField field)
    {
        // When nobody knows whether the coins have moved, a second press would move them twice.
        portal.Hub.Ask(this, request, values, answer, (SafeMoved _) => Clear(), Waiting.ForCoins.WhenUnknown(Clear));

        void Clear() => field.Text = code.Text = "";
    }

    private bool IsInSafe(out long amount)
    {
        if (!Read(withdrawal, out amount))
            return false;
        if (amount <= portal.Session.Stock.Value)
            return true;
        Tell("NOT_ENOUGHT_MONEY_GET");
        return false;
    }

    private bool Read(InputField field, out long amount)
    {
        if (Money.TryParse(field.Text, out amount) && amount > 0)
            return true;
        Tell("VALUE_NOT_ACCECPT");
        return false;
    }

    private void Tell(string key) => portal.MiniGames.ShowCommandPopup(portal.Texts.Get(key));
}
