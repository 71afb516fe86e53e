using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Motion;

/// <summary>All tweens of a stage, in the order in which they were made.</summary>
internal sealed class Tweens(Stage stage)
{
    /// <summary>The property that answers the pointer; it isn't part of what games move and stop.</summary>
    public const string Zoom = "zoom";

    private readonly List<Tween> running = [];

    public Tween Start(Node target, string property, TimeSpan duration, Action<float> apply)
    {
        var tween = new Tween(target, property, duration, apply) { MadeIn = stage.Clock.Frame };
        running.Add(tween);
        (target.RunningTweens ??= new(1)).Add(tween);
        return tween;
    }

    public static void Stop(Node target, string? property = null)
    {
        if (target.RunningTweens is not { } tweens)
            return;

        foreach (var tween in tweens)
        {
            if (property is null ? tween.Property != Zoom : tween.Property == property)
                tween.Stop();
        }
    }

    public void Advance()
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = running[i];
            if (!tween.Running || tween.MadeIn == stage.Clock.Frame)
                continue;

            try
            {
                var begins = !tween.Begun;
                tween.Age(stage.Clock);
                if (!tween.Begun)
                    continue;
                if (begins)
                    OverruleOthers(tween);
                tween.Advance();
            }
            catch (Exception error) when (stage.Report(error, source: null))
            {
                tween.Stop();
            }
        }

        running.RemoveAll(static tween => !tween.Running && tween.Target.RunningTweens!.Remove(tween));
    }

    private static void OverruleOthers(Tween later)
    {
        foreach (var tween in later.Target.RunningTweens!)
        {
            if (tween != later && tween.Begun && tween.Property == later.Property)
                tween.Overrule();
        }
    }
}
