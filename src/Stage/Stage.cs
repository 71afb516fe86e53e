using System.Numerics;
using HoaDang.Stages.Input;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Stages;

/// <summary>
/// A tree of nodes and the time that moves it. It needs no window: whoever owns it calls <see cref="Step"/> once a frame.
/// </summary>
public sealed class Stage
{
    private static readonly TimeSpan LongestCatchUp = TimeSpan.FromSeconds(1);

    /// <summary>What happens in a frame, in this order. An error in one of them doesn't take the others away.</summary>
    private static readonly Action<Stage>[] Phases =
    [
        static stage => stage.BeginTime(),
        static stage => stage.Tell(stage.FrameBegan),
        static stage => stage.Keyboard.Begin(),
        static stage => stage.Pointer.Begin(),
        static stage => stage.Focus.Begin(),
        static stage => stage.Scenes.FinishLoading(),
        static stage => stage.StepFixed(),
        static stage => stage.Components.StepFrame(),
        static stage => stage.calls.Advance(),
        static stage => stage.Routines.Advance(endOfFrame: false),
        static stage => stage.Tweens.Advance(),
        static stage => stage.Routines.Advance(endOfFrame: true),
        static stage => stage.DestroyDying(),
        static stage => stage.Components.Tidy(),
        static stage => stage.Tell(stage.FrameEnding),
        static stage => stage.Arrangement.Run(),
    ];

    private readonly List<Node> dying = [];
    private readonly Calls calls;
    private readonly ManualClock? manual;
    private TimeSpan fixedDone;

    public Stage(TimeProvider time)
    {
        manual = time as ManualClock;
        Clock = new StageClock(time);
        Components = new LiveComponents(this);
        Routines = new Routines(this);
        Tweens = new Tweens(this);
        calls = new Calls(this);
        Arrangement = new Arrangement(this);
        Scenes = new Scenes(this);
        Keyboard = new Keyboard(this);
        Pointer = new Pointer(this);
        Focus = new Focus(this);
        Root = new Node(this, "Stage") { Size = CanvasSize };
        Root.BecomeRoot();
    }

    /// <summary>Begins a frame, before any component steps: for input and for what arrived from outside.</summary>
    public event Action? FrameBegan;

    /// <summary>Ends a frame, after everything moved and before it is drawn: for layouts.</summary>
    public event Action? FrameEnding;

    /// <summary>
    /// The computer has slept, or the program was halted. What servers told meanwhile may be lost, so ask for it anew. The
    /// stage's clock doesn't count that time.
    /// </summary>
    public event Action? Resumed;

    /// <summary>A control was clicked, before it tells its own listeners: for the sound of clicks.</summary>
    public event Action<Control>? Clicked;

    public static Vector2 CanvasSize => new(1280, 720);

    public Node Root { get; }

    public StageClock Clock { get; }

    public Scenes Scenes { get; }

    public Pointer Pointer { get; }

    public Keyboard Keyboard { get; }

    public Focus Focus { get; }

    public Clipboard Clipboard { get; set; } = new();

    /// <summary>Where widgets find pictures by name.</summary>
    public ISpriteSource Sprites { get; set; } = new EmptySprites();

    /// <summary>Whether pictures are still on their way that belong to what is shown. Without a window, none ever are.</summary>
    public bool AwaitsPictures { get; internal set; }

    /// <summary>Where widgets find texts by key; without it they show the keys.</summary>
    public ITextSource? Texts
    {
        get;
        set
        {
            field?.Changed -= ShowTexts;
            field = value;
            field?.Changed += ShowTexts;
            ShowTexts();
        }
    }

    /// <summary>The game time between two fixed steps.</summary>
    public TimeSpan FixedStep { get; set; } = TimeSpan.FromMilliseconds(20);

    public int TargetFrameRate { get; set; } = 60;

    /// <summary>
    /// Hears of errors in components, routines and delayed calls, so that one broken view doesn't end the program. Without
    /// it, as in tests, they come out of <see cref="Step"/>.
    /// </summary>
    public Action<Exception, Component?>? ErrorHandler { get; set; }

    internal LiveComponents Components { get; }

    internal Routines Routines { get; }

    internal Tweens Tweens { get; }

    internal Arrangement Arrangement { get; }

    /// <summary>A stage without a window, to be moved by hand.</summary>
    public static Stage Headless(ManualClock clock) => new(clock);

    /// <summary>Runs one frame at the clock's present time.</summary>
    public void Step()
    {
        foreach (var phase in Phases)
        {
            try
            {
                phase(this);
            }
            catch (Exception error) when (Report(error, source: null))
            {
                // Reported; the frame goes on.
            }
        }
    }

    /// <summary>Moves a manual clock on by the given time, frame by frame.</summary>
    /// <param name="time">How long to run.</param>
    /// <param name="frame">The length of a frame; that of the target frame rate if none is given.</param>
    public void Run(TimeSpan time, TimeSpan? frame = null)
    {
        if (manual is null)
            throw new InvalidOperationException("Only a stage with a manual clock can be run by hand; call Step instead.");

        var length = frame ?? TimeSpan.FromSeconds(1.0 / TargetFrameRate);
        while (time > TimeSpan.Zero)
        {
            var part = time < length ? time : length;
            manual.Advance(part);
            Step();
            time -= part;
        }
    }

    /// <summary>Runs one frame, with a manual clock a frame's length later.</summary>
    internal void StepOnce()
    {
        manual?.Advance(TimeSpan.FromSeconds(1.0 / TargetFrameRate));
        Step();
    }

    /// <summary>Calls the action after a time, never inside this call; a delay of zero means the next frame.</summary>
    public Call After(TimeSpan delay, Action action, bool realTime = true) => calls.Add(action, delay, null, realTime);

    /// <summary>Calls the action again and again until it is cancelled.</summary>
    public Call Every(TimeSpan period, Action action, TimeSpan? first = null, bool realTime = true) =>
        calls.Add(action, first ?? period, period, realTime);

    internal void TellClicked(Control control) => Clicked?.Invoke(control);

    internal void DestroyLater(Node node) => dying.Add(node);

    /// <summary>Whether somebody else takes care of the error; used as an exception filter.</summary>
    internal bool Report(Exception error, Component? source)
    {
        if (ErrorHandler is null)
            return false;

        ErrorHandler(error, source);
        return true;
    }

    private void ShowTexts()
    {
        foreach (var label in Root.AllBelow<Label>())
            label.Speak();
    }

    /// <summary>Calls each of those who listen, also after one of them has failed.</summary>
    private void Tell(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception error) when (Report(error, source: null))
            {
                // Reported; what serves the links mustn't stand still because of a sound.
            }
        }
    }

    private void BeginTime()
    {
        if (Clock.Advance())
            Resumed?.Invoke();
    }

    private void StepFixed()
    {
        if (Clock.GameNow - fixedDone > LongestCatchUp)
            fixedDone = Clock.GameNow - LongestCatchUp;

        while (fixedDone + FixedStep <= Clock.GameNow)
        {
            fixedDone += FixedStep;
            Components.StepFixed();
        }
    }

    private void DestroyDying()
    {
        // Whoever is destroyed may mark others.
        for (var i = 0; i < dying.Count; i++)
            dying[i].DestroyNow(inCrowd: true);
        dying.Clear();
    }
}
