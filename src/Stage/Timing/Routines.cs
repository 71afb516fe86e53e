using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Timing;

/// <summary>All running routines of a stage.</summary>
internal sealed class Routines(Stage stage)
{
    private readonly List<Routine> running = [];

    public Routine Start(Component owner, IEnumerable<Wait> steps)
    {
        var routine = new Routine(owner, steps.GetEnumerator());
        // First, for this very step may hide the owner.
        running.Add(routine);
        (owner.Routines ??= new(1)).Add(routine);
        routine.Step(stage.Clock, late: TimeSpan.Zero);
        return routine;
    }

    public static void StopAllOf(Component owner)
    {
        // What a stopped routine does at its end may start others.
        var count = owner.Routines?.Count ?? 0;
        for (var i = 0; i < count; i++)
            owner.Routines![i].Stop();
    }

    public void Advance(bool endOfFrame)
    {
        // Routines that are started in these steps have taken their first step already: they wait for the next frame.
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            try
            {
                running[i].Advance(stage.Clock, endOfFrame);
            }
            catch (Exception error) when (stage.Report(error, running[i].Owner))
            {
                running[i].Stop();
            }
        }

        running.RemoveAll(static routine => !routine.Running && routine.Owner.Routines!.Remove(routine));
    }
}
