namespace HoaDang.Stages.Templates;

/// <summary>
/// Makes a component an element of templates. Its settable properties marked with <see cref="FromTemplateAttribute"/>
/// are the element's attributes. The component needs a constructor without parameters.
/// </summary>
/// <param name="element">The element's name, such as "image".</param>
/// <param name="with">Components that the node gets before this one, such as the image of a button; their attributes belong to the element too.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class TemplateAttribute(string element, params Type[] with) : Attribute
{
    public string Element { get; } = element;

    public Type[] With { get; } = with;
}

/// <summary>
/// Makes a settable property an attribute of templates, under its own name with a small first letter. It may hold a
/// text, number, switch, enumeration value, vector ("x,y"), <see cref="TimeSpan"/> (seconds), margins, sprite, any
/// <see cref="IParsable{TSelf}"/>, or another node or component, which is given by its path.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FromTemplateAttribute(string? name = null) : Attribute
{
    public string? Name { get; } = name;
}
