using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The game's own message box.</summary>
public sealed class MessageView(Node root, SlotGame game) : View(root)
{
    private static readonly int[] WordlessCodes = [-51, -1112];

    private readonly Label title = root.Get<Label>("TxtTitle");
    private readonly Label message = root.Get<Label>("TxtMessage");
    private readonly Button close = root.Get<Button>("BtnClose");
    private readonly Button yes = root.Get<Button>("BtnYes");
    private readonly Button no = root.Get<Button>("BtnNo");

    /// <param name="code">Below 0 for an error, which ends a running spin.</param>
    public void ShowMessage(string text, int code, string heading)
    {
        Open(text, code, heading, asks: false);
        close.SetClicked(Hide);
    }

    public void ShowMessageYesNo(string heading, int code, string text, Action? onYes, Action? onNo)
    {
        Open(text, code, heading.Length > 0 ? heading : game.Portal.Texts.Get("Thông báo"), asks: true);
        yes.SetClicked(() => Answer(onYes));
        no.SetClicked(() => Answer(onNo));
    }

    protected override void OnCreated() =>
        game.Spinner.OnMessage += text => ShowMessage(text, code: 0, game.Portal.Texts.Get("THÔNG BÁO"));

    private void Open(string text, int code, string heading, bool asks)
    {
        title.Text = heading;
        message.Text = WordlessCodes.Contains(code) ? "" : text;
        close.Node.Active = !asks;
        yes.Node.Active = no.Node.Active = asks;
        Node.Active = true;
        Node.MoveToLast();
        if (code < 0)
            game.Spinner.ForceStopSpin();
    }

    private void Answer(Action? action)
    {
        Hide();
        action?.Invoke();
    }

    private void Hide() => Node.Active = false;
}
