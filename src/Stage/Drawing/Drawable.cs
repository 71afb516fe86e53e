using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Drawing;

/// <summary>
/// A component with a picture. Each frame, the shown tree is drawn in its order: a node's drawables, its children, and
/// then what belongs above them.
/// </summary>
public abstract class Drawable : Component
{
    /// <summary>Draws in the node's own space: origin at its pivot, y up. It must not change the tree.</summary>
    public abstract void Draw(Canvas canvas);

    /// <summary>Runs after the children were drawn, for what lies above them and to end a clip area.</summary>
    public virtual void DrawAfterChildren(Canvas canvas)
    {
    }
}
