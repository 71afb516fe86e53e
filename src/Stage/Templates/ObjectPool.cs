using System.Numerics;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Stages.Templates;

/// <summary>
/// Keeps what comes and goes quickly, such as bullets and coins, to be used again. What comes back first is handed out
/// first. A pool never refuses: it builds what it lacks.
/// </summary>
/// <param name="home">Holds what waits, hidden.</param>
public sealed class ObjectPool(TemplateStore templates, Node home)
{
    private readonly Dictionary<string, Queue<Node>> waiting = [];
    private readonly Dictionary<Node, string> used = [];
    private Call? clearing;

    /// <summary>Lets copies of a template be kept, and builds the first ones. A second call changes nothing.</summary>
    public void CreatePool(string template, int initialSize = 0)
    {
        if (!waiting.TryAdd(template, []))
            return;

        for (var i = 0; i < initialSize; i++)
            Keep(template, templates.Build(template, home));
    }

    /// <summary>Hands out a copy, shown, with its pivot at a place of the parent. Without a pool, it is a new one.</summary>
    /// <param name="rotation">Degrees against the clock.</param>
    public Node Spawn(string template, Node parent, Vector2 position = default, float rotation = 0)
    {
        var node = Take(template) ?? templates.Build(template, parent);
        if (waiting.ContainsKey(template))
            used.Add(node, template);
        node.MoveTo(parent);
        node.Position = position;
        node.Rotation = rotation;
        node.Active = true;
        return node;
    }

    /// <summary>Takes a copy back; what no pool has handed out is destroyed. One that waits here already stays.</summary>
    public void Recycle(Node node)
    {
        if (node.Parent == home)
            return;
        if (!used.Remove(node, out var template))
            node.Destroy();
        else if (!node.Destroyed)
            Keep(template, node);
    }

    /// <summary>Takes back all that was handed out, or all of one template.</summary>
    public void RecycleAll(string? template = null)
    {
        foreach (var (node, _) in used.Where(copy => template is null || copy.Value == template).ToArray())
            Recycle(node);
    }

    public bool IsSpawned(Node node) => used.ContainsKey(node);

    /// <summary>How many copies of a template wait.</summary>
    public int CountPooled(string template) => waiting.GetValueOrDefault(template)?.Count ?? 0;

    /// <summary>How many copies of a template are in use.</summary>
    public int CountSpawned(string template) => used.Values.Count(used => used == template);

    /// <summary>
    /// Destroys what waits, and forgets all pools, in a later frame. What is in use stays, and is destroyed when it comes
    /// back.
    /// </summary>
    public void ClearPool(TimeSpan delay = default)
    {
        clearing?.Cancel();
        clearing = home.Stage.After(delay, Clear, realTime: false);
    }

    /// <summary>Calls off a clearing that was put off.</summary>
    public void ClearAllRemoveDelay() => clearing?.Cancel();

    private Node? Take(string template)
    {
        while (waiting.TryGetValue(template, out var pool) && pool.TryDequeue(out var node))
        {
            if (!node.Destroyed)
                return node;
        }

        return null;
    }

    private void Keep(string template, Node node)
    {
        node.Active = false;
        node.StopTweens();
        node.MoveTo(home);
        waiting[template].Enqueue(node);
    }

    private void Clear()
    {
        home.DestroyChildren();
        waiting.Clear();
        used.Clear();
    }
}
