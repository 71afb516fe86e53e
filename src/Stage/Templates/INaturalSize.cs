using System.Numerics;

namespace HoaDang.Stages.Templates;

/// <summary>A widget that knows how large it should be when its element gives no size.</summary>
public interface INaturalSize
{
    /// <summary>None while it isn't known.</summary>
    Vector2? NaturalSize { get; }
}
