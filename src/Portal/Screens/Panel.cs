using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Screens;

/// <summary>A view that is built from its template on first use, and again after it was destroyed.</summary>
public sealed class Panel<T>(PortalContext portal, string template, Func<Node> parent, Func<Node, PortalContext, T> make)
    where T : View
{
    private readonly Func<Node, T> make = portal.Views.Add(template, node => make(node, portal));
    private T? view;

    /// <summary>Whether it waits hidden until somebody shows it.</summary>
    public bool StartsHidden { get; init; }

    /// <summary>Where it stands on its parent; in the middle unless said otherwise.</summary>
    public System.Numerics.Vector2 Position { get; init; }

    /// <summary>The view if it is there; asking builds nothing.</summary>
    public T? Existing => view is { Destroyed: false } ? view : null;

    public bool Shown => Existing?.Node.Shown == true;

    public T View
    {
        get
        {
            if (Existing is { } there)
                return there;
            var node = portal.Templates.Build(template, parent());
            if (Position != default)
                node.Position = Position;
            if (StartsHidden)
                node.Active = false;
            return view = make(node);
        }
    }

    public void Destroy() => Existing?.Node.DestroyNow();
}
