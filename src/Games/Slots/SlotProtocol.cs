using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.Games.Slots;

/// <summary>How one family of slot games writes its requests and replies. Each reply is read whole or refused.</summary>
public abstract class SlotProtocol
{
    /// <summary>Asks to enter a room.</summary>
    public abstract (HubRequestCode Code, ParameterTable Table) EnterRoom(int room);

    public abstract ParameterTable Spin(int room, IReadOnlyList<int> lines);

    /// <param name="asked">The room that was asked for; not every game's reply names it.</param>
    /// <exception cref="BadReplyException">The reply lacks something or holds it in another form.</exception>
    public abstract JoinResult ReadJoin(ParameterTable reply, SlotProfile profile, int asked);

    /// <exception cref="BadReplyException">The reply lacks something or holds it in another form.</exception>
    public abstract SpinResult ReadSpin(ParameterTable reply, SlotProfile profile);

    /// <summary>The balance after a bonus game.</summary>
    public abstract long ReadBonusBalance(ParameterTable reply);

    /// <summary>How the collection meter stands. Only some games send the share that it pays.</summary>
    public virtual CowboyAccumulateModel ReadMeter(ParameterTable reply)
    {
        var meter = SlotMeterState.Read(reply);
        return new()
        {
            GameSessionID = meter.Period,
            Revenue = meter.Revenue,
            AccumulateRate = meter.Rate,
            TimeRemain = meter.SecondsLeft,
            Items = meter.Items,
            Percent = meter.Percent,
        };
    }

    /// <param name="key">Under which the text has come, perhaps within a record.</param>
    protected static T Read<T>(byte key, string text, Func<string, T> read)
    {
        try
        {
            return read(text);
        }
        catch (Exception problem) when (problem is FormatException or OverflowException)
        {
            throw new BadReplyException(key, $"can't be read as {typeof(T).Name}", problem);
        }
    }

    /// <summary>Reads the symbols; a wrong number of them, or one that the game doesn't have, leaves none.</summary>
    /// <remarks>What the spin won stands beside them and holds even then.</remarks>
    protected static IReadOnlyList<int> Symbols(string text, SlotProfile profile)
    {
        var parts = text.Split(',');
        var (symbols, last) = (new List<int>(), profile.Symbols);
        foreach (var part in parts.Take(15))
        {
            if (int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) && id >= 1 && id <= last)
                symbols.Add(id);
        }

        if (symbols.Count == 15)
            return symbols;

        if (text.Length > 0)
            Log.Warn("slots", $"{profile.Game} has no such symbols: {text}");
        return [];
    }

    /// <summary>Reads "step,prize id,multiplier,prize;…".</summary>
    protected static IReadOnlyList<BonusItem> ConvertBonusData(string text) => text.Length == 0
        ? []
        : [.. text.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(entry => entry.Split(',')).Select(fields => fields.Length >= 4
            ? new BonusItem(Number(fields[0]), Number(fields[1]), float.Parse(fields[2], CultureInfo.InvariantCulture), Amount(fields[3]))
            : throw new FormatException("A bonus step has four fields."))];

    private static long Amount(string text) => long.Parse(text, CultureInfo.InvariantCulture);

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
