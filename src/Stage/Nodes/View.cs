namespace HoaDang.Stages.Nodes;

/// <summary>
/// The behaviour of a screen, window or row on its template: takes its root and what it depends on through the
/// constructor, binds its children in field initialisers, and attaches itself.
/// </summary>
/// <remarks>
/// Field initialisers run before this constructor, so a view with a primary constructor is complete when
/// <see cref="Component.OnCreated"/> and <see cref="Component.OnEnabled"/> are called from here. Don't give a view a
/// constructor body; use OnCreated.
/// </remarks>
public abstract class View : Component
{
    protected View(Node root)
    {
        ArgumentNullException.ThrowIfNull(root);
        root.Add(this);
    }
}
