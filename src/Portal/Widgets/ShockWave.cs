using System.Numerics;
using HoaDang.Stages;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Widgets;

/// <summary>Bends the whole picture in a ring that spreads from a point, or closes in on it.</summary>
public sealed class ShockWave(ScreenPass pass, Func<Vector2> center, float speed, float largest, float strongest, bool closing) : Component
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

    private float radius = closing ? largest : Beginning;

    /// <summary>Holds the ring where it is.</summary>
    public bool Paused { get; set; }

    /// <summary>Sends a wave over everything that is drawn now; it removes itself at its end.</summary>
    /// <param name="center">The middle of the ring on the canvas, which may move.</param>
    /// <param name="radius">How far it spreads, as a share of the canvas's width.</param>
    public static ShockWave Begin(
        Stage stage, Func<Vector2> center, float speed = 1, float radius = 1, float amplitude = 1, float waveSize = 0.2f, bool closing = false)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(speed); // It would never end.
        var node = stage.Root.AddChild(nameof(ShockWave));
        node.Size = Stage.CanvasSize;
        var pass = node.Add(new ScreenPass(Bend));
        pass.Set("_ScreenRatio", Stage.CanvasSize.Y / Stage.CanvasSize.X);
        pass.Set("_WaveSize", waveSize);
        return node.Add(new ShockWave(pass, center, speed, radius, amplitude, closing));
    }

    protected override void OnCreated() => Show();

    protected override void OnFrame()
    {
        if (closing ? radius <= Beginning : radius >= largest * Nearly)
        {
            Node.Destroy();
            return;
        }

        // The ring is fast at first and slows down; a closing one aims behind its end to get there.
        if (!Paused)
            radius += ((closing ? Beginning - 0.1f : largest) - radius) * Math.Min(1, (float)Clock.GameDelta.TotalSeconds * speed);
        Show();
    }

    private void Show()
    {
        var middle = (center() / Stage.CanvasSize) + new Vector2(0.5f);
        pass.Set("_CenterX", middle.X);
        pass.Set("_CenterY", middle.Y);
        pass.Set("_Radius", radius);
        pass.Set("_Amplitude", (1 - (Math.Clamp(radius, 0, largest) / largest)) * strongest);
    }
}
