using System.Numerics;
using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Motion;

/// <summary>
/// Plays the clips of a node's template, one at a time, in game time. Unknown names are ignored and logged once.
/// </summary>
public sealed class Animator : Component
{
    private static readonly HashSet<string> NodeProperties =
        ["x", "y", "dx", "dy", "scale", "scaleX", "scaleY", "rotation", "opacity", "active", "width", "height"];

    /// <summary>These change at their keys and not on the way from one to the next.</summary>
    private static readonly HashSet<string> Switches = ["active", "looping"];

    private readonly Dictionary<string, Clip> clips = [];
    private readonly HashSet<string> complained = [];
    private readonly Dictionary<string, Action> handlers = [];
    private Target[] targets = [];
    private TimeSpan time;
    private int plays;

    /// <summary>A clip that doesn't loop has ended.</summary>
    public event Action<string>? Ended;

    public string? Current { get; private set; }

    public double Speed { get; set; } = 1;

    /// <summary>Holds the picture where it is.</summary>
    public bool Frozen { get; set; }

    /// <summary>The clip that plays by itself whenever the node is shown, if any.</summary>
    public string? Opening { get; set; }

    public void Add(Clip clip)
    {
        if (!clips.TryAdd(clip.Name, clip))
            throw new ArgumentException($"'{Node.Path}' has a clip '{clip.Name}' already.", nameof(clip));
    }

    public bool Has(string clip) => clips.ContainsKey(clip);

    /// <summary>Sets what a call by name from the middle of a clip does.</summary>
    public void On(string call, Action handler) => handlers[call] = handler;

    /// <summary>Plays a clip from its start, also when it is playing already.</summary>
    public void Play(string clip)
    {
        if (!clips.TryGetValue(clip, out var found))
        {
            Complain("clip", clip);
            return;
        }

        plays++;
        Current = clip;
        time = TimeSpan.Zero;
        Bind(found);
        Show(found);
        Call(found, from: TimeSpan.FromTicks(-1), to: TimeSpan.Zero);
    }

    /// <summary>Plays the clips that wait for the trigger.</summary>
    public void Trigger(string trigger)
    {
        if (clips.Values.FirstOrDefault(clip => clip.Trigger == trigger) is { } clip)
            Play(clip.Name);
        else if (clips.ContainsKey(trigger))
            Play(trigger);
        else
            Complain("trigger", trigger);
    }

    /// <summary>Plays the clip for one side of a switch, if there is one.</summary>
    public void Switch(string name, bool on)
    {
        if (clips.Values.FirstOrDefault(clip => clip.Trigger == (on ? name : $"!{name}")) is { } clip)
            Play(clip.Name);
    }

    /// <summary>Ends the playing clip where it is.</summary>
    public void Stop() => Current = null;

    protected override void OnEnabled()
    {
        if (Opening is { } clip)
            Play(clip);
    }

    protected override void OnFrame()
    {
        if (!Frozen && Clock.GameDelta > TimeSpan.Zero)
            Advance(Clock.GameDelta * Speed);
    }

    private void Advance(TimeSpan step)
    {
        if (Current is null)
            return;

        var clip = clips[Current];
        var before = time;
        time += step;
        if (time < clip.Length)
        {
            Show(clip);
            Call(clip, before, time);
        }
        else if (clip.Loop && clip.Length > TimeSpan.Zero)
        {
            if (!Call(clip, before, clip.Length))
                return;

            time = TimeSpan.FromTicks(time.Ticks % clip.Length.Ticks);
            Show(clip);
            Call(clip, TimeSpan.FromTicks(-1), time);
        }
        else
        {
            End(clip, before);
        }
    }

    private void End(Clip clip, TimeSpan before)
    {
        var over = time - clip.Length;
        time = clip.Length;
        Show(clip);
        if (!Call(clip, before, clip.Length))
            return;

        Current = null;
        var ended = plays;
        Ended?.Invoke(clip.Name);
        if (plays != ended || Destroyed || clip.Next is not { } next)
            return;

        // Clips without length that follow each other in a ring would hold up the frame.
        Play(next);
        if (plays == ended + 1 && clips[next].Length > TimeSpan.Zero)
            Advance(over);
    }

    /// <summary>Makes the calls of a part of the clip; false if one of them has ended it or begun another.</summary>
    private bool Call(Clip clip, TimeSpan from, TimeSpan to)
    {
        var playing = plays;
        for (var i = 0; i < clip.Calls.Count; i++)
        {
            var call = clip.Calls[i];
            if (call.Time <= from || call.Time > to)
                continue;

            if (handlers.TryGetValue(call.Name, out var handler))
                handler();
            else
                Complain("handler for the call", call.Name);
            if (plays != playing || Current is null || Destroyed)
                return false;
        }

        return true;
    }

    private void Bind(Clip clip)
    {
        if (targets.Length < clip.Tracks.Count)
            targets = new Target[clip.Tracks.Count];

        for (var i = 0; i < clip.Tracks.Count; i++)
        {
            var track = clip.Tracks[i];
            var node = Node.Find(track.Path);
            if (node is null)
                Complain("child", track.Path);
            targets[i] = new Target(node, NodeProperties.Contains(track.Property) ? null : AnimatedOn(node, track), Key: -1);
        }
    }

    /// <summary>What a clip asks for in vain; null if all is well. It moves what the clips move, so it is only for checks.</summary>
    internal string? FindMistake()
    {
        foreach (var clip in clips.Values)
        {
            if (clip.Next is { } next && !Has(next))
                return $"the clip \"{clip.Name}\" is followed by \"{next}\", but there is no such clip.";
            if (clip.Tracks.FirstOrDefault(track => NodeProperties.Contains(track.Property) && track.Keys.Any(key => key.Text is not null)) is { } words)
                return $"the clip \"{clip.Name}\" moves \"{words.Property}\" to \"{words.Keys.First(key => key.Text is not null).Text}\", which is no number.";
            var lost = clip.Tracks.FirstOrDefault(track => !NodeProperties.Contains(track.Property)
                && Node.Find(track.Path) is { } node && FindAnimated(node, track) is null);
            if (lost is not null)
                return $"the clip \"{clip.Name}\" moves \"{lost.Property}\"; a node has {string.Join(", ", NodeProperties)}, and '{Node.Get(lost.Path).Path}' has no such property of its own.";
        }

        return null;
    }

    private IAnimated? AnimatedOn(Node? node, Track track)
    {
        if (node is null)
            return null;
        if (FindAnimated(node, track) is { } animated)
            return animated;
        Complain("property", track.Property);
        return null;
    }

    private static IAnimated? FindAnimated(Node node, Track track)
    {
        var first = track.Keys[0];
        for (var i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is IAnimated animated && (first.Text is { } text
                ? animated.TrySet(track.Property, text)
                : animated.TrySet(track.Property, first.Number)))
            {
                return animated;
            }
        }

        return null;
    }

    private void Show(Clip clip)
    {
        for (var i = 0; i < clip.Tracks.Count; i++)
        {
            var track = clip.Tracks[i];
            var (node, component, shown) = targets[i];
            if (node is null or { Destroyed: true })
                continue;

            var key = KeyBefore(track.Keys, time);
            if (component is not null && track.Keys[key].Text is { } text)
            {
                // Looking a sprite up costs more than it may in each frame.
                if (key != shown)
                    component.TrySet(track.Property, text);
                targets[i] = targets[i] with { Key = key };
            }
            else if (component is not null)
                component.TrySet(track.Property, NumberAt(track, key));
            else
                Set(node, track.Property, NumberAt(track, key));
        }
    }

    private float NumberAt(Track track, int index)
    {
        var from = track.Keys[index];
        if (index + 1 >= track.Keys.Count || time <= from.Time || Switches.Contains(track.Property))
            return from.Number;

        var to = track.Keys[index + 1];
        var part = to.Ease.At((float)((time - from.Time) / (to.Time - from.Time)));
        return from.Number + ((to.Number - from.Number) * part);
    }

    private static int KeyBefore(IReadOnlyList<Key> keys, TimeSpan time)
    {
        var index = 0;
        while (index + 1 < keys.Count && keys[index + 1].Time <= time)
            index++;
        return index;
    }

    private static void Set(Node node, string property, float value)
    {
        switch (property)
        {
            case "x":
                node.Position = new(value, node.Position.Y);
                break;
            case "y":
                node.Position = new(node.Position.X, value);
                break;
            case "dx":
                node.Offset = new(value, node.Offset.Y);
                break;
            case "dy":
                node.Offset = new(node.Offset.X, value);
                break;
            case "scale":
                node.Scale = new Vector2(value);
                break;
            case "scaleX":
                node.Scale = new(value, node.Scale.Y);
                break;
            case "scaleY":
                node.Scale = new(node.Scale.X, value);
                break;
            case "rotation":
                node.Rotation = value;
                break;
            case "opacity":
                node.Opacity = value;
                break;
            case "active":
                node.Active = value >= 0.5f;
                break;
            case "width":
                node.Width = value;
                break;
            case "height":
                node.Height = value;
                break;
            default:
                break; // Not a node's property, and no component had it: said when the clip was bound.
        }
    }

    private void Complain(string kind, string name)
    {
        if (complained.Add($"{kind} {name}"))
            Log.Warn("Animator", $"'{Node.Path}' has no {kind} '{name}'.");
    }

    /// <param name="Key">The key whose text was set last.</param>
    private readonly record struct Target(Node? Node, IAnimated? Component, int Key);
}
