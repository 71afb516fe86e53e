using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Shell;

/// <summary>A fish game in the portal.</summary>
public sealed class FishGame(LobbyGame row, FishGameProfile profile) : GameModule(row)
{
    private FishVisit? visit;

    public override void Open() => Portal.Load(this);

    public override void Begin()
    {
        Portal.ShowFishScreen(profile.Screen, () => visit?.OnBack());
        Portal.Start(Enter());
    }

    /// <summary>The hub is there again. The fish server has a link of its own, which goes on.</summary>
    public override void OnLoggedIn() => Portal.Covers.HideLoading();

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
