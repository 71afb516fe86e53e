namespace HoaDang.Stages.Packages;

/// <summary>Fills in a picture: rows from the top, red, green, blue, alpha, with the colours already multiplied by alpha.</summary>
/// <exception cref="InvalidDataException">The picture is broken, or has another size than there is room.</exception>
public delegate void PicturePainter(Span<byte> rgba);

/// <summary>
/// One picture that holds many sprites. It is decoded on a worker thread, from the first time that it is drawn;
/// the renderer then takes the pixels and keeps the texture.
/// </summary>
public sealed class SpriteSheet(string name, int width, int height, PicturePainter decode)
{
    private Task<SheetPixels>? pixels;

    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>Null if it isn't known where the sheet is clear.</summary>
    public SheetMask? Mask { get; init; }

    /// <summary>What the renderer makes of this sheet; null until it has taken the pixels.</summary>
    public object? Texture { get; set; }

    /// <summary>Begins to decode, so that the sheet is ready when it is drawn for the first time.</summary>
    public Task Prepare() => Texture is null ? pixels ??= Task.Run(() => new SheetPixels(Width, Height, decode)) : Task.CompletedTask;

    /// <summary>
    /// The pixels, once they are decoded. They are handed out once; after <see cref="Texture"/> is lost, ask again.
    /// </summary>
    internal SheetPixels? TakePixels()
    {
        _ = Prepare();
        if (pixels is not { IsCompleted: true } done)
            return null;

        pixels = null;
        return done.GetAwaiter().GetResult();
    }
}
