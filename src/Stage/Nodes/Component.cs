using HoaDang.Stages.Timing;

namespace HoaDang.Stages.Nodes;

/// <summary>
/// Gives a node a picture or a behaviour. Calls come in this order: created (at once), enabled, started (before the
/// first frame), each frame and fixed step, disabled, destroyed. Enabled and disabled follow every change of the node's
/// <see cref="Node.Shown"/>, whatever caused it.
/// </summary>
public abstract class Component
{
    private Node? node;
    private List<(Action Join, Action Leave)>? followed;

    /// <exception cref="InvalidOperationException">The component isn't attached to a node yet.</exception>
    public Node Node => node ?? throw new InvalidOperationException(
        $"{GetType().Name} isn't attached to a node yet; read its node in OnCreated or later.");

    public bool Attached => node is not null;

    public bool Destroyed { get; private set; }

    /// <summary>Switches this component alone off; its node stays as it is.</summary>
    public bool Enabled
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            FollowNode();
        }
    } = true;

    /// <summary>Enabled, and its node is shown.</summary>
    public bool Live { get; private set; }

    /// <summary>Grows whenever the component is shown or hidden: what began in an earlier showing is told by it from what began in this one.</summary>
    public int Showing { get; private set; }

    /// <summary>When this showing began.</summary>
    internal TimeSpan ShownAt { get; private set; }

    protected Stage Stage => Node.Stage;

    protected StageClock Clock => Node.Stage.Clock;

    internal bool Started { get; set; }

    /// <summary>Those that run, if it has started any.</summary>
    internal List<Routine>? Routines { get; set; }

    /// <summary>Where the component stands in the stage's list of those with frame steps, or -1.</summary>
    internal int FrameSlot { get; set; } = -1;

    internal int FixedSlot { get; set; } = -1;

    /// <summary>Starts a routine; its first step runs inside this call.</summary>
    /// <exception cref="InvalidOperationException">The node is hidden, so the routine could never go on.</exception>
    public Routine Start(IEnumerable<Wait> steps)
    {
        if (!Live)
        {
            throw new InvalidOperationException(
                $"{GetType().Name} on '{Node.Path}' is hidden and can't start a routine; show it first.");
        }

        return Stage.Routines.Start(this, steps);
    }

    public void StopRoutines() => Timing.Routines.StopAllOf(this);

    /// <summary>Shows a value now and at each of its changes, as long as this component is live, and again whenever it is.</summary>
    /// <remarks>Said once, as a rule in <see cref="OnCreated"/>.</remarks>
    protected void Follow<T>(State<T> state, Action<T> show)
    {
        Join(() =>
        {
            state.Changed += Show;
            Show();
        }, () => state.Changed -= Show);

        void Show() => Take(show, state.Value);
    }

    /// <summary>Takes each change of a value, whenever this component is live.</summary>
    protected void Hear<T>(State<T> state, Action<T> hear)
    {
        Join(() => state.Changed += TakeNews, () => state.Changed -= TakeNews);

        void TakeNews() => Take(hear, state.Value);
    }

    /// <summary>Takes what a signal tells, whenever this component is live.</summary>
    protected void Hear<T>(Signal<T> signal, Action<T> hear)
    {
        Join(() => signal.Raised += TakeNews, () => signal.Raised -= TakeNews);

        void TakeNews(T news) => Take(hear, news);
    }

    internal void Attach(Node to)
    {
        if (node is not null)
            throw new InvalidOperationException($"{GetType().Name} is attached to '{node.Path}' already.");

        node = to;
        OnCreated();
        FollowNode();
    }

    internal void FollowNode()
    {
        var live = Enabled && !Destroyed && node is { Shown: true };
        if (live == Live)
            return;

        Live = live;
        var change = ++Showing;
        try
        {
            if (live)
            {
                // What is shown first may hide this node. If it shows it again, all the rest is done there.
                ShownAt = Clock.Now;
                Stage.Components.Add(this);
                for (var i = 0; change == Showing && i < followed?.Count; i++)
                    followed[i].Join();
                if (change == Showing)
                    OnEnabled();
            }
            else
            {
                Stage.Components.Remove(this);
                StopRoutines();
                followed?.ForEach(static source => source.Leave());
                OnDisabled();
            }
        }
        catch (Exception error) when (Stage.Report(error, this))
        {
            // Reported; the rest of the tree is shown or hidden all the same.
        }
    }

    internal void Destroy()
    {
        if (Destroyed)
            return;

        Destroyed = true;
        FollowNode();
        try
        {
            OnDestroyed();
        }
        catch (Exception error) when (Stage.Report(error, this))
        {
            // Reported; the rest of the tree goes too.
        }
    }

    internal void TellChildrenChanged() => OnChildrenChanged();

    internal void TellResized() => OnResized();

    internal void StepStart() => OnStarted();

    internal void StepFrame() => OnFrame();

    internal void StepFixed() => OnFixedStep();

    private void Take<T>(Action<T> take, T value)
    {
        try
        {
            take(value);
        }
        catch (Exception error) when (Stage.Report(error, this))
        {
            // Reported; neither who tells it nor the others who hear it can help it.
        }
    }

    private void Join(Action join, Action leave)
    {
        (followed ??= []).Add((join, leave));
        if (Live)
            join();
    }

    /// <summary>Runs inside the call that attaches the component, on a hidden node too.</summary>
    protected virtual void OnCreated()
    {
    }

    protected virtual void OnEnabled()
    {
    }

    /// <summary>Runs once, before the component's first frame.</summary>
    protected virtual void OnStarted()
    {
    }

    protected virtual void OnFrame()
    {
    }

    /// <summary>Runs at the stage's fixed rate of game time.</summary>
    protected virtual void OnFixedStep()
    {
    }

    protected virtual void OnDisabled()
    {
    }

    protected virtual void OnDestroyed()
    {
    }

    /// <summary>A child came, went, moved among its siblings, changed its size or switched its own active flag.</summary>
    protected virtual void OnChildrenChanged()
    {
    }

    /// <summary>The node's own size changed.</summary>
    protected virtual void OnResized()
    {
    }
}
