using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Drawing.Rendering;
using HoaDang.Stages.Input;
using HoaDang.Stages.Packages;
using Raylib_cs;
using SkiaSharp;

namespace HoaDang.Stages.Windows;

/// <summary>Shows a stage in a window, and tells it what the player does there. There is one at a time.</summary>
public sealed partial class StageWindow : IDisposable
{
    /// <summary>How long the player's hand isn't looked at, between two frames.</summary>
    private static readonly TimeSpan LongestBlink = TimeSpan.FromMilliseconds(4);

    /// <summary>A frame with such a step has no time for new pictures.</summary>
    private static readonly TimeSpan LongStep = TimeSpan.FromMilliseconds(12);

    /// <summary>As much garbage goes after a frame that has time left, so that none is collected while a screen is opened.</summary>
    private const long LitterBytes = 4 << 20;

    private static readonly TimeSpan LongestDecoding = TimeSpan.FromSeconds(10);

    /// <summary>Within so many frames, systems give a maximised window its old size; a few never do.</summary>
    private const int LongestShrinking = 10;

    private static readonly Vector2 Smallest = new(640, 360);

    /// <summary>That of Windows, at its usual scale.</summary>
    private const int TitleHeight = 31;

    private readonly Stage stage;
    private readonly WindowInput input;
    private readonly WindowCanvas canvas;
    private readonly HeldWindow held;

    /// <summary>A connection to the X server. Virtual ones begin anew when the last is closed, and the library couldn't open its own.</summary>
    private readonly nint screen;

    private long nextFrame;
    private long tidied;
    private TimeSpan afterPicture;
    private bool wasMaximised;
    private bool looksForEvents;
    private int maximisedHeight;

    /// <summary>How many frames a maximised window still has to shrink before it fills the screen.</summary>
    private int shrinking;

    /// <summary>Opens a window. Until its first step, the stage may still be filled on another thread.</summary>
    /// <param name="noDriver">Called if the system lacks a driver for the graphics card; then the program ends.</param>
    /// <exception cref="NoScreenException">There is no screen.</exception>
    public StageWindow(Stage stage, string title, int width = 1280, int height = 720, Action? noDriver = null)
    {
        this.stage = stage;
        input = new(stage);
        if (OperatingSystem.IsLinux() && (screen = OpenScreen()) == 0)
            throw new NoScreenException(); // The window's library would crash.

        var warmUp = Task.Run(GlyphSheet.WarmUp); // Opening the window takes longer.
        WindowLog.Take();
        // Minimised, the stage goes on: a player may let reels turn by themselves, and servers expect answers.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow;
        if (OperatingSystem.IsMacOS())
            flags |= ConfigFlags.HighDpiWindow;
        Raylib.SetConfigFlags(flags);
        WindowLog.NoDriver = noDriver;
        // Linux lists programs by the first title of their window, and garbles Vietnamese letters in it.
        Raylib.InitWindow(width, height, AppDomain.CurrentDomain.FriendlyName);
        WindowLog.NoDriver = null;
        if (!Raylib.IsWindowReady())
            throw new NoScreenException();

        Raylib.SetWindowTitle(title);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize((int)Smallest.X, (int)Smallest.Y);
        if (OperatingSystem.IsWindows())
            ShowTitle();
        canvas = new();
        warmUp.GetAwaiter().GetResult();
        stage.Clipboard = new SystemClipboard();
        held = new(GoOnWhileHeld);
        nextFrame = Stopwatch.GetTimestamp();
    }

    /// <summary>Somebody shuts Windows down: the program is gone as soon as this returns.</summary>
    public event Action? SystemEnds;

    /// <summary>Whether the last picture had everything in it that is shown: sheets come a few frames later.</summary>
    public bool IsComplete => canvas.IsComplete;

    /// <summary>How many frames lacked a sprite that was to be seen; set it back to begin anew.</summary>
    public int Gaps { get; set; }

    /// <summary>
    /// The longest time that a frame took, without what the graphics card does; set it back to begin anew. Where the processor
    /// stands in for the card, taking in sheets is left out, too.
    /// </summary>
    public TimeSpan LongestFrame { get; set; }

    /// <summary>When the first picture was shown that had everything in it.</summary>
    public DateTime? FirstPicture { get; private set; }

    /// <summary>Ends the loop after the present frame.</summary>
    public bool Closing { get; set; }

    public bool FullScreen
    {
        get => shrinking > 0 || Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            if (value == FullScreen)
                return;

            if (value && (wasMaximised = Raylib.IsWindowMaximized()))
            {
                // A maximised window leaves the system's bars in sight, and would be as large for ever after.
                (shrinking, maximisedHeight) = (LongestShrinking, Raylib.GetScreenHeight());
                Raylib.RestoreWindow();
                return;
            }

            if (shrinking == 0)
                ToggleFullScreen();
            shrinking = 0;
            if (!value && wasMaximised)
                Raylib.MaximizeWindow();
        }
    }

    private static CanvasFit Fit => new(new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight()));

    private static float PixelsPerPoint => Raylib.GetRenderWidth() / (float)Math.Max(1, Raylib.GetScreenWidth());

    /// <summary>Shows a picture (ICO or PNG) beside the title and in the system's list of programs.</summary>
    /// <exception cref="InvalidDataException">It isn't a picture.</exception>
    public static unsafe void SetIcon(Stream file)
    {
        using var read = SKBitmap.Decode(file) ?? throw new InvalidDataException("The window's icon isn't a picture.");
        using var icon = new SKBitmap(new SKImageInfo(read.Width, read.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        read.PeekPixels().ReadPixels(icon.Info, icon.GetPixels(), icon.RowBytes);
        Raylib.SetWindowIcon(new()
        {
            Data = (void*)icon.GetPixels(),
            Width = icon.Width,
            Height = icon.Height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        });
    }

    /// <summary>Brings sheets to the graphics card little by little, before they are shown.</summary>
    public void Bring(IEnumerable<SpriteSheet> sheets)
    {
        foreach (var sheet in sheets)
            canvas.Bring(sheet);
    }

    /// <summary>Shows frame after frame until the window is closed, or the program ended in another way.</summary>
    public void Run()
    {
        using var end = new SystemEnd(() => SystemEnds?.Invoke());
        while (!Closing && !end.HasCome)
        {
            Step();
            WaitForNextFrame();
        }
    }

    /// <summary>Takes in what the player did, moves the stage on by a frame and shows it.</summary>
    public void Step()
    {
        var start = Stopwatch.GetTimestamp();
        Pump();
        stage.Step();
        if (stage.Keyboard.WasStruck(Shortcut.FullScreen))
            FullScreen = !FullScreen;
        Grow();
        Show(start);
    }

    /// <summary>Shows a picture until some work is done that goes on beside the window, such as filling the stage.</summary>
    public void ShowWhile(Task work, Sprite picture)
    {
        do
        {
            canvas.Begin(Fit);
            canvas.DrawSprite(picture, new(-Stage.CanvasSize / 2, Stage.CanvasSize), Drawing.Color.White);
            canvas.End();
            Swap();
            canvas.BringSheets(hurry: true);
            Raylib.PollInputEvents();
            Closing |= Raylib.WindowShouldClose();
        }
        while (!((IAsyncResult)work).AsyncWaitHandle.WaitOne(LongestBlink));
    }

    /// <summary>Draws the stage as it stands.</summary>
    public void Show() => Show(Stopwatch.GetTimestamp());

    /// <summary>Saves what the window shows as a PNG file.</summary>
    public void SavePicture(string file)
    {
        using var picture = TakePicture();
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }

    /// <summary>The stage as it stands, in the window's pixels.</summary>
    public unsafe SKBitmap TakePicture()
    {
        // Sheets are decoded beside the program; a picture that is kept waits for them.
        Draw();
        for (var start = Stopwatch.GetTimestamp(); !canvas.IsComplete && Stopwatch.GetElapsedTime(start) < LongestDecoding;)
        {
            Thread.Sleep(1);
            Draw();
        }

        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var pixels = Rlgl.ReadScreenPixels(width, height);
        try
        {
            var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
            new ReadOnlySpan<byte>(pixels, width * height * 4).CopyTo(new Span<byte>((void*)bitmap.GetPixels(), bitmap.ByteCount));
            return bitmap;
        }
        finally
        {
            Raylib.MemFree(pixels);
        }
    }

    /// <summary>The quads of the stage as it stands, for measurements.</summary>
    internal DrawnQuad[] CopyQuads()
    {
        canvas.Begin(Fit);
        TreePainter.Draw(stage.Root, canvas);
        var quads = canvas.CopyQuads();
        canvas.End();
        return quads;
    }

    /// <summary>Does all that a picture takes but for the graphics card's part, for measurements.</summary>
    internal void PrepareFrame()
    {
        canvas.Begin(Fit);
        TreePainter.Draw(stage.Root, canvas);
        canvas.Drop();
    }

    public void Dispose()
    {
        held.Dispose();
        input.Dispose();
        Raylib.CloseWindow();
        if (screen != 0)
            _ = XCloseDisplay(screen);
    }

    /// <returns>0 if there is none.</returns>
    private static nint OpenScreen()
    {
        try
        {
            return XOpenDisplay(0);
        }
        catch (DllNotFoundException)
        {
            return 0; // A system without X.
        }
    }

    /// <summary>On a low screen, Windows would leave the title with its cross above the edge.</summary>
    private static void ShowTitle()
    {
        // A second screen may begin higher or lower than the first.
        var top = Raylib.GetMonitorPosition(Raylib.GetCurrentMonitor()).Y + (TitleHeight * Raylib.GetWindowScaleDPI().Y);
        var place = Raylib.GetWindowPosition();
        if (place.Y >= (int)top)
            return;

        // When the player ends this, all of it is to be seen, between the screen's upper edge and the system's bar.
        const int Part = 8;
        var (width, height) = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        Raylib.SetWindowSize(width - (2 * width / Part), height - (2 * height / Part));
        Raylib.SetWindowPosition((int)place.X + (width / Part), (int)place.Y + (height / Part));
        Raylib.MaximizeWindow();
    }

    private void Grow()
    {
        if (shrinking == 0 || (--shrinking > 0 && Raylib.GetScreenHeight() == maximisedHeight))
            return;

        shrinking = 0;
        ToggleFullScreen();
    }

    private static void ToggleFullScreen()
    {
        Raylib.ToggleBorderlessWindowed();
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow); // Or other programs would stay hidden behind it.
    }

    private void Swap()
    {
        Raylib.SwapScreenBuffer();
        if (canvas.IsComplete)
            FirstPicture ??= DateTime.Now;
    }

    private void Show(long start)
    {
        if (Raylib.IsWindowMinimized())
            return;

        Draw(busy: Stopwatch.GetElapsedTime(start) > LongStep);
        var time = afterPicture + Stopwatch.GetElapsedTime(start) - WindowCanvas.CardTime;
        if (time > LongestFrame)
            LongestFrame = time;
        if (canvas.HasGap)
            Gaps++;
        Swap();

        var card = WindowCanvas.CardTime;
        start = Stopwatch.GetTimestamp();
        canvas.BringSheets(hurry: false);
        if (time < LongStep)
            TidyUp();
        afterPicture = Stopwatch.GetElapsedTime(start) - (WindowCanvas.CardTime - card);
    }

    private void TidyUp()
    {
        if (GC.GetTotalAllocatedBytes() - tidied < LitterBytes)
            return;

        GC.Collect(0);
        tidied = GC.GetTotalAllocatedBytes();
    }

    private void Draw(bool busy = false)
    {
        canvas.Begin(Fit, busy);
        TreePainter.Draw(stage.Root, canvas);
        canvas.End();
        stage.AwaitsPictures = !canvas.IsComplete;
    }

    private void Pump()
    {
        looksForEvents = true;
        input.Pump(Fit, PixelsPerPoint);
        looksForEvents = false;
        Closing |= Raylib.WindowShouldClose();
    }

    private void GoOnWhileHeld()
    {
        if (!looksForEvents)
            return; // The stage may still be filled, or be in the middle of a frame.

        looksForEvents = false;
        var start = Stopwatch.GetTimestamp();
        stage.Step();
        Show(start);
        looksForEvents = true;
    }

    private void WaitForNextFrame()
    {
        nextFrame += Stopwatch.Frequency / Math.Max(1, stage.TargetFrameRate);
        var now = Stopwatch.GetTimestamp();
        if (now > nextFrame + (Stopwatch.Frequency / 10))
            nextFrame = now; // After a long frame, the next ones don't hurry.

        while (Stopwatch.GetElapsedTime(now, nextFrame) is var left && left > TimeSpan.FromMilliseconds(0.5))
        {
            Thread.Sleep(left < LongestBlink ? left : LongestBlink);
            Pump();
            now = Stopwatch.GetTimestamp();
        }
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);
}
