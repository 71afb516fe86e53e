using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Login;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Shell;

/// <summary>A fish game in the portal.</summary>
/// <param name="isAlone">Whether it has the place of the portal's login and lobby.</param>
public sealed class FishGame(LobbyGame row, FishGameProfile profile, bool isAlone = false) : GameModule(row)
{
    private readonly State<bool> skipsUpdate = new(false);
    private FishVisit? visit;
    private LoginView? login;

    public override void Open() => Portal.Load(this);

    public override void Begin()
    {
        Portal.ShowFishScreen(profile.Screen, () => visit?.OnBack());
        Portal.Start(Enter());
    }

    /// <summary>The hub is there again. The fish server has a link of its own, which goes on.</summary>
    public override void OnLoggedIn() => Portal.Covers.HideLoading();

    protected override void OnJoined()
    {
        if (!isAlone)
            return;
        Portal.Remembered = new(Portal.Prefs, "USER_NAME_Dolmiran", "PASSWORD_Dolmiran");
        Portal.StandAlone(this, ShowLogin, () => login?.OnBack());
    }

    private void ShowLogin()
    {
        Portal.Background.Show($"{profile.Package}:bg_lobby");
        Portal.Audio.PlayMusicLobbyFish();
        login = new(Portal.Templates.Build($"{profile.Package}/Lobby/Login", Portal.Screen), Portal, skipsUpdate);
    }

    private IEnumerable<Wait> Enter()
    {
        // The lobby has brought the game's package in already, unless the player came another way.
        if (!Portal.Packages.IsLoaded(Row.Package))
        {
            var load = Portal.Packages.Load(Row.Package);
            yield return Wait.Until(() => load.IsDone);
        }

        visit = new(Portal.Screen.AddChild("Visit"), Portal, profile);
    }
}
