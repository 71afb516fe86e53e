namespace HoaDang.Stages.Packages;

/// <summary>
/// One picture that holds many sprites. It is decoded on a worker thread, from the first time that it is drawn;
/// the renderer then takes the pixels and keeps the texture.
/// </summary>
public sealed class SpriteSheet(string name, int width, int height, Func<byte[]> decode)
{
    private Task<byte[]>? pixels;

    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>What the renderer made of this sheet; null until it has taken the pixels.</summary>
    public object? Texture { get; set; }

    /// <summary>It was wanted, but the renderer hasn't got its pixels yet.</summary>
    public bool Waiting => pixels is not null;

    /// <summary>Begins to decode, so that the sheet is ready when it is drawn for the first time.</summary>
    public Task Prepare() => Texture is null ? pixels ??= Task.Run(() => Mipmaps.Build(decode(), Width, Height)) : Task.CompletedTask;

    /// <summary>
    /// The pixels, once they are decoded: rows from the top, red, green, blue, alpha, with the colours already
    /// multiplied by alpha; behind them the smaller copies that <see cref="Mipmaps"/> makes. They are handed out once;
    /// after <see cref="Texture"/> is lost, ask again.
    /// </summary>
    public bool TryTakePixels(out byte[] rgba)
    {
        _ = Prepare();
        if (pixels is not { IsCompleted: true } done)
        {
            rgba = [];
            return false;
        }

        pixels = null;
        rgba = done.GetAwaiter().GetResult();
        return true;
    }
}
