namespace HoaDang.Stages.Nodes;

/// <summary>A path that the code relies on isn't in the template.</summary>
public sealed class MissingNodeException : Exception
{
    public MissingNodeException(Node from, string path, Type? component = null)
        : base(component is null
            ? $"'{from.Path}' has no child '{path}'."
            : $"'{from.Path}' has no {component.Name} on '{path}'.")
    {
    }
}
