namespace HoaDang.Stages.Nodes;

/// <summary>A path that the code relies on isn't in the template; the message says what is there instead.</summary>
public sealed class MissingNodeException : Exception
{
    public MissingNodeException(Node from, string path)
        : base($"'{from.Path}' has no child '{path}'. {WhatIsThere(from, path)}")
    {
    }

    public MissingNodeException(Node from, string path, Type component)
        : base($"'{from.Path}' has no {component.Name} on '{path}', only {List(from.Get(path).Components.Select(static c => c.GetType().Name))}.")
    {
    }

    private static string WhatIsThere(Node from, string path)
    {
        var last = from;
        foreach (var name in path.Split('/'))
        {
            if (last.Children.FirstOrDefault(child => child.Name == name) is not { } next)
                break;

            last = next;
        }

        return last.Destroyed
            ? "It was destroyed."
            : $"'{last.Path}' has {List(last.Children.Select(static child => child.Name))}.";
    }

    private static string List(IEnumerable<string> names) => string.Join(", ", names.DefaultIfEmpty("nothing"));
}
