using System.Globalization;
using System.Numerics;

namespace HoaDang.Protocol.Fish;

/// <summary>A shot as it travels: its shooter tells the server, which tells the others in the room.</summary>
/// <param name="Velocity">In the frame that all seats share.</param>
/// <param name="Target">The fish that the bullet is locked on; -1 for none.</param>
/// <param name="Start">Where it leaves the gun, in the shared frame.</param>
public sealed record ShotText(int Seat, Vector2 Velocity, int Gun, string Bullet, DateTime Created, int Target, Vector3 Start, DateTime Time)
{
    public const int NoTarget = -1;

    public override string ToString() => FishText.Join(
        ',', Seat, Velocity.X, Velocity.Y, Gun, Bullet, FishTime.Write(Created), Target, 0, FishText.Join('|', Start.X, Start.Y, Start.Z), FishTime.Write(Time));

    /// <summary>Reads a shot; of what others have shot, only the first seven values count.</summary>
    /// <exception cref="FormatException">The text holds no shot.</exception>
    public static ShotText Read(string text)
    {
        var fields = text.Split(',');
        if (fields.Length < 7)
            throw new FormatException("A shot has seven values at least.");
        FishTime.TryRead(fields[5], out var created);
        var start = fields.Length > 8 ? fields[8].Split('|') : [];
        return new(
            FishText.Int(fields[0]),
            new(FishText.Float(fields[1]), FishText.Float(fields[2])),
            FishText.Int(fields[3]),
            fields[4],
            created,
            FishText.Int(fields[6]),
            start is [var x, var y, var z] ? new(FishText.Float(x), FishText.Float(y), FishText.Float(z)) : default,
            fields.Length > 9 && FishTime.TryRead(fields[9], out var time) ? time : default);
    }
}

/// <summary>A bullet that has touched a fish, as its shooter reports it.</summary>
/// <param name="Place">In the frame that all seats share.</param>
/// <param name="Distance">Between the middles of bullet and fish.</param>
public sealed record HitText(int Fish, int Gun, string Bullet, Vector3 Place, float Distance, DateTime Time)
{
    public override string ToString() => FishText.Join(
        ',', Fish, Gun, Bullet, 0, FishText.Join('|', Place.X, Place.Y, Place.Z, Distance), FishTime.Write(Time));

    /// <exception cref="FormatException">The text holds no hit.</exception>
    public static HitText Read(string text)
    {
        if (text.Split(',') is not [var fish, var gun, var bullet, _, var contact, var time, ..] || contact.Split('|') is not [var x, var y, var z, var distance])
            throw new FormatException("A hit has six values, and its place four.");
        FishTime.TryRead(time, out var reported);
        return new(
            FishText.Int(fish), FishText.Int(gun), bullet, new(FishText.Float(x), FishText.Float(y), FishText.Float(z)), FishText.Float(distance), reported);
    }
}

/// <summary>Which bullet has killed which fish.</summary>
public sealed record KillText(int Fish, int Gun, string Bullet)
{
    public override string ToString() => FishText.Join(',', Fish, Gun, Bullet);

    /// <exception cref="FormatException">The text holds no kill.</exception>
    public static KillText Read(string text) => text.Split(',') is [var fish, var gun, var bullet, ..]
        ? new(FishText.Int(fish), FishText.Int(gun), bullet)
        : throw new FormatException("A kill has three values.");
}

/// <summary>How numbers stand in the fish games' texts.</summary>
internal static class FishText
{
    public static string Join(char sign, params ReadOnlySpan<object> values)
    {
        var parts = new string[values.Length];
        for (var i = 0; i < parts.Length; i++)
            parts[i] = values[i] is float number ? number.ToString("G7", CultureInfo.InvariantCulture) : Convert.ToString(values[i], CultureInfo.InvariantCulture)!;
        return string.Join(sign, parts);
    }

    public static int Int(string text) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(text);

    public static float Float(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : throw Wrong(text);

    private static FormatException Wrong(string text) => new($"\"{text}\" is no number.");
}
