using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.Games.Slots;

/// <summary>What the client knows of a slot game: the player's choices and the server's last replies.</summary>
/// <remarks>Every reply is read whole before anything changes, so a broken one leaves all as it was.</remarks>
public sealed class CoreData(SlotProfile profile, BalanceManager wallet)
{
    private long? lastSpin;

    public event Action? OnJoinGame;

    public event Action<SpinResult>? OnResultSpin;

    /// <summary>The answer to a paid spin came, but can't be read.</summary>
    public event Action? OnSpinUnreadable;

    /// <summary>The balance after a bonus game.</summary>
    public event Action<long>? OnResultBonus;

    public event Action<CowboyAccumulateModel>? OnUpdateAccumulate;

    public event Action? OnShowJackpot;

    public event Action? OnResultX2;

    public JoinResult? JoinGameData { get; private set; }

    /// <summary>The symbols on the reels when they last stood; empty before the first spin.</summary>
    public IReadOnlyList<int> ListSlot { get; private set; } = [];

    public int RoomId { get; set; } = 1;

    public long BetValue => profile.BetOf(RoomId);

    /// <summary>The numbers of the lines that are played.</summary>
    public IReadOnlyList<int> Lines { get; set; } = profile.AllLines;

    public int LineNumber => Lines.Count;

    /// <summary>What the next spin costs.</summary>
    public long TotalBet => BetValue * LineNumber;

    public int TotalAutoSpin { get; set; }

    public int TotalFreeSpin { get; set; }

    /// <summary>The rooms' jackpots, room 1 first; 0 while unknown.</summary>
    public IReadOnlyList<long> Jackpots { get; private set; } = [0, 0, 0];

    public XHu? JackpotEvent { get; private set; }

    /// <summary>The running double-up; no reply fills it yet.</summary>
    public CowboyX2Data? X2Data { get; set; }

    public void JoinGame(ParameterTable reply)
    {
        var join = profile.Protocol.ReadJoin(reply, profile);
        JoinGameData = join;
        RoomId = join.Room ?? RoomId;
        Lines = join.Lines ?? Lines;
        TotalFreeSpin = join.FreeSpins;
        if (join.Jackpot is { } jackpot)
            SetJackpot(jackpot);
        OnJoinGame?.Invoke();
    }

    public void ResultSpin(ParameterTable reply)
    {
        SpinResult result;
        try
        {
            result = profile.Protocol.ReadSpin(reply, profile);
        }
        catch (BadReplyException)
        {
            OnSpinUnreadable?.Invoke();
            throw;
        }

        if (result.SpinId <= lastSpin)
            return; // The server has said it twice, or a later spin has overtaken it.

        lastSpin = result.SpinId;
        wallet.PushBalance(profile.WalletKey, result.TotalBet, result.Balance);
        if (result.Symbols.Count > 0)
            ListSlot = result.Symbols;
        SetJackpot(result.JackpotFund);
        OnResultSpin?.Invoke(result);
    }

    public void ResultBonusGameAll(ParameterTable reply) => OnResultBonus?.Invoke(profile.Protocol.ReadBonusBalance(reply));

    public void ResultAccumulateGame(ParameterTable reply) =>
        OnUpdateAccumulate?.Invoke(profile.Protocol.ReadMeter(reply));

    public void ResultX2Game() => OnResultX2?.Invoke();

    public void GetJackpot(SlotJackpots news)
    {
        Jackpots = [news.First, news.Second, news.Third];
        JackpotEvent = news.Event;
        OnShowJackpot?.Invoke();
    }

    private void SetJackpot(long amount)
    {
        var jackpots = Jackpots.ToArray();
        jackpots[RoomId - 1] = amount;
        Jackpots = jackpots;
    }
}
