namespace HoaDang.Stages.Motion;

/// <summary>A component with properties that clips can move, beside those that every node has.</summary>
public interface IAnimated
{
    /// <summary>Sets a number; false if the component has no such property.</summary>
    bool TrySet(string property, float value);

    /// <summary>Sets a text, such as a sprite's name; false if the component has no such property.</summary>
    bool TrySet(string property, string value);
}
