using System.Numerics;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Stages.Driving;

/// <summary>
/// Uses a running stage as a player would: it finds nodes by path and moves the pointer and the keys, so whatever stands in
/// the way of a player stands in its way too. It waits until a node can be used, and fails with the reason if that takes
/// longer than its <see cref="Patience"/>.
/// </summary>
/// <remarks>
/// A path such as "UILobby/btnVip" may begin at any node, not only at the root. Of several places that fit, the topmost one
/// that is shown counts. "Content/Row[3]" is the third row that is shown.
/// </remarks>
/// <param name="runFrame">
/// Runs one frame; without it, the stage steps by itself, and a manual clock moves on by a frame's length.
/// </param>
public sealed class StageDriver(Stage stage, Action? runFrame = null)
{
    // The middle first, then places that may be free when something lies over a part of the node.
    private static readonly Vector2[] Places =
        [new(0.5f, 0.5f), new(0.25f, 0.5f), new(0.75f, 0.5f), new(0.5f, 0.2f), new(0.5f, 0.8f), new(0.1f, 0.1f), new(0.9f, 0.9f)];

    private static readonly TimeSpan QuickPause = TimeSpan.FromSeconds(0.15);

    private readonly Action runFrame = runFrame ?? stage.StepOnce;

    /// <summary>Something was done; the text says what, for pictures and logs.</summary>
    public event Action<string>? Done;

    /// <summary>How long to wait for what isn't there yet, in the stage's real time.</summary>
    public TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(5);

    /// <summary>Lets the stage run.</summary>
    public void Run(TimeSpan time)
    {
        var end = stage.Clock.Now + time;
        while (stage.Clock.Now < end)
            runFrame();
    }

    public void Click(string path)
    {
        Reach(path);
        PressFor(TimeSpan.Zero);
        Done?.Invoke($"click {path}");
    }

    /// <summary>Clicks a point of the canvas, whatever is there.</summary>
    public void Click(Vector2 canvasPoint)
    {
        stage.Pointer.Move(canvasPoint);
        PressFor(TimeSpan.Zero);
        Done?.Invoke($"click {canvasPoint.X},{canvasPoint.Y}");
    }

    /// <summary>Clicks a point of the canvas again and again, as quickly as impatient players do, whatever appears there meanwhile.</summary>
    public void ClickQuickly(Vector2 canvasPoint, int times)
    {
        stage.Pointer.Move(canvasPoint);
        for (var i = 0; i < times; i++)
        {
            stage.Pointer.Press();
            runFrame();
            stage.Pointer.Release();
            Run(QuickPause);
        }

        Done?.Invoke($"click {canvasPoint.X},{canvasPoint.Y} {times} times");
    }

    /// <summary>Presses a node for a time.</summary>
    public void Hold(string path, TimeSpan time)
    {
        Reach(path);
        PressFor(time);
        Done?.Invoke($"hold {path}");
    }

    /// <summary>Writes a text into an input field, in place of what stands there.</summary>
    public void Type(string path, string text)
    {
        Reach(path);
        PressFor(TimeSpan.Zero);
        if (Find(path)?.FindBelow<InputField>() is not { IsFocused: true })
            throw new DrivingException($"'{path}' didn't take the keyboard; it isn't an input field.");

        stage.Keyboard.Press(KeyCode.Command);
        stage.Keyboard.Press(KeyCode.A);
        runFrame();
        stage.Keyboard.Release(KeyCode.A);
        stage.Keyboard.Release(KeyCode.Command);
        if (text.Length == 0)
            stage.Keyboard.Press(KeyCode.Delete);
        stage.Keyboard.Type(text);
        runFrame();
        stage.Keyboard.Release(KeyCode.Delete);
        Done?.Invoke($"type into {path}");
    }

    public void Press(KeyCode key)
    {
        stage.Keyboard.Press(key);
        runFrame();
        stage.Keyboard.Release(key);
        runFrame();
        Done?.Invoke($"press {key}");
    }

    /// <summary>Drags a node by a distance on the canvas.</summary>
    public void Drag(string path, Vector2 by)
    {
        const int Steps = 8;
        var start = Reach(path);
        BeginPress();
        for (var i = 1; i <= Steps; i++)
        {
            stage.Pointer.Move(start + (by * i / Steps));
            runFrame();
        }

        stage.Pointer.Release();
        runFrame();
        Done?.Invoke($"drag {path}");
    }

    /// <summary>Turns the wheel over a node; below zero goes down.</summary>
    public void Scroll(string path, float steps)
    {
        Reach(path);
        stage.Pointer.Scroll(steps);
        runFrame();
        Done?.Invoke($"scroll {path}");
    }

    public void WaitUntilShown(string path) => WaitFor(() => Find(path) is { Shown: true } ? null : WhyNotShown(path));

    public void WaitUntilHidden(string path) =>
        WaitFor(() => Find(path) is { Shown: true } ? $"'{path}' is still shown." : null);

    /// <param name="what">Completes the sentence "Waited in vain until …".</param>
    public void WaitUntil(Func<bool> condition, string what) =>
        WaitFor(() => condition() ? null : $"Waited in vain until {what}.");

    /// <summary>What a label, or an input field, says.</summary>
    public string TextOf(string path)
    {
        WaitUntilShown(path);
        return ReadText(path) ?? throw new DrivingException($"'{path}' has no text.");
    }

    public void WaitForText(string path, string text) => WaitFor(() =>
        Find(path) is not { Shown: true } ? WhyNotShown(path)
        : ReadText(path) is var found && found != text ? $"'{path}' says \"{found}\", not \"{text}\"."
        : null);

    /// <summary>The node that a path means: a shown one, if there is any.</summary>
    public Node? Find(string path) => NodePaths.Find(stage.Root, path);

    private string? ReadText(string path)
    {
        var node = Find(path);
        return node?.FindBelow<InputField>()?.Text ?? node?.FindBelow<Label>()?.Text;
    }

    private void PressFor(TimeSpan time)
    {
        BeginPress();
        Run(time);
        stage.Pointer.Release();
        runFrame();
    }

    private void BeginPress()
    {
        stage.Pointer.Press();
        runFrame();
        if (stage.Pointer.Counts)
            return;

        // It was too quick for a player, but a driver means each of its clicks.
        stage.Pointer.Release();
        Run(Pointer.DoubleClick);
        stage.Pointer.Press();
        runFrame();
    }

    /// <summary>Waits until the node can be touched and has come to rest, and puts the pointer there.</summary>
    private Vector2 Reach(string path)
    {
        var (point, before) = (Vector2.Zero, new Vector2(float.NaN));
        WaitFor(() =>
        {
            if (WhyNotTouched(path, out point) is { } reason)
                return reason;

            // What still opens or flies in slips away under a pointer. Things that only float a little don't.
            var rests = Vector2.Distance(point, before) < 1;
            before = point;
            return rests ? null : $"'{path}' doesn't stop moving.";
        });
        stage.Pointer.Move(point);
        runFrame();
        return point;
    }

    /// <summary>Waits until a problem is gone. The message of a failure is what is still wrong then.</summary>
    public void WaitFor(Func<string?> problem)
    {
        var end = stage.Clock.Now + Patience;
        while (problem() is { } reason)
        {
            if (stage.Clock.Now >= end)
                throw new DrivingException(reason);

            runFrame();
        }
    }

    private string WhyNotShown(string path)
    {
        if (Find(path) is not { } node)
            return WhyMissing(path);

        var hidden = node;
        while (hidden is { Active: true, Parent: { } parent })
            hidden = parent;
        return $"'{path}' is hidden, because '{hidden.Path}' isn't active.";
    }

    /// <summary>Names the part of a path that exists and what is below it.</summary>
    private string WhyMissing(string path)
    {
        for (var end = path.LastIndexOf('/'); end > 0; end = path.LastIndexOf('/', end - 1))
        {
            if (Find(path[..end]) is { } node)
                return $"'{node.Path}' has no child '{path[(end + 1)..]}', only {string.Join(", ", node.Children.Select(static c => c.Name))}.";
        }

        return $"There is no '{path}'; on the stage are {string.Join(", ", stage.Root.Children.Select(static c => c.Name))}.";
    }

    private string? WhyNotTouched(string path, out Vector2 point)
    {
        point = default;
        if (Find(path) is not { Shown: true } node)
            return WhyNotShown(path);
        if (node.Find<Control>() is { Interactable: false })
            return $"'{path}' is off.";

        Node? over = null;
        foreach (var place in Places)
        {
            point = Vector2.Transform(node.LowerLeft + (node.Size * place), node.ToCanvas);
            if (MathF.Abs(point.X) > Stage.CanvasSize.X / 2 || MathF.Abs(point.Y) > Stage.CanvasSize.Y / 2)
                continue; // Nobody sees it there.
            var hit = HitTest.At(stage.Root, point);
            if (hit?.IsWithin(node) == true)
                return null;

            over ??= hit;
        }

        if (over is null)
            return $"'{path}' takes no touches, or lies outside of what is seen.";
        return node.IsWithin(over)
            ? $"'{path}' takes no touches itself; '{over.Path}' gets them."
            : $"'{path}' is covered by '{over.Path}'.";
    }
}
