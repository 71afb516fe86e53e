using HoaDang.Stages.Nodes;

namespace HoaDang.Stages;

/// <summary>The named scenes of a stage. One is open at a time; nodes marked as kept outlive a change.</summary>
public sealed class Scenes
{
    private readonly Stage stage;
    private readonly Dictionary<string, Action<Node>> builders = [];
    private string? loading;
    private long askedIn;

    internal Scenes(Stage stage) => this.stage = stage;

    /// <summary>A scene was opened and built.</summary>
    public event Action<string>? Opened;

    public string? Current { get; private set; }

    public bool Loading => loading is not null;

    /// <summary>Names a scene and tells how its nodes are put under the root.</summary>
    public void Add(string name, Action<Node> build) => builders.Add(name, build);

    /// <summary>Opens a scene in a later frame; of several calls in one frame the last one counts.</summary>
    public void Load(string name)
    {
        if (!builders.ContainsKey(name))
        {
            throw new ArgumentException(
                $"There is no scene '{name}', only {string.Join(", ", builders.Keys)}.", nameof(name));
        }

        loading = name;
        askedIn = stage.Clock.Frame;
    }

    internal void FinishLoading()
    {
        if (loading is not { } name || askedIn == stage.Clock.Frame)
            return;

        loading = null;
        foreach (var node in stage.Root.Children.Where(static node => !node.Kept).ToArray())
            node.DestroyNow();

        Current = name;
        builders[name](stage.Root);
        Opened?.Invoke(name);
    }
}
