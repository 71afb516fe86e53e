using System.Numerics;
using HoaDang.Stages;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Widgets;

/// <summary>Bends the whole picture in a ring that spreads from a point or closes in on it, and removes itself at its end.</summary>
/// <param name="center">The middle of the ring on the canvas, which may move.</param>
/// <param name="course">Goes on by a step, which is game time multiplied with the speed; none at the end.</param>
public sealed class ShockWave(ScreenPass pass, Func<Vector2> center, Func<float, ShockWave.Ring?> course, float speed) : Component
{
    private const float Beginning = -0.2f;
    private const float Nearly = 0.995f;

    private const string Bend = """
        #version 330 core
        in vec2 place;
        uniform sampler2D picture;
        uniform float _CenterX;
        uniform float _CenterY;
        uniform float _ScreenRatio;
        uniform float _Radius;
        uniform float _Amplitude;
        uniform float _WaveSize;
        out vec4 color;
        void main()
        {
            vec2 way = place - vec2(_CenterX, _CenterY);
            way.y *= _ScreenRatio;
            float far = length(way);
            float off = (far - _Radius) / _WaveSize;
            vec2 shift = vec2(0.0);
            if (abs(off) < 1.0 && far > 0.0)
                shift = way / far * off * (1.0 - off * off) * _Amplitude * _WaveSize;
            color = texture(picture, place - shift);
        }
        """;

    /// <summary>Holds the ring where it is.</summary>
    public bool Paused { get; set; }

    /// <summary>Sends a wave that follows curves, each over the way from 0 to 1. Without them it grows and weakens evenly.</summary>
    /// <param name="speed">Which share of the way it makes in a second.</param>
    /// <param name="radius">How far the ring has come, as a share of the canvas's width.</param>
    public static ShockWave StartIt(
        Stage stage, Func<Vector2> center, float speed, Func<float, float>? radius = null, Func<float, float>? amplitude = null, Func<float, float>? waveSize = null)
    {
        var progress = 0f;
        return Begin(stage, center, speed, step =>
        {
            if (progress >= 1)
                return null;
            progress = Math.Min(1, progress + step);
            return new(radius?.Invoke(progress) ?? progress, amplitude?.Invoke(progress) ?? 1 - progress, waveSize?.Invoke(progress) ?? 0.2f);
        });
    }

    /// <summary>Sends a wave that spreads fast at first and slows down, while it fades.</summary>
    public static ShockWave StartIt(Stage stage, Func<Vector2> center, float speed, float maxRadius, float maxAmplitude, float waveSize) =>
        Glide(stage, center, speed, maxRadius, maxAmplitude, waveSize, closing: false);

    /// <summary>Sends a wave that closes in on its middle, and grows stronger.</summary>
    public static ShockWave ReverseIt(Stage stage, Func<Vector2> center, float speed, float maxRadius, float maxAmplitude, float waveSize) =>
        Glide(stage, center, speed, maxRadius, maxAmplitude, waveSize, closing: true);

    protected override void OnCreated() => Move(0);

    protected override void OnFrame() => Move(Paused ? 0 : (float)Clock.GameDelta.TotalSeconds * speed);

    private static ShockWave Glide(
        Stage stage, Func<Vector2> center, float speed, float maxRadius, float maxAmplitude, float waveSize, bool closing)
    {
        var radius = closing ? maxRadius : Beginning;
        return Begin(stage, center, speed, step =>
        {
            if (closing ? radius <= Beginning : radius >= maxRadius * Nearly)
                return null;
            // A closing ring aims behind its end to get there.
            radius += ((closing ? Beginning - 0.1f : maxRadius) - radius) * Math.Min(1, step);
            return new(radius, (1 - (Math.Clamp(radius, 0, maxRadius) / maxRadius)) * maxAmplitude, waveSize);
        });
    }

    private static ShockWave Begin(Stage stage, Func<Vector2> center, float speed, Func<float, Ring?> course)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(speed); // It would never end.
        var node = stage.Root.AddChild(nameof(ShockWave));
        node.Size = Stage.CanvasSize;
        var pass = node.Add(new ScreenPass(Bend));
        pass.Set("_ScreenRatio", Stage.CanvasSize.Y / Stage.CanvasSize.X);
        return node.Add(new ShockWave(pass, center, course, speed));
    }

    private void Move(float step)
    {
        if (course(step) is not { } ring)
        {
            Node.Destroy();
            return;
        }

        var middle = (center() / Stage.CanvasSize) + new Vector2(0.5f);
        pass.Set("_CenterX", middle.X);
        pass.Set("_CenterY", middle.Y);
        pass.Set("_Radius", ring.Radius);
        pass.Set("_Amplitude", ring.Amplitude);
        pass.Set("_WaveSize", ring.WaveSize);
    }

    /// <summary>The wave at one moment.</summary>
    public readonly record struct Ring(float Radius, float Amplitude, float WaveSize);
}
