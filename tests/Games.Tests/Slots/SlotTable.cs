using HoaDang.Games.Slots;
using HoaDang.Portal;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Tests.Slots;

/// <summary>A slot game without a screen: the test plays the reels, the player and the server.</summary>
internal sealed class SlotTable : ILinkPeer, ICommandPopup
{
    private int answers;

    public SlotTable(SlotProfile? profile = null, long gold = 1_000_000)
    {
        Portal = new(new(), Platform.Headless(new ManualClock(), () => this)) { CommandPopup = this };
        Portal.Session.SetGold(gold);
        Portal.Wallet.ResetFromSession();
        Connect();
        Slot = new(profile ?? SlotProfiles.Cowboy, new(Portal));
    }

    public PortalContext Portal { get; }

    public Stage Stage => Portal.Stage;

    public SlotGame Slot { get; }

    public CoreData Model => Slot.Model;

    public GameController Game => Slot.Controller;

    public Spinner Spinner => Slot.Spinner;

    public List<ParameterTable> Requests { get; } = [];

    public List<string> Popups { get; } = [];

    public LinkInbox Inbox { get; } = new();

    public int Spins => Count(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN);

    public int Count(HubRequestCode code) => Requests.Count(request => request.Int(ProtocolTags.REQUEST_TAG) == (int)code);

    public SlotTable Open(int freeSpins = 0, int lines = 25)
    {
        Slot.Room.Select();
        Stage.Root.Add(Game);
        Join(freeSpins: freeSpins, lines: lines);
        return this;
    }

    /// <summary>The player's next visit.</summary>
    public SlotGame OpenAgain()
    {
        var next = new SlotGame(Slot.Profile, new(Portal));
        next.Room.Select();
        Stage.Root.Add(next.Controller);
        return next;
    }

    /// <summary>The server lets the player into a room.</summary>
    public void Join(long bet = 100, int freeSpins = 0, int lines = 25, long lastPrize = 0) =>
        Reply(Slot.Profile.Codes.JoinRoom, Replies.Join(Portal.Session.Gold, bet, lines, freeSpins, lastPrize));

    /// <summary>The server answers the spin.</summary>
    public void Answer(long prize = 0, int? freeSpins = null, string bonus = "", bool jackpot = false, long? costs = null)
    {
        var cost = costs ?? (Game.IsFreeSpining ? 0 : Model.TotalBet);
        Answer(Replies.Spin(cost, prize, Portal.Session.Gold - cost + prize, freeSpins, bonus, jackpot, ++answers));
    }

    public void Answer(ParameterTable spin) => Reply(Slot.Profile.Codes.Spin, spin);

    public void Reply(HubServerCode code, ParameterTable reply)
    {
        reply[ProtocolTags.RESPONSE_TAG] = (int)code;
        Inbox.Add(FrameFormat.Write(new(ProtocolTags.OPERATION_CODE, reply)));
        Portal.Hub.Service();
    }

    /// <summary>The reels stop and everything that the spin has won was shown.</summary>
    public void Finish()
    {
        Spinner.ReelsStopped();
        Spinner.ShowEffectDone(Spinner.Number);
    }

    public void Run(TimeSpan time)
    {
        for (var end = Stage.Clock.Now + time; Stage.Clock.Now < end; Portal.Hub.Service())
            Stage.Run(0.5.Seconds(), frame: 0.5.Seconds());
    }

    public void CutLink() => Portal.Hub.Disconnect();

    /// <summary>The link is cut and comes back, and the player is logged in again.</summary>
    public void Return()
    {
        CutLink();
        Connect();
        Slot.Room.Select();
    }

    public void Connect()
    {
        Portal.Hub.Connect();
        Inbox.Add(LinkStatus.Connected);
        Portal.Hub.Service();
    }

    public void ShowCommandPopup(string text, Action? action = null) => Popups.Add(text);

    void ILinkPeer.Connect(string address, LinkProfile profile)
    {
    }

    void ILinkPeer.Send(byte[] frame) => Requests.Add(FrameFormat.Read(frame).Table);

    void IDisposable.Dispose()
    {
    }
}
