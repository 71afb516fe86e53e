namespace HoaDang.Stages.Widgets;

/// <summary>A component that knows how large its node should be when nobody says so.</summary>
public interface INaturalSize
{
    /// <summary>Keeps the node at its natural size.</summary>
    bool NaturalSize { get; set; }
}
