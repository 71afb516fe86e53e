using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Tests;

internal static class Fixtures
{
    /// <summary>Gives a node a component and a size.</summary>
    public static Node With(this Node node, Component component, float width, float height)
    {
        node.Size = new(width, height);
        node.Add(component);
        return node;
    }
}
