using System.Collections.Concurrent;
using System.Diagnostics;
using HoaDang.Stages.Packages;
using Raylib_cs;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>
/// A sheet's picture on the graphics card. It goes there part by part, so that no frame waits for it. It is given back after
/// the sheet was forgotten, and when there are too many: then those go that were seen longest ago. They come back when they are
/// drawn again.
/// </summary>
internal sealed class SheetTexture
{
    /// <summary>How long a frame may be busy with sheets.</summary>
    private static readonly TimeSpan Share = TimeSpan.FromMilliseconds(6);

    /// <summary>As much goes at once.</summary>
    private const int PartBytes = 1 << 20;

    /// <summary>What all sheets may take together, as long as the picture on the screen doesn't need more.</summary>
    private const long MostBytes = 200 << 20;

    private static readonly ConcurrentQueue<uint> Forgotten = new();

    /// <summary>What wasn't drawn for so many frames may go.</summary>
    private const int Unseen = 200;

    /// <summary>Those that were brought, without keeping a forgotten one.</summary>
    private static readonly List<WeakReference<SpriteSheet>> Brought = [];

    private static int frame;
    private static bool mayBeTooMuch;
    private static volatile int windows;
    private static bool waited;
    private static TimeSpan left;

    private readonly int window = windows;
    private uint id;
    private SheetPixels? pixels;
    private int sent;
    private int level;
    private int row;
    private int seen;

    /// <param name="pixels">Those of the sheet with its smaller copies; none for a broken one, which isn't shown.</param>
    private unsafe SheetTexture(SheetPixels? pixels, int width, int height)
    {
        this.pixels = pixels;
        if (pixels is null)
            return;

        id = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, Mipmaps.Count(width, height));
        Rlgl.TextureParameters(id, TextureSetting.MagnifyFilter, TextureSetting.Linear);

        // Sheets hold two pixels for a unit: at the usual window size, half of them, the full picture is still the sharpest.
        Rlgl.TextureParameters(id, TextureSetting.MinifyFilter, TextureSetting.LinearOfNearestMipmap);
        Rlgl.TextureParameters(id, TextureSetting.MipmapBias, -75);
        Rlgl.TextureParameters(id, TextureSetting.WrapAcross, TextureSetting.Clamp);
        Rlgl.TextureParameters(id, TextureSetting.WrapDown, TextureSetting.Clamp);
    }

    ~SheetTexture()
    {
        // A window takes its textures along when it closes, and the next one uses their numbers for its own.
        if (id != 0 && window == windows)
            Forgotten.Enqueue(id);
    }

    /// <summary>How long the present frame has been busy with sheets.</summary>
    public static TimeSpan Busy { get; private set; }

    /// <summary>Whether sheets may take as long as they need.</summary>
    public static bool Hurry { get; set; }

    /// <summary>Whether all of the sheet is on the graphics card, or nothing of it ever will be.</summary>
    public static bool IsDone(SpriteSheet sheet) => sheet.Texture is SheetTexture { pixels: null };

    /// <summary>The sheet's texture, or 0 as long as it isn't there.</summary>
    public static uint Of(SpriteSheet sheet)
    {
        if (sheet.Texture is not SheetTexture texture)
        {
            try
            {
                _ = sheet.Prepare();
                if ((!Hurry && Busy >= left) || sheet.TakePixels() is not { } pixels)
                    return 0;

                var start = Stopwatch.GetTimestamp();
                texture = new SheetTexture(pixels, sheet.Width, sheet.Height);
                Busy += Stopwatch.GetElapsedTime(start);
            }
            catch (Exception error) when (error is InvalidDataException or IOException)
            {
                Log.Warn("drawing", $"The sheet \"{sheet.Name}\" can't be shown: {error.Message}");
                texture = new SheetTexture(null, 0, 0);
            }

            sheet.Texture = texture;
            Brought.Add(new(sheet));
            mayBeTooMuch = true;
        }

        texture.seen = frame;

        if (texture.pixels is not null)
            texture.Send(sheet.Width, sheet.Height);
        return texture.pixels is null ? texture.id : 0;
    }

    /// <summary>A new window begins without textures.</summary>
    public static void BeginWindow()
    {
        windows++;
        Forgotten.Clear();
        Brought.Clear();
    }

    /// <summary>Begins a frame on the thread that draws, and frees what forgotten sheets left.</summary>
    /// <param name="busy">Whether it has taken long already; sheets wait for the next one then, but not again and again.</param>
    public static void BeginFrame(bool busy)
    {
        waited = busy && !waited;
        left = waited ? TimeSpan.Zero : Share;
        Busy = TimeSpan.Zero;
        while (Forgotten.TryDequeue(out var id))
            Rlgl.UnloadTexture(id);
        if (++frame % Unseen == 0 && mayBeTooMuch)
            MakeRoom();
    }

    /// <summary>Gives back what was seen longest ago, if there is too much.</summary>
    private static void MakeRoom()
    {
        // One that went and came back was brought twice.
        var sheets = Brought.Select(static entry => entry.TryGetTarget(out var sheet) ? sheet : null)
            .OfType<SpriteSheet>().Where(static sheet => sheet.Texture is SheetTexture { id: not 0 }).Distinct().ToList();
        Brought.Clear();
        Brought.AddRange(sheets.Select(static sheet => new WeakReference<SpriteSheet>(sheet)));
        var bytes = sheets.Sum(static sheet => (long)Mipmaps.Bytes(sheet.Width, sheet.Height));
        foreach (var sheet in sheets.OrderBy(static sheet => ((SheetTexture)sheet.Texture!).seen))
        {
            var texture = (SheetTexture)sheet.Texture!;
            if (bytes <= MostBytes || frame - texture.seen < Unseen)
                break;
            if (texture.pixels is not null)
                continue; // It is still on its way.
            sheet.Texture = null;
            Rlgl.UnloadTexture(texture.id);
            texture.id = 0;
            bytes -= Mipmaps.Bytes(sheet.Width, sheet.Height);
        }

        mayBeTooMuch = bytes > MostBytes;
    }

    private void Send(int width, int height)
    {
        while (pixels is not null && (Hurry || Busy < left))
        {
            var start = Stopwatch.GetTimestamp();
            var (w, h) = (Math.Max(1, width >> level), Math.Max(1, height >> level));
            var rows = Math.Min(h - row, Math.Max(1, PartBytes / (w * 4)));
            Gl.UpdateRows(id, level, w, row, rows, pixels.Bytes.Slice(sent, rows * w * 4));
            sent += rows * w * 4;
            row += rows;
            if (row == h)
                (level, row) = (level + 1, 0);
            if (sent == pixels.Bytes.Length)
            {
                pixels.Dispose();
                pixels = null;
            }

            Busy += Stopwatch.GetElapsedTime(start);
        }
    }
}
