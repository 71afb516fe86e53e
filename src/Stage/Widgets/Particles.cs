using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Throws many small pictures that fly, turn, grow and fade: sparks, coins, petals. They follow game time.</summary>
[Template("particles")]
public sealed class Particles : Drawable, IAnimated
{
    // Of the flight, at its end.
    private const float FadingPart = 0.3f;

    private Particle[] particles = [];
    private Random random = new();
    private float due;

    [FromTemplate]
    public Sprite? Sprite { get; set; }

    /// <summary>How many come a second while it is <see cref="Looping"/>.</summary>
    [FromTemplate]
    public float Rate { get; set; } = 10;

    /// <summary>How many come at once whenever the node is shown.</summary>
    [FromTemplate]
    public int Burst { get; set; }

    /// <summary>Whether new ones keep coming; those in the air finish their flight anyway.</summary>
    [FromTemplate]
    public bool Looping { get; set; } = true;

    /// <summary>How long each one flies; the shortest and the longest time in seconds.</summary>
    [FromTemplate]
    public Vector2 Life { get; set; } = new(1, 1.5f);

    /// <summary>The slowest and the fastest start, in canvas units a second.</summary>
    [FromTemplate]
    public Vector2 Speed { get; set; } = new(60, 120);

    /// <summary>The middle direction in degrees against the clock, from the right.</summary>
    [FromTemplate]
    public float Direction { get; set; } = 90;

    /// <summary>How far directions lie apart, in degrees.</summary>
    [FromTemplate]
    public float Spread { get; set; } = 360;

    /// <summary>Canvas units a second, gained each second.</summary>
    [FromTemplate]
    public Vector2 Gravity { get; set; }

    /// <summary>The sizes at the start and at the end, as shares of the picture's.</summary>
    [FromTemplate]
    public Vector2 Zoom { get; set; } = Vector2.One;

    /// <summary>The slowest and the fastest turning, in degrees a second.</summary>
    [FromTemplate]
    public Vector2 Turn { get; set; }

    /// <summary>The slowest and the fastest spinning about the upright axis, in rounds a second: for coins and leaves.</summary>
    [FromTemplate]
    public Vector2 Flip { get; set; }

    [FromTemplate]
    public Color Color { get; set; } = Color.White;

    /// <summary>The colour at the end of the flight; without one, it fades away.</summary>
    [FromTemplate]
    public Color? EndColor { get; set; }

    [FromTemplate]
    public Blend Blend { get; set; }

    /// <summary>How many are in the air.</summary>
    public int Count { get; private set; }

    /// <summary>Makes the flights repeatable, for tests and pictures.</summary>
    public void Seed(int seed) => random = new Random(seed);

    /// <summary>Throws some more at once.</summary>
    public void Throw(int number)
    {
        for (var i = 0; i < number; i++)
            Add(age: 0);
    }

    public override void Draw(Canvas canvas)
    {
        if (Sprite is not { Sheet: not null } sprite)
            return;

        var place = canvas.Place;
        canvas.Blend = Blend;
        for (var i = 0; i < Count; i++)
        {
            ref readonly var particle = ref particles[i];
            var part = particle.Age / particle.Life;
            var size = sprite.Size * (Zoom.X + ((Zoom.Y - Zoom.X) * part));
            size.X *= MathF.Max(MathF.Abs(MathF.Cos(particle.Flip * particle.Age * MathF.PI * 2)), 0.1f);
            var turn = Matrix3x2.CreateRotation(particle.Turn * particle.Age * MathF.PI / 180);
            turn.Translation = particle.Position;
            canvas.Place = turn * place;
            canvas.DrawSprite(sprite, new Rect(-size / 2, size), ColorAt(part));
        }

        canvas.Place = place;
    }

    public bool TrySet(string property, float value)
    {
        switch (property)
        {
            case "rate":
                Rate = value;
                return true;
            case "looping":
                Looping = value >= 0.5f;
                return true;
            default:
                return false;
        }
    }

    public bool TrySet(string property, string value) => false;

    protected override void OnEnabled()
    {
        Count = 0;
        due = 0;
        Throw(Burst);
    }

    protected override void OnFrame()
    {
        var time = (float)Clock.GameDelta.TotalSeconds;
        var flying = 0; // They keep their order: which one lies above another mustn't change in the air.
        foreach (ref var particle in particles.AsSpan(0, Count))
        {
            particle.Age += time;
            if (particle.Age >= particle.Life)
                continue;

            particle.Speed += Gravity * time;
            particle.Position += particle.Speed * time;
            particles[flying++] = particle;
        }

        Count = flying;

        if (!Looping || Rate <= 0)
            return;

        due += Rate * time;
        for (; due >= 1; due--)
            Add(age: (due - 1) / Rate);
    }

    private Color ColorAt(float part) => EndColor is { } end
        ? Color.Towards(end, part)
        : Color.Fade(Math.Min(1, (1 - part) / FadingPart));

    private void Add(float age)
    {
        if (Count == particles.Length)
            Array.Resize(ref particles, Math.Max(16, Count * 2));

        var (sin, cos) = MathF.SinCos((Direction + (Spread * (random.NextSingle() - 0.5f))) * MathF.PI / 180);
        var speed = new Vector2(cos, sin) * Between(Speed);
        var start = Node.LowerLeft + (Node.Size * new Vector2(random.NextSingle(), random.NextSingle()));
        particles[Count++] = new Particle
        {
            Position = start + (speed * age),
            Speed = speed,
            Life = Math.Max(Between(Life), 0.01f),
            Turn = Between(Turn),
            Flip = Between(Flip),
            Age = age,
        };
    }

    private float Between(Vector2 ends) => ends.X + ((ends.Y - ends.X) * random.NextSingle());

    private struct Particle
    {
        public Vector2 Position;
        public Vector2 Speed;
        public float Age;
        public float Life;
        public float Turn;
        public float Flip;
    }
}
