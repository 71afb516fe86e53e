using System.Collections.Concurrent;
using System.Reflection;

namespace HoaDang.Stages.Nodes;

/// <summary>Which steps a type of component really has, so that idle components cost nothing.</summary>
internal readonly record struct ComponentKind(bool HasStart, bool HasFrame, bool HasFixedStep)
{
    private static readonly ConcurrentDictionary<Type, ComponentKind> Known = new();

    public static ComponentKind Of(Component component) => Known.GetOrAdd(component.GetType(), static type => new(
        Overrides(type, "OnStarted"),
        Overrides(type, "OnFrame"),
        Overrides(type, "OnFixedStep")));

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
