/*
 * Shows one message box in two shapes: a notice with a close button, or a question with yes and
 * no. Both go through Open, which sets the texts, switches the buttons and brings the box to the
 * front. Messages raised by the game's spinner come up as notices.
 */
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Slots;

/// <summary>The game's own message box.</summary>
public sealed class MessageView(Node root, SlotGame game) : View(root)
{
    private readonly Label title = root.Get<Label>("TxtTitle");
    private readonly Label message = root.Get<Label>("TxtMessage");
    private readonly Button close = root.Get<Button>("BtnClose");
    private readonly Button yes = root.Get<Button>("BtnYes");
    private readonly Button no = root.Get<Button>("BtnNo");

    public void ShowMessage(string text, string heading)
    {
        Open(text, heading, asks: false);
        close.SetClicked(Hide);
    }

    /// <summary>
    /// The heading comes first here, but second in ShowMessage. An empty heading is replaced by a
    /// default text, and a null action just closes the box.
    /// </summary>
    public void ShowMessageYesNo(string heading, string text, Action? onYes, Action? onNo)
    {
        Open(text, heading.Length > 0 ? heading : game.Portal.Texts.Get("Thông báo"), asks: true);
        yes.SetClicked(() => Answer(onYes));
        no.SetClicked(() => Answer(onNo));
    }

    protected override void OnCreated() =>
        game.Spinner.OnMessage += text => ShowMessage(text, game.Portal.Texts.Get("THÔNG BÁO"));

    private void Open(string text, string heading, bool asks)
    {
        title.Text = heading;
        message.Text = text;
        close.Node.Active = !asks;
        yes.Node.Active = no.Node.Active = asks;
        Node.Active = true;
        Node.MoveToLast();
    }

    private void Answer(Action? action)
    {
        // Hiding comes first, so that an action which opens this box again doesn't have its new
        // message closed at once.
        Hide();
        action?.Invoke();
    }

    private void Hide() => Node.Active = false;
}
