using System.Globalization;
using System.Security.Cryptography;

namespace HoaDang.Stages.Packages;

/// <summary>Names the content of a package: 128 bits, written as 32 hexadecimal digits.</summary>
public readonly record struct PackageHash(UInt128 Value)
{
    public static PackageHash Of(ReadOnlySpan<byte> content) =>
        new(System.Buffers.Binary.BinaryPrimitives.ReadUInt128BigEndian(SHA256.HashData(content)));

    public static bool TryParse(string? text, out PackageHash hash)
    {
        hash = default;
        if (text is not { Length: 32 } || !UInt128.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;
        hash = new PackageHash(value);
        return true;
    }

    public override string ToString() => Value.ToString("x32", CultureInfo.InvariantCulture);
}
