using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Sends coins to an agent or a player. The server checks the transfer first; <see cref="TransferWindow"/> then sends it.</summary>
internal sealed class TabSendAgent(Node root, PortalContext portal, TransferWindow window) : View(root)
{
    private readonly InputField receiver = root.Get<InputField>("InputFieldNameAgent");
    private readonly InputField repeated = root.Get<InputField>("InputFieldNameAgent2");
    private readonly InputField amount = root.Get<InputField>("InputFieldGold");
    private readonly InputField note = root.Get<InputField>("InputFieldCode");
    private readonly Label fee = root.Get<Label>("textTransfer");
    private readonly Label received = root.Get<Label>("textTransfer2");
    private readonly Node[] marks = [root.Get("InputFieldNameAgent/AgentLvl0"), root.Get("InputFieldNameAgent/Agent"), root.Get("InputFieldNameAgent/AgentLvl2")];
    private readonly CaptchaBox captcha = new(root, portal);

    private RecordList<AgentInfo> Agents => field ??= new(Node.Get("ListAgent"), (row, agent) =>
    {
        var isChosen = agent.AgentNickName == receiver.Text;
        row.Get<Label>("nickname").Text = agent.AgentName;
        row.Get<Label>("numberPhone").Text = agent.AgentNickName;
        row.Get<Button>("ButtonClick").Interactable = !isChosen;
        row.Get("ButtonClick/chosen").Active = isChosen;
        row.Get<Button>("ButtonClick").SetClicked(() => Choose(agent.AgentNickName));
    });

    /// <summary>Fills in who shall get the coins.</summary>
    public void Choose(string nickName) => receiver.Text = repeated.Text = nickName;

    protected override void OnCreated()
    {
        Node.Get<Button>("btnAccept").Clicked += Check;
        FormKeys.LeadThrough(Check, receiver, repeated, amount, note, captcha.Field);
        receiver.Changed += _ => ShowReceiver();
        amount.Changed += _ => ShowFee();
        window.Sent += Clear;
        Follow(portal.ServerConfig.Agents, agents =>
        {
            Agents.Show(agents?.First ?? []);
            ShowReceiver();
        });
    }

    protected override void OnEnabled()
    {
        Node.Get<Toggle>("side/btnShowList").IsOn = true;
        Clear();
        captcha.Ask();
    }

    private void Clear()
    {
        amount.Text = note.Text = "";
        Choose("");
    }

    private void ShowReceiver()
    {
        var tier = portal.ServerConfig.Agents.Value?.TierOf(receiver.Text);
        for (var level = 0; level < marks.Length; level++)
            marks[level].Active = level == tier;
        Agents.Refill();
        ShowFee();
    }

    private void ShowFee()
    {
        var coins = portal.Texts.Get("16");
        var (kept, left) = ("", "");
        if (receiver.Text.Length > 0 && Money.TryParse(amount.Text, out var sent) && portal.ServerConfig.Agents.Value is { } agents)
        {
            var costs = agents.FeeOf(portal.Session.NickName, receiver.Text, sent);
            (kept, left) = (Money.Coloured(costs), Money.Coloured(sent - costs));
        }

        fee.Markup = $"{portal.Texts.Get("Phí chuyển ")}{coins}: {kept}";
        received.Markup = $"{coins}{portal.Texts.Get(" thực nhận: ")}{left}";
    }

    private void Check()
    {
        var coins = Money.TryParse(amount.Text, out var typed) ? typed : 0;
        var problem = new[] { receiver, repeated, amount, note }.Any(static field => field.Text.Length == 0) ? "KHOANG_TRANG"
            : receiver.Text != repeated.Text ? "NICKNAME_KHAC_NHAU"
            : coins <= 0 ? "AGENT_MIN"
            : coins > portal.Session.Gold ? "NOT_ENOUGHT_MONEY_SEND"
            : null;
        if (problem is not null)
            portal.CommandPopup.ShowCommandPopup(portal.Texts.Get(problem));
        else if (captcha.CheckAnswer())
            Ask(new(receiver.Text, coins, note.Text, captcha.Answer, captcha.SecondToken, captcha.FirstToken));
    }

    private void Ask(TransferCheck transfer)
    {
        // What a transfer costs stands in the list.
        if (portal.ServerConfig.Agents.Value is not { } agents)
        {
            portal.Hub.Load<AgentList>(this, HubRequestCode.MSG_CLIENT_GET_AGENT_LIST, _ => Ask(transfer));
            return;
        }

        var costs = agents.FeeOf(portal.Session.NickName, transfer.Receiver, transfer.Amount);
        portal.Hub.Ask(this, transfer, (TransferChecked answer) => window.Show(transfer, costs, answer.CodeSent));
        captcha.Ask(); // Each one is good for one check.
    }
}
