using System.Globalization;
using System.Numerics;

namespace HoaDang.Protocol.Fish;

/// <summary>A shot as it travels: its shooter tells the server, which tells the others in the room.</summary>
/// <param name="Velocity">In the frame that all seats share.</param>
/// <param name="Created">The server's time with its seconds taken for milliseconds, so in the year 3. <paramref name="Time"/> has it as it is.</param>
/// <param name="Target">The fish that the bullet is locked on; -1 for none.</param>
/// <param name="Start">Where it leaves the gun, in the shared frame.</param>
public sealed record ShotText(int Seat, Vector2 Velocity, int Gun, string Bullet, DateTime Created, int Target, Vector3 Start, DateTime Time)
{
    public const int NoTarget = -1;

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"{Seat},{Velocity.X:G7},{Velocity.Y:G7},{Gun},{Bullet},{FishTime.Write(Created)},{Target},0,{Start.X:G7}|{Start.Y:G7}|{Start.Z:G7},{FishTime.Write(Time)}");

    /// <summary>Reads a shot; of what others have shot, only the first seven values count.</summary>
    /// <exception cref="FormatException">The text holds no shot.</exception>
    public static ShotText Read(string text)
    {
        var fields = new FishText(text, ',', stackalloc Range[11]);
        if (fields.Count < 7)
            throw new FormatException("A shot has seven values at least.");
        FishTime.TryRead(fields[5], out var created);
        var start = new FishText(fields[8], '|', stackalloc Range[4]);
        return new(
            fields.Int(0),
            new(fields.Float(1), fields.Float(2)),
            fields.Int(3),
            fields[4].ToString(),
            created,
            fields.Int(6),
            start.Count == 3 ? new(start.Float(0), start.Float(1), start.Float(2)) : default,
            FishTime.TryRead(fields[9], out var time) ? time : default);
    }
}

/// <summary>A bullet that has touched a fish, as its shooter reports it.</summary>
/// <param name="Place">In the frame that all seats share.</param>
/// <param name="Distance">Between the middles of bullet and fish.</param>
public sealed record HitText(int Fish, int Gun, string Bullet, Vector3 Place, float Distance, DateTime Time)
{
    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"{Fish},{Gun},{Bullet},0,{Place.X:G7}|{Place.Y:G7}|{Place.Z:G7}|{Distance:G7},{FishTime.Write(Time)}");

    /// <exception cref="FormatException">The text holds no hit.</exception>
    public static HitText Read(string text)
    {
        var fields = new FishText(text, ',', stackalloc Range[7]);
        var contact = new FishText(fields[4], '|', stackalloc Range[5]);
        if (fields.Count < 6 || contact.Count != 4)
            throw new FormatException("A hit has six values, and its place four.");
        FishTime.TryRead(fields[5], out var reported);
        return new(
            fields.Int(0), fields.Int(1), fields[2].ToString(), new(contact.Float(0), contact.Float(1), contact.Float(2)), contact.Float(3), reported);
    }
}

/// <summary>Which bullet has killed which fish.</summary>
public sealed record KillText(int Fish, int Gun, string Bullet)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Fish},{Gun},{Bullet}");

    /// <exception cref="FormatException">The text holds no kill.</exception>
    public static KillText Read(string text)
    {
        var fields = new FishText(text, ',', stackalloc Range[4]);
        return fields.Count >= 3 ? new(fields.Int(0), fields.Int(1), fields[2].ToString()) : throw new FormatException("A kill has three values.");
    }
}

/// <summary>The values of one of the fish games' texts. Shots come many times a second, so that it makes no garbage.</summary>
/// <param name="ranges">Room for the values, and for whatever follows them.</param>
internal readonly ref struct FishText(ReadOnlySpan<char> text, char sign, Span<Range> ranges)
{
    private readonly ReadOnlySpan<char> text = text;
    private readonly ReadOnlySpan<Range> ranges = ranges[..text.Split(ranges, sign)];

    public int Count => ranges.Length;

    /// <summary>Empty where there is none.</summary>
    public ReadOnlySpan<char> this[int at] => at < ranges.Length ? text[ranges[at]] : default;

    public int Int(int at) => int.TryParse(this[at], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(at);

    public float Float(int at) =>
        float.TryParse(this[at], NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : throw Wrong(at);

    private FormatException Wrong(int at) => new($"\"{this[at]}\" is no number.");
}
