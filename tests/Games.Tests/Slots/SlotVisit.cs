using HoaDang.Games.Slots;
using HoaDang.Portal;
using HoaDang.Portal.Core;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Sound;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Tests.Slots;

/// <summary>The real client in a slot game, Thần Đèn if no other is named, playing against the practice server.</summary>
internal sealed class SlotVisit : IAsyncDisposable
{
    private const string Bar = "MenuContainer/Dock";

    private readonly LobbyVisit lobby;
    private readonly Account account;
    private readonly SlotModule module;

    public SlotVisit(GAME_CODE game = GAME_CODE.COW_BOY)
    {
        lobby = new(platform => platform with { OpenChannel = Sounds.OpenChannel });
        lobby.LogInQuickly();
        account = Server.Hub.Players.Single().Account;
        Player.Patience = 60.Seconds();
        module = (SlotModule)Portal.Games.Find(game)!;
        module.Open();
        Player.WaitUntil(() => CanPlay, "the room is open");
    }

    public StageDriver Player => lobby.Player;

    public PortalContext Portal => lobby.Portal;

    public PracticeServer Server => lobby.Server;

    public SilentSounds Sounds { get; } = new();

    public SlotGame Game => Open ?? throw new InvalidOperationException("The game was left.");

    public bool CanPlay => Open?.Controller.CanPlay == true;

    public long ServerGold => account.Gold;

    public TimeSpan Now => Portal.Stage.Clock.Now;

    /// <summary>The balance that the player reads.</summary>
    public string Gold => Player.TextOf("MainInfo/TxtGold");

    private SlotGame? Open => module.Game;

    /// <summary>Says what the next spins bring.</summary>
    public void Prepare(params ReadOnlySpan<PreparedSpin> spins)
    {
        foreach (var spin in spins)
            Server.Hub.Outcomes.Add(spin);
    }

    /// <summary>Leaves the next spins to chance again.</summary>
    public void ForgetPrepared()
    {
        while (Server.Hub.Outcomes.Take<PreparedSpin>() is not null)
        {
            // Each one is taken out.
        }
    }

    public void Spin() => Player.Click($"{Bar}/BtnSpin");

    public void WaitForRest() => Player.WaitUntil(
        () => Game.Controller.CanPlay && Portal.Wallet.Displayed == Portal.Session.Gold, "the game is at rest");

    /// <summary>Whether the player reads the balance that the server has.</summary>
    public void CheckMoney()
    {
        Player.Run(2.Seconds());
        Xunit.Assert.Equal(Money.Format(account.Gold), Gold);
    }

    public ValueTask DisposeAsync() => lobby.DisposeAsync();
}
