using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.Games.Slots;

/// <summary>What the client knows of a slot game: the player's choices and the server's last replies.</summary>
/// <remarks>Every reply is read whole before anything changes, so a broken one leaves all as it was.</remarks>
public sealed class CoreData(SlotProfile profile, BalanceManager wallet)
{
    private (int Room, long Number)? lastSpin;
    private IReadOnlyList<int> chosenLines = profile.AllLines;
    private IReadOnlyList<int>? freeLines;

    /// <summary>The free spin whose answer hasn't come: its room, and how many are owed there after it.</summary>
    private (int Room, int Left)? freeSpin;

    public event Action? OnJoinGame;

    public event Action<SpinResult>? OnResultSpin;

    public event Action<CowboyAccumulateModel>? OnUpdateAccumulate;

    public event Action? OnShowJackpot;

    public event Action? OnResultX2;

    /// <summary>The room in which the player is, as the server has told it; null before the first one. Only a room's answer replaces it.</summary>
    public JoinResult? JoinGameData { get; private set; }

    /// <summary>The symbols on the reels when they last stood; empty before the first spin.</summary>
    public IReadOnlyList<int> ListSlot { get; private set; } = [];

    public int RoomId => JoinGameData?.Room ?? 1;

    public long BetValue => profile.BetOf(RoomId);

    /// <summary>The numbers of the lines that are played: those that the player has chosen; free spins keep the lines that have won them.</summary>
    public IReadOnlyList<int> Lines
    {
        get => freeLines ?? chosenLines;
        set => chosenLines = value;
    }

    public int LineNumber => Lines.Count;

    /// <summary>What the next spin costs.</summary>
    public long TotalBet => BetValue * LineNumber;

    public int TotalAutoSpin { get; set; }

    /// <summary>The free spins that the room owes.</summary>
    public int TotalFreeSpin { get; private set; }

    /// <summary>What a free spin has won whose answer got lost, if the room has just told it.</summary>
    public long? LostPrize { get; private set; }

    /// <summary>The rooms' jackpots, room 1 first; 0 while unknown.</summary>
    public IReadOnlyList<long> Jackpots { get; private set; } = [0, 0, 0];

    public XHu? JackpotEvent { get; private set; }

    /// <summary>The double-up that the last win offers, or that runs.</summary>
    public CowboyX2Data? X2Data { get; set; }

    public void JoinGame(JoinResult join)
    {
        if (JoinGameData is null)
            chosenLines = join.Lines ?? chosenLines;
        JoinGameData = join;
        LostPrize = null;
        if (freeSpin is var (room, left) && room == join.Room)
        {
            LostPrize = join.FreeSpins == left + 1 ? null : join.LastPrize; // If it is still owed, it hasn't reached the server.
            freeSpin = null;
        }

        TotalFreeSpin = join.FreeSpins;
        freeLines = join.FreeSpins > 0 ? join.Lines : null;
        if (join.Jackpot is { } jackpot)
            SetJackpot(jackpot);
        OnJoinGame?.Invoke();
    }

    /// <summary>A spin is on its way; if one was owed, it is this one.</summary>
    public void SendSpin() => freeSpin = TotalFreeSpin > 0 ? (RoomId, --TotalFreeSpin) : null;

    /// <exception cref="BadReplyException">The reply can't be read, or has come before.</exception>
    public void ResultSpin(ParameterTable reply)
    {
        var result = profile.Protocol.ReadSpin(reply, profile);
        if (lastSpin == (RoomId, result.SpinId))
            throw new BadReplyException(1, "has come before");

        lastSpin = (RoomId, result.SpinId);
        // A server may name the stake of an owed spin, too, but takes nothing. Other coins can come and go meanwhile.
        var hasCost = result.TotalBet > 0 && (freeSpin is null || result.Balance == wallet.BeforeResults - result.TotalBet + result.Prize);
        freeSpin = null;
        wallet.PushBalance(profile.WalletKey, hasCost ? result.TotalBet : 0, result.Balance);
        if (result.Symbols.Count > 0)
            ListSlot = result.Symbols;
        SetJackpot(result.JackpotFund);

        // What has cost something was no free spin: nothing is owed here.
        TotalFreeSpin = result.FreeSpins ?? (hasCost ? 0 : TotalFreeSpin);
        freeLines = TotalFreeSpin > 0 ? Lines : null;
        OnResultSpin?.Invoke(result);
    }

    public void ResultBonusGameAll(ParameterTable reply) => wallet.UpdateWallet(profile.Protocol.ReadBonusBalance(reply));

    public void ResultAccumulateGame(ParameterTable reply) =>
        OnUpdateAccumulate?.Invoke(profile.Protocol.ReadMeter(reply));

    public void ResultX2Game(ParameterTable reply)
    {
        var result = SlotX2Played.Read(reply).Result;
        wallet.PushBalance(profile.WalletKey, X2Data?.TotalPrizeValue ?? 0, result.Balance);
        X2Data = result;
        OnResultX2?.Invoke();
    }

    public void GetJackpot(SlotJackpots news)
    {
        Jackpots = [news.First, news.Second, news.Third];
        JackpotEvent = news.Event;
        OnShowJackpot?.Invoke();
    }

    private void SetJackpot(long amount)
    {
        if (amount <= 0)
            return; // Not told: a jackpot is never empty.
        var jackpots = Jackpots.ToArray();
        jackpots[RoomId - 1] = amount;
        Jackpots = jackpots;
    }
}
