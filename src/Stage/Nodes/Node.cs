using System.Numerics;
using HoaDang.Stages.Motion;

namespace HoaDang.Stages.Nodes;

/// <summary>
/// An element of the ordered tree that a stage shows. Later siblings are drawn above earlier ones and touched first.
/// </summary>
public sealed partial class Node
{
    private readonly List<Node> children = [];
    private readonly List<Component> components = [];
    private bool dying;
    private bool hasGaps;

    /// <summary>Makes a node that belongs to the stage but isn't shown until it has a parent.</summary>
    public Node(Stage stage, string name = "Node")
    {
        Stage = stage;
        Name = name;
    }

    public Stage Stage { get; }

    /// <summary>May hold blanks and digits, but no slash: that separates the names of a path.</summary>
    public string Name
    {
        get;
        set => field = value.Contains('/')
            ? throw new ArgumentException($"'{value}' can't be a node's name: it holds a slash.", nameof(value))
            : value;
    }

    public Node? Parent { get; private set; }

    public IReadOnlyList<Node> Children => LiveChildren;

    public IReadOnlyList<Component> Components => components;

    /// <summary>The names from the root down, for messages.</summary>
    public string Path => Parent is null || Parent == Stage.Root ? Name : $"{Parent.Path}/{Name}";

    public bool Destroyed { get; private set; }

    /// <summary>The node's own switch; it is shown only when every parent is active too.</summary>
    public bool Active
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            UpdateShown();
            Parent?.TellChildrenChanged();
        }
    } = true;

    /// <summary>Active, like all its parents up to the root.</summary>
    public bool Shown { get; private set; }

    /// <summary>Whenever it comes into sight, nothing of it is drawn until all its pictures are there.</summary>
    public bool AppearsWhole { get; set; }

    /// <summary>It was drawn since it came into sight.</summary>
    internal bool HasAppeared { get; set; }

    /// <summary>Survives a change of scene.</summary>
    public bool Kept { get; set; }

    public int SiblingIndex => Parent?.LiveChildren.IndexOf(this) ?? 0;

    public override string ToString() => Destroyed ? $"{Name} (destroyed)" : Path;

    public Node AddChild(string name = "Node")
    {
        var child = new Node(Stage, name);
        child.MoveTo(this);
        return child;
    }

    /// <summary>Hangs the node under another parent, as its last child.</summary>
    /// <param name="keepPlace">Whether it stays where it is on the screen, with its size and direction there.</param>
    public void MoveTo(Node parent, bool keepPlace = false)
    {
        ThrowIfDestroyed();
        parent.ThrowIfDestroyed();
        if (parent.IsWithin(this))
            throw new InvalidOperationException($"'{Path}' can't hang under itself or its own child '{parent.Path}'.");

        var place = keepPlace ? ToCanvas : default;
        var size = Size;
        var old = Parent;
        old?.LiveChildren.Remove(this);
        Parent = parent;
        parent.LiveChildren.Add(this);
        MarkMoved();
        if (keepPlace)
            TakePlace(place);
        if (Size != size)
            MarkResized();
        UpdateShown();
        old?.TellChildrenChanged();
        parent.TellChildrenChanged();
    }

    public void MoveToFirst() => MoveToIndex(0);

    public void MoveToLast() => MoveToIndex(int.MaxValue);

    /// <summary>Puts the node in the given place among its siblings, or in the last one if there are fewer.</summary>
    public void MoveToIndex(int index)
    {
        if (Parent is null)
            return;

        var siblings = Parent.LiveChildren;
        var from = siblings.IndexOf(this);
        var to = Math.Clamp(index, 0, siblings.Count - 1);
        if (from == to)
            return;

        siblings.RemoveAt(from);
        siblings.Insert(to, this);
        Parent.TellChildrenChanged();
    }

    /// <summary>The node's tweens that run, if it has had any.</summary>
    internal List<Tween>? RunningTweens { get; set; }

    /// <summary>Those that were destroyed in a crowd leave the list together, when the next one asks for it.</summary>
    private List<Node> LiveChildren
    {
        get
        {
            if (hasGaps)
            {
                hasGaps = false;
                children.RemoveAll(static child => child.Destroyed);
            }

            return children;
        }
    }

    /// <summary>Destroys the node with all below it at the end of the frame.</summary>
    public void Destroy()
    {
        if (Destroyed || dying)
            return;

        dying = true;
        Stage.DestroyLater(this);
    }

    /// <summary>Destroys the node with all below it inside this call.</summary>
    public void DestroyNow() => DestroyNow(inCrowd: false);

    public void DestroyChildren()
    {
        while (LiveChildren.Count > 0)
            LiveChildren[^1].DestroyNow();
    }

    /// <param name="inCrowd">Whether so many go that each can't close its gap among its siblings.</param>
    internal void DestroyNow(bool inCrowd)
    {
        if (Destroyed)
            return;

        if (this == Stage.Root)
            throw new InvalidOperationException("The root lives as long as its stage; destroy its children.");

        var parent = Parent;
        Active = false; // All below hear that they are hidden before anything goes.
        MarkDestroyed();
        if (parent is null)
            return;

        if (inCrowd)
            parent.hasGaps = true;
        else if (parent.LiveChildren is [.., var last] && last == this)
            parent.LiveChildren.RemoveAt(parent.LiveChildren.Count - 1);
        else
            parent.LiveChildren.Remove(this);
        parent.TellChildrenChanged();
    }

    internal void BecomeRoot() => Shown = true;

    private void MarkDestroyed()
    {
        while (LiveChildren.Count > 0)
        {
            var child = LiveChildren[^1];
            LiveChildren.RemoveAt(LiveChildren.Count - 1);
            child.MarkDestroyed();
        }

        if (components is [var only])
        {
            only.Destroy();
        }
        else
        {
            foreach (var component in components.ToArray())
                component.Destroy();
        }

        components.Clear();
        Tweens.Stop(this);
        Destroyed = true;
        Shown = false;
        Parent = null;
    }

    private void UpdateShown()
    {
        var shown = Active && !Destroyed && (Parent?.Shown ?? this == Stage.Root);
        if (shown == Shown)
            return;

        Shown = shown;
        HasAppeared = false;
        // The calls below may add, move or hide anything, so both lists are walked as they stood.
        if (components is [var only])
        {
            only.FollowNode();
        }
        else if (components.Count > 0)
        {
            foreach (var component in components.ToArray())
                component.FollowNode();
        }

        if (LiveChildren.Count > 0)
        {
            foreach (var child in LiveChildren.ToArray())
                child.UpdateShown();
        }
    }

    private void TellChildrenChanged()
    {
        foreach (var component in components)
            component.TellChildrenChanged();
    }

    private void ThrowIfDestroyed()
    {
        if (Destroyed)
            throw new ObjectDisposedException(Name, $"The node '{Name}' was destroyed and can't be used any more.");
    }
}
