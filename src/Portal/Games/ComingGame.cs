namespace HoaDang.Portal.Games;

/// <summary>A game that the lobby shows before it can be played.</summary>
public class ComingGame(LobbyGame row) : GameModule(row)
{
    public override void Open() => Portal.Tell("COMMING_SOON");
}
