namespace HoaDang.Stages.Packages;

/// <summary>Finds sprites by name for code and widgets.</summary>
public interface ISpriteSource
{
    /// <summary>The sprite of this name; it stays empty as long as no package has it.</summary>
    Sprite Get(string name);

    /// <summary>The sprite of the same package and folder with another name, or none if there isn't one.</summary>
    /// <param name="like">A sprite such as "ui_close".</param>
    /// <param name="name">The last part of the other one's name, such as "ui_close_hover".</param>
    Sprite? Sibling(Sprite like, string name);
}

/// <summary>Hands out empty sprites, for stages without pictures.</summary>
public sealed class EmptySprites : ISpriteSource
{
    private readonly Dictionary<string, Sprite> sprites = [];

    public Sprite Get(string name)
    {
        if (!sprites.TryGetValue(name, out var sprite))
            sprites.Add(name, sprite = new Sprite(name));
        return sprite;
    }

    public Sprite? Sibling(Sprite like, string name) => null;
}
