using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Screens;

/// <summary>
/// Every view that has a template of its own. A <see cref="Panel{T}"/> adds itself; whoever builds a view in another way adds it here.
/// </summary>
/// <remarks>Tests open each on its template, to find what doesn't fit before a player does.</remarks>
public sealed class ViewRegister
{
    private readonly OrderedDictionary<string, Func<Node, View>> views = [];

    /// <summary>How many there are; building one may add others.</summary>
    public int Count => views.Count;

    /// <summary>The template of a view, and how the view is made on it.</summary>
    public (string Template, Func<Node, View> Make) this[int index] => (views.GetAt(index).Key, views.GetAt(index).Value);

    /// <summary>Adds a view, or replaces the one on the same template.</summary>
    /// <returns>The same way to make it.</returns>
    public Func<Node, T> Add<T>(string template, Func<Node, T> make)
        where T : View
    {
        views[template] = make;
        return make;
    }
}
