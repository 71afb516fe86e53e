using System.Drawing;
using System.Numerics;
using HoaDang.Stages.Packages;
using SkiaSharp;

namespace HoaDang.Stages.Drawing;

/// <summary>Turns pictures that arrive as files, such as captchas and banners, into sprites.</summary>
public static class Pictures
{
    private const int LargestSide = 4096;

    /// <summary>Makes a sprite from the bytes of a PNG, JPEG or WebP file. It is decoded beside the frame.</summary>
    /// <exception cref="InvalidDataException">The bytes aren't a picture, or one that is too large.</exception>
    public static Sprite Read(string name, byte[] file)
    {
        using var codec = Open(name, file);
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        var sheet = new SpriteSheet(name, width, height, pixels => Decode(name, file, pixels));
        var sprite = new Sprite(name);
        sprite.Fill(sheet, new RectangleF(0, 0, width, height), new Vector2(width, height), new RectangleF(0, 0, width, height));
        return sprite;
    }

    /// <summary>Fills in the picture's pixels as <see cref="SpriteSheet"/> wants them.</summary>
    /// <exception cref="InvalidDataException">The file is broken, or the picture has another size.</exception>
    public static void Decode(string name, byte[] file, Span<byte> pixels)
    {
        using var codec = Open(name, file);
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (info.BytesSize != pixels.Length)
            throw new InvalidDataException($"The picture \"{name}\" has another size than its package says.");
        unsafe
        {
            fixed (byte* to = pixels)
            {
                // A file that ends too early still shows what is there.
                if (codec.GetPixels(info, (nint)to) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
                    throw new InvalidDataException($"The picture \"{name}\" is broken.");
            }
        }
    }

    private static SKCodec Open(string name, byte[] file)
    {
        using var data = SKData.CreateCopy(file); // The codec holds on to it.
        var codec = SKCodec.Create(data) ?? throw new InvalidDataException($"\"{name}\" isn't a PNG, JPEG or WebP picture.");
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        if (width is >= 1 and <= LargestSide && height is >= 1 and <= LargestSide)
            return codec;
        codec.Dispose();
        throw new InvalidDataException($"\"{name}\" is {width}×{height} pixels large; at most {LargestSide} are shown.");
    }
}
