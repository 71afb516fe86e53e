namespace HoaDang.Stages.Nodes;

public sealed partial class Node
{
    /// <summary>The first node at a path such as <c>"Footer/Join game"</c>, hidden ones included, or none.</summary>
    public Node? Find(string path)
    {
        var node = this;
        var rest = path.AsSpan();
        while (node is not null && rest.Length > 0)
        {
            var slash = rest.IndexOf('/');
            var name = slash < 0 ? rest : rest[..slash];
            rest = slash < 0 ? default : rest[(slash + 1)..];
            node = node.ChildNamed(name);
        }

        return node;
    }

    /// <summary>The node at a path that must be there.</summary>
    /// <exception cref="MissingNodeException">There is no such child.</exception>
    public Node Get(string path) => Find(path) ?? throw new MissingNodeException(this, path);

    /// <summary>The component of this kind on the node at the path, or none.</summary>
    public T? Find<T>(string path = "")
        where T : class => Find(path)?.FindHere<T>();

    /// <summary>The component of this kind on the node at the path; both must be there.</summary>
    /// <exception cref="MissingNodeException">There is no such child, or it has no such component.</exception>
    public T Get<T>(string path = "")
        where T : class => Get(path).FindHere<T>() ?? throw new MissingNodeException(this, path, typeof(T));

    /// <summary>The first component of this kind on the node or below it, hidden ones included.</summary>
    public T? FindBelow<T>()
        where T : class
    {
        if (FindHere<T>() is { } here)
            return here;

        foreach (var child in LiveChildren)
        {
            if (child.FindBelow<T>() is { } below)
                return below;
        }

        return null;
    }

    /// <summary>Every component of this kind on the node and below it, in tree order.</summary>
    public IEnumerable<T> AllBelow<T>()
        where T : class => components.OfType<T>().Concat(LiveChildren.SelectMany(static child => child.AllBelow<T>()));

    /// <summary>Whether this node is the other one, or below it.</summary>
    public bool IsWithin(Node other)
    {
        var node = this;
        while (node is not null && node != other)
            node = node.Parent;
        return node is not null;
    }

    public T Add<T>()
        where T : Component, new() => Add(new T());

    /// <summary>Attaches a component; it is created, and enabled if the node is shown, inside this call.</summary>
    public T Add<T>(T component)
        where T : Component
    {
        ThrowIfDestroyed();
        components.Add(component);
        component.Attach(this);
        return component;
    }

    public T GetOrAdd<T>()
        where T : Component, new() => FindHere<T>() ?? Add<T>();

    public void Remove(Component component)
    {
        if (components.Remove(component))
            component.Destroy();
    }

    private T? FindHere<T>()
        where T : class
    {
        foreach (var component in components)
        {
            if (component is T found)
                return found;
        }

        return null;
    }

    private Node? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (var child in LiveChildren)
        {
            if (name.SequenceEqual(child.Name))
                return child;
        }

        return null;
    }
}
