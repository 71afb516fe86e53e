using System.Collections.Concurrent;
using System.Reflection;
using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Templates;

/// <summary>An attribute of an element, and the property of a component that it sets.</summary>
public sealed record ElementSetting(string Name, PropertyInfo Property);

/// <summary>The components behind an element of templates, found once by their attributes.</summary>
public sealed class ElementKind
{
    private static readonly ConcurrentDictionary<Assembly, IReadOnlyDictionary<string, ElementKind>> Known = new();

    private ElementKind(string name, IReadOnlyList<Type> components)
    {
        Name = name;
        Components = components;
        var attributes = new Dictionary<string, ElementSetting>();
        // The element's own component is the last one, and its attributes hide those of its companions.
        foreach (var component in components.Reverse())
        {
            foreach (var property in component.GetProperties(BindingFlags.Instance | BindingFlags.Public))
            {
                if (property.GetCustomAttribute<FromTemplateAttribute>() is not { } mark)
                    continue;
                var attribute = mark.Name ?? char.ToLowerInvariant(property.Name[0]) + property.Name[1..];
                attributes.TryAdd(attribute, new ElementSetting(attribute, property));
            }
        }

        Attributes = attributes;
    }

    public string Name { get; }

    public IReadOnlyList<Type> Components { get; }

    public IReadOnlyDictionary<string, ElementSetting> Attributes { get; }

    /// <summary>The elements that an assembly brings, by name.</summary>
    public static IReadOnlyDictionary<string, ElementKind> In(Assembly assembly) => Known.GetOrAdd(assembly, static source =>
        (from type in source.GetTypes()
         let mark = type.GetCustomAttribute<TemplateAttribute>()
         where mark is not null && type.IsAssignableTo(typeof(Component))
         select new ElementKind(mark.Element, [.. mark.With, type])).ToDictionary(kind => kind.Name));
}
