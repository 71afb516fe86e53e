using System.Diagnostics;
using System.Numerics;
using HoaDang.Stages;
using HoaDang.Stages.Drawing.Rendering;
using HoaDang.Stages.Windows;
using Raylib_cs;

namespace HoaDang.Bench;

/// <summary>
/// Compares whole frames of a full lobby with a bare loop that draws the same quads through Raylib, and counts what a still
/// frame allocates.
/// </summary>
internal static class DrawnFrames
{
    private const int Rounds = 15;
    private const int FramesOfRound = 20;

    public static IEnumerable<Figure> Measure()
    {
        var stage = new Stage(TimeProvider.System);
        var scene = new LobbyScene(stage);
        using var window = new StageWindow(stage, "Hoa Đăng");
        for (var i = 0; i < 60; i++)
            window.Step();

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            window.Step();
        yield return new("still-bytes", (GC.GetAllocatedBytesForCurrentThread() - before) / 100.0, "bytes");

        var quads = window.CopyQuads().Select(quad => new BareQuad(quad)).ToArray();
        scene.Move();

        // Taken in turns, so that whatever else the machine does hits both.
        var (ours, bare) = (new List<double>(), new List<double>());
        for (var round = 0; round < Rounds; round++)
        {
            ours.Add(Time(window.Step));
            bare.Add(Time(() => DrawBare(quads)));
        }

        yield return new("frame", ours.Order().ElementAt(Rounds / 2), "ms");
        yield return new("frame-ratio", ours.Order().ElementAt(Rounds / 2) / bare.Order().ElementAt(Rounds / 2), "times");
    }

    private static double Time(Action frame)
    {
        frame(); // The first one after the other loop settles what that one left.
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < FramesOfRound; i++)
            frame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / FramesOfRound;
    }

    private static void DrawBare(BareQuad[] quads)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        foreach (ref readonly var quad in quads.AsSpan())
            Raylib.DrawTexturePro(quad.Texture, quad.From, quad.To, Vector2.Zero, 0, Color.White);
        Raylib.EndDrawing();
    }

    private readonly struct BareQuad
    {
        public BareQuad(DrawnQuad quad)
        {
            var (from, to) = (quad.UpperLeft.Place, quad.LowerRight.Place);

            // The size of the texture doesn't matter: the places on it are shares.
            Texture = new() { Id = quad.Texture, Width = 1024, Height = 1024, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            From = new(from.Z * 1024, from.W * 1024, (to.Z - from.Z) * 1024, (to.W - from.W) * 1024);
            To = new(from.X, from.Y, to.X - from.X, to.Y - from.Y);
        }

        public Texture2D Texture { get; }

        public Rectangle From { get; }

        public Rectangle To { get; }
    }
}
