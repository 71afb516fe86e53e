using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>A form's captcha: the picture, a field for what it shows, and a button for another one.</summary>
public sealed class CaptchaBox(Node root, PortalContext portal) : View(root)
{
    private readonly InputField answer = root.Get<InputField>("CaptchaIF");
    private readonly Image picture = root.Get<Image>("imgCaptcha/picture");
    private readonly Button another = root.Get<Button>("btnCaptcha");

    /// <summary>Enter was struck in the field.</summary>
    public event Action<string>? Submitted
    {
        add => answer.Submitted += value;
        remove => answer.Submitted -= value;
    }

    /// <summary>What was written.</summary>
    public string Answer => answer.Text;

    /// <summary>Names the captcha.</summary>
    public string FirstToken { get; private set; } = "";

    /// <summary>Proves that this client got it.</summary>
    public string SecondToken { get; private set; } = "";

    public void Focus() => answer.Focus();

    public void Ask()
    {
        answer.Text = "";
        portal.MiniGames.ShowMiniLoading(() => Tell("LOAD_CAPTCHA_TIMEOUT"));
        portal.UI.CurrentCaptcha = this;
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_CAPCHA);
    }

    /// <summary>Shows a captcha that has arrived.</summary>
    /// <param name="file">The picture, in Base64.</param>
    public void Show(string file, string first, string second)
    {
        portal.MiniGames.HideMiniLoading();
        try
        {
            picture.Show(Convert.FromBase64String(file));
            (FirstToken, SecondToken) = (first, second);
        }
        catch (Exception problem) when (problem is FormatException or InvalidDataException)
        {
            Log.Warn("captcha", problem.Message);
            Tell("LOAD_CAPTCHA_FAIL");
        }
    }

    /// <summary>Whether something was written; if not, the player hears it.</summary>
    public bool CheckAnswer() => portal.Checks.CheckSpace(answer.Text);

    /// <summary>Puts the answer into a request.</summary>
    public void AddAnswer(ParameterTable request)
    {
        request[20] = answer.Text;
        request[21] = SecondToken;
        request[22] = FirstToken;
    }

    protected override void OnCreated() => another.Clicked += () => portal.Lobby.Login.Connect(Ask);

    private void Tell(string key) => portal.MiniGames.ShowCommandPopup(portal.Texts.Get(key));
}
