using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>A question with two answers.</summary>
public sealed class ConfirmPopup(Node root, PortalContext portal) : MessagePopup(root, portal)
{
    private static readonly TimeSpan OnlineTime = TimeSpan.FromSeconds(10);

    private readonly Label? balance = root.Find<Label>("balance");
    private readonly Button accept = root.Get<Button>("btnAccept");
    private readonly Button cancel = root.Get<Button>("btnCancel");
    private readonly ConfirmWords usual = new(
        root.Get<Label>("btnAccept/Text").Key ?? "", root.Get<Label>("btnCancel/Text").Key ?? "");

    private Call? onlineCheck;

    /// <summary>Closes the question without an answer.</summary>
    public override void Hide() => Answer(null);

    /// <summary>Closes the question and all that wait, without answers.</summary>
    public void HideAll()
    {
        ForgetWaiting();
        Hide();
    }

    protected override void OnCreated()
    {
        accept.Clicked += () => Answer(Current?.Accepted);
        _ = new EnterButton(accept);
        cancel.Clicked += () => Answer(Current?.Cancelled);
        Node.Find<Button>("btnClose")?.Clicked += Hide;
    }

    protected override void OnOpened(Message message)
    {
        balance?.Markup = $"{Portal.Texts.Get("UI_BALANCE")}: <color=#FFE27A>{Money.Format(Portal.Wallet.Shown.Value)}</color>";
        accept.Node.Get<Label>("Text").Key = (message.Words ?? usual).Accept;
        cancel.Node.Get<Label>("Text").Key = (message.Words ?? usual).Cancel;

        // Who doesn't answer the question whether he is there isn't.
        onlineCheck?.Cancel();
        if (message.Text == Portal.Texts.Get("ONLINE_CONFIRM"))
            onlineCheck = Stage.After(OnlineTime, () => Answer(Current?.Cancelled));
    }

    private void Answer(Action? action)
    {
        onlineCheck?.Cancel();
        Finish(action);
    }
}
