using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>One reel. What it shows falls out of the window, other symbols run through it, and the result falls in.</summary>
internal sealed class Reel
{
    private readonly ClipArea window;
    private readonly Node still;
    private readonly Animator motion;
    private readonly TurningStrip turning;

    /// <param name="number">Counted from 0; each reel runs in an order of its own.</param>
    public Reel(Node root, int number)
    {
        window = root.Get<ClipArea>();
        window.Enabled = false;
        still = root.Get("PrimaryObj");
        motion = still.Get<Animator>();
        turning = root.Get("SecondaryObj").Add(new TurningStrip(still, number));
        motion.On("Gone", () => still.Active = false);
        motion.On("Landed", () => turning.Node.Active = false);
        motion.On("Still", () => window.Enabled = false);
    }

    /// <summary>Its symbols have come to rest.</summary>
    public bool IsStill => !window.Enabled;

    /// <summary>The symbols as they look while they run.</summary>
    public IReadOnlyList<Sprite> Symbols
    {
        set => turning.Symbols = value;
    }

    public void Start(int speed)
    {
        window.Enabled = true;
        turning.Begin(speed);
        motion.Speed = speed;
        motion.Play("Start");
    }

    public void Stop()
    {
        turning.End();
        still.Active = true;
        motion.Speed = 1;
        motion.Play("Stop");
    }
}
