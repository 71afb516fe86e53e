using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>A form's captcha: the picture, a field for what it shows, and a button for another one.</summary>
/// <param name="source">Brings the picture and its two tokens, if that isn't the hub.</param>
public sealed class CaptchaBox(Node root, PortalContext portal, Action<Action<IReadOnlyList<string>>>? source = null) : View(root)
{
    private readonly Image picture = root.Get<Image>("imgCaptcha/picture");
    private readonly Button another = root.Get<Button>("btnCaptcha");

    /// <summary>Where the answer is written.</summary>
    public InputField Field { get; } = root.Get<InputField>("CaptchaIF");

    /// <summary>What was written.</summary>
    public string Answer => Field.Text;

    /// <summary>Names the captcha.</summary>
    public string FirstToken { get; private set; } = "";

    /// <summary>Proves that this client got it.</summary>
    public string SecondToken { get; private set; } = "";

    public void Ask()
    {
        Field.Text = "";
        if (source is not null)
        {
            source(Show);
            return;
        }

        portal.Hub.Load<CaptchaSent>(
            this, HubRequestCode.MSG_CLIENT_GET_CAPCHA, captcha => Show(captcha.Parts), Waiting.Usual with { Failure = "LOAD_CAPTCHA_TIMEOUT" });
    }

    /// <summary>Whether something was written; if not, the player hears it.</summary>
    public bool CheckAnswer() => portal.Checks.CheckSpace(Field.Text);

    protected override void OnCreated() => another.Clicked += () =>
    {
        if (source is null)
            portal.Lobby.Login.Connect(Ask);
        else
            Ask();
    };

    private void Show(IReadOnlyList<string> captcha)
    {
        if (Destroyed)
            return;
        try
        {
            if (captcha is not [var file, var first, var second, ..])
                throw new FormatException("A captcha has a picture and two tokens.");
            picture.Show(Convert.FromBase64String(file));
            (FirstToken, SecondToken) = (first, second);
        }
        catch (Exception problem) when (problem is FormatException or InvalidDataException)
        {
            Log.Warn("captcha", problem.Message);
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("LOAD_CAPTCHA_FAIL"));
        }
    }
}
