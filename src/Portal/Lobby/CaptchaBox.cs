using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>A form's captcha: the picture, a field for what it shows, and a button for another one.</summary>
public sealed class CaptchaBox(Node root, PortalContext portal) : View(root)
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
        portal.Hub.Ask<CaptchaSent>(
            this, HubRequestCode.MSG_CLIENT_GET_CAPCHA, Show, Waiting.Usual with { Failure = "LOAD_CAPTCHA_TIMEOUT" });
    }

    /// <summary>Whether something was written; if not, the player hears it.</summary>
    public bool CheckAnswer() => portal.Checks.CheckSpace(Field.Text);

    protected override void OnCreated() => another.Clicked += () => portal.Lobby.Login.Connect(Ask);

    private void Show(CaptchaSent captcha)
    {
        try
        {
            if (captcha.Parts is not [var file, var first, var second, ..])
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
