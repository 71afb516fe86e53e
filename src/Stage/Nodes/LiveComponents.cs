namespace HoaDang.Stages.Nodes;

/// <summary>The live components of a stage that want steps, in the order in which they became live.</summary>
internal sealed class LiveComponents(Stage stage)
{
    private readonly List<Component?> frames = [];
    private readonly List<Component?> fixedSteps = [];
    private readonly Queue<Component> starting = new();
    private bool gaps;

    public void Add(Component component)
    {
        var kind = ComponentKind.Of(component);
        if (kind.HasStart && !component.Started)
            starting.Enqueue(component);
        if (kind.HasFrame)
        {
            component.FrameSlot = frames.Count;
            frames.Add(component);
        }

        if (kind.HasFixedStep)
        {
            component.FixedSlot = fixedSteps.Count;
            fixedSteps.Add(component);
        }
    }

    public void Remove(Component component)
    {
        if (component.FrameSlot >= 0)
            frames[component.FrameSlot] = null;
        if (component.FixedSlot >= 0)
            fixedSteps[component.FixedSlot] = null;
        gaps |= component.FrameSlot >= 0 || component.FixedSlot >= 0;
        component.FrameSlot = component.FixedSlot = -1;
    }

    public void StepFrame() => Step(frames, static c => c.StepFrame());

    public void StepFixed() => Step(fixedSteps, static c => c.StepFixed());

    /// <summary>Closes the gaps that removed components left; nothing may be stepping meanwhile.</summary>
    public void Tidy()
    {
        if (!gaps)
            return;

        gaps = false;
        Close(frames, static (component, slot) => component.FrameSlot = slot);
        Close(fixedSteps, static (component, slot) => component.FixedSlot = slot);
    }

    private static void Close(List<Component?> list, Action<Component, int> tell)
    {
        list.RemoveAll(static component => component is null);
        for (var i = 0; i < list.Count; i++)
            tell(list[i]!, i);
    }

    private void Step(List<Component?> list, Action<Component> step)
    {
        StartNew();
        // Those that join meanwhile have their first step the next time, after their start.
        var count = list.Count;
        for (var i = 0; i < count; i++)
        {
            if (list[i] is { } component)
                Guard(component, step);
        }
    }

    private void StartNew()
    {
        while (starting.TryDequeue(out var component))
        {
            // Hidden again before its first frame: it starts when it is shown the next time.
            if (!component.Live || component.Started)
                continue;

            component.Started = true;
            Guard(component, static c => c.StepStart());
        }
    }

    private void Guard(Component component, Action<Component> step)
    {
        try
        {
            step(component);
        }
        catch (Exception error) when (stage.Report(error, component))
        {
            // Reported; the other components go on.
        }
    }
}
