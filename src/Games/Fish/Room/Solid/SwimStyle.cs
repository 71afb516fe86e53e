namespace HoaDang.Games.Fish.Room.Solid;

/// <summary>How the body of a kind of fish moves.</summary>
public sealed record SwimStyle
{
    private static readonly SwimStyle Usual = new();

    private static readonly Dictionary<int, SwimStyle> Styles = new()
    {
        [4] = new() { Sway = 0.05f, Stroke = 0.25f },
        [6] = new() { Sway = 0.05f, Tilt = 0.8f, Stroke = 0.2f },
        [7] = new() { Sway = 0.06f, Pulse = 0.07f, Flex = 0.6f, Stroke = 0.2f },
        [8] = new() { Sway = 0.07f, Stroke = 0.15f },
        [9] = new() { Sway = 0.05f, Tilt = 1.4f, Stroke = 0.15f },
        [10] = new() { Sway = 0.02f, Flex = 0.6f, Stroke = 0.3f },
        [11] = new() { Sway = 0.06f, Tilt = 0.8f, Pulse = 0.07f, Flex = 0.5f },
        [12] = new() { Sway = 0.05f, Tilt = 0.5f, Flex = 0.7f, Stroke = 0.15f },
        [15] = new() { Sway = 0.09f, Tilt = 0.9f, Supple = 1 },
        [16] = new() { Sway = 0.08f, Tilt = 1.2f },
        [17] = new() { Sway = 0.07f, Tilt = 1.2f },
        [100] = new() { Sway = 0.06f, Tilt = 1.1f, Supple = 1 },
        [110] = new() { Sway = 0.03f, Flex = 0.5f, Stroke = 0.2f, Steepness = 0, Sidles = true },
        [115] = new() { Sway = 0.04f, Tilt = 1.2f, Stroke = 0.15f, Supple = 0.2f, Steepness = 0.4f },
    };

    /// <summary>How far the tail swings, as a share of the length.</summary>
    public float Sway { get; init; } = 0.09f;

    /// <summary>Most fish swing to their sides; after a quarter of a turn, in radians, it is up and down.</summary>
    public float Tilt { get; init; }

    /// <summary>How far fins trail, as a share of their length.</summary>
    public float Flex { get; init; } = 0.35f;

    /// <summary>How far fins and legs row.</summary>
    public float Stroke { get; init; } = 0.08f;

    /// <summary>By which share the body grows and shrinks with each beat.</summary>
    public float Pulse { get; init; }

    /// <summary>How well the body bends along its road, from 0 to 1.</summary>
    public float Supple { get; init; } = 0.4f;

    /// <summary>How far the body turns where its road goes up, down or away, from 0 to 1.</summary>
    public float Steepness { get; init; } = 1;

    /// <summary>Whether it looks at the viewer and moves sideways, as crabs do, and never turns round.</summary>
    public bool Sidles { get; init; }

    public static SwimStyle Of(int kind) => Styles.GetValueOrDefault(kind, Usual);
}
