using HoaDang.Portal.Core;
using HoaDang.Portal.Slots;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Sound;
using HoaDang.Stages.Storage;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Tests.Slots;

/// <summary>A slot game without a screen: the test plays the reels, the player and the server.</summary>
internal sealed class SlotTable : ISlotHub, ISlotHost, ICommandPopup
{
    public SlotTable(SlotProfile? profile = null, long gold = 1_000_000)
    {
        Profile = profile ?? SlotProfiles.Cowboy;
        Portal = new(new(), Platform.Headless(new())) { CommandPopup = this };
        Portal.Session.SetGold(gold);
        Portal.Wallet.ResetFromSession();
        Model = new(Profile, Portal.Wallet);
        Game = new(Profile, Model, this, this, Portal);
    }

    public Stage Stage { get; } = Stage.Headless(new ManualClock());

    public SlotProfile Profile { get; }

    public PortalContext Portal { get; }

    public CoreData Model { get; }

    public GameController Game { get; }

    public List<(HubRequestCode Code, ParameterTable Table)> Requests { get; } = [];

    public List<string> Popups { get; } = [];

    public bool IsConnecting { get; set; } = true;

    public int Spins => Count(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN);

    public int Count(HubRequestCode code) => Requests.Count(request => request.Code == code);

    public SlotTable Open(int freeSpins = 0)
    {
        Stage.Root.Add(Game);
        Join(freeSpins: freeSpins);
        return this;
    }

    public void Join(long bet = 100, int freeSpins = 0) =>
        Model.JoinGame(Replies.Join(Portal.Session.Gold, bet: bet, freeSpins: freeSpins));

    /// <summary>The server answers the spin.</summary>
    public void Answer(long prize = 0, int? freeSpins = null, string bonus = "", bool jackpot = false)
    {
        var cost = Game.IsFreeSpining ? 0 : Model.TotalBet;
        Model.ResultSpin(Replies.Spin(cost, prize, Portal.Session.Gold - cost + prize, freeSpins, bonus, jackpot));
    }

    /// <summary>The reels stop and everything that the spin has won was shown.</summary>
    public void Finish()
    {
        Game.ReelsStopped();
        Game.ShowEffectDone(Game.Spin);
    }

    public void SendOperation(HubRequestCode code, ParameterTable table)
    {
        if (IsConnecting)
            Requests.Add((code, table));
    }

    public void ShowCommandPopup(string text, Action? action = null) => Popups.Add(text);

    public void LoadScreenLobby()
    {
    }

    public void OpenCashIn()
    {
    }

    public void ShowEvent(GAME_CODE game)
    {
    }

    public void ShowMiniLoading(Action timedOut)
    {
    }

    public void HideMiniLoading()
    {
    }

    private sealed class Silence : ISoundChannel
    {
        public float Volume { get; set; }

        public bool Muted { get; set; }

        public void Play(string sound, bool loop = false)
        {
        }

        public void Stop()
        {
        }
    }
}
