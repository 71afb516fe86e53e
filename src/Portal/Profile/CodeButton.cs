using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>Asks for a one-time code. All these buttons share a minute between two codes, which the cover on them counts.</summary>
/// <param name="cover">The name of the cover on the button.</param>
public sealed class CodeButton(Node root, PortalContext portal, OTP_TYPE purpose, string cover = "BG") : View(root)
{
    private static readonly TimeSpan Pause = 60.Seconds();

    private readonly Image shade = root.Get<Image>(cover);

    /// <summary>Whether a code would be of any use now; if not, this has told the player why.</summary>
    public Func<bool>? CanAsk { get; init; }

    /// <summary>Asks for a code, unless it is too early for another one.</summary>
    public void Ask()
    {
        if (CanAsk?.Invoke() == false || portal.Session.CodeWait(Pause) > TimeSpan.Zero)
            return;
        if (!portal.Hub.IsConnecting)
        {
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("CONNECTION_LOST"));
            return;
        }

        portal.Session.CodeRequested();
        portal.Hub.Send(new CodeRequest(purpose));
    }

    protected override void OnCreated() => Node.Get<Button>().Clicked += Ask;

    protected override void OnEnabled() => ShowWait();

    protected override void OnFrame() => ShowWait();

    private void ShowWait()
    {
        var wait = portal.Session.CodeWait(Pause);
        shade.Node.Active = wait > TimeSpan.Zero;
        shade.Amount = (float)(wait / Pause);
    }
}
