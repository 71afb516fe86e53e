using System.Collections.Concurrent;
using HoaDang.Stages.Packages;
using Raylib_cs;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>A sheet's picture on the graphics card. It is given back after the sheet was forgotten.</summary>
internal sealed class SheetTexture(uint id)
{
    private static readonly ConcurrentQueue<uint> Forgotten = new();
    private static volatile int windows;

    private readonly int window = windows;

    ~SheetTexture()
    {
        // A window takes its textures along when it closes, and the next one uses their numbers for its own.
        if (Id != 0 && window == windows)
            Forgotten.Enqueue(Id);
    }

    /// <summary>0 for a broken picture, which isn't shown.</summary>
    public uint Id { get; } = id;

    /// <summary>The sheet's texture, or 0 as long as its pixels aren't there.</summary>
    public static uint Of(SpriteSheet sheet)
    {
        if (sheet.Texture is SheetTexture texture)
            return texture.Id;

        try
        {
            if (!sheet.TryTakePixels(out var pixels))
                return 0;

            texture = new SheetTexture(Upload(pixels, sheet.Width, sheet.Height));
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            Log.Warn("drawing", $"The sheet \"{sheet.Name}\" can't be shown: {error.Message}");
            texture = new SheetTexture(0);
        }

        sheet.Texture = texture;
        return texture.Id;
    }

    /// <summary>A new window begins without textures.</summary>
    public static void BeginWindow()
    {
        windows++;
        Forgotten.Clear();
    }

    /// <summary>Frees what forgotten sheets left; on the thread that draws.</summary>
    public static void FreeForgotten()
    {
        while (Forgotten.TryDequeue(out var id))
            Rlgl.UnloadTexture(id);
    }

    private static unsafe uint Upload(byte[] pixels, int width, int height)
    {
        uint id;
        fixed (byte* data = pixels)
            id = Rlgl.LoadTexture(data, width, height, PixelFormat.UncompressedR8G8B8A8, Mipmaps.Count(width, height));
        Rlgl.TextureParameters(id, TextureSetting.MagnifyFilter, TextureSetting.Linear);

        // Sheets hold two pixels for a unit: at the usual window size, half of them, the full picture is still the sharpest.
        Rlgl.TextureParameters(id, TextureSetting.MinifyFilter, TextureSetting.LinearOfNearestMipmap);
        Rlgl.TextureParameters(id, TextureSetting.MipmapBias, -75);
        Rlgl.TextureParameters(id, TextureSetting.WrapAcross, TextureSetting.Clamp);
        Rlgl.TextureParameters(id, TextureSetting.WrapDown, TextureSetting.Clamp);
        return id;
    }
}
