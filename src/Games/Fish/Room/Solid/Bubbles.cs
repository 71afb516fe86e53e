using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Space;

namespace HoaDang.Games.Fish.Room.Solid;

/// <summary>The air that fish breathe out rises in bubbles. There are only so many at a time.</summary>
internal sealed class Bubbles
{
    private const int Most = 48;
    private const float Life = 3;
    private const float Smallest = 5;
    private const float Largest = 15;

    private readonly Random random = new(Most);
    private readonly (Model Model, float Size)[] bubbles;
    private readonly float[] ages = new float[Most];
    private int next;

    public Bubbles(List<Model> models, SolidKinds kinds)
    {
        bubbles = [.. Enumerable.Range(0, Most).Select(i => (new Model(kinds.Plate) { Material = kinds.Bubble, Shown = false }, float.Lerp(Smallest, Largest, i * 7 % 10 / 9f)))];
        models.AddRange(bubbles.Select(static bubble => bubble.Model));
    }

    /// <param name="spread">How far from each other they begin.</param>
    public void Rise(Vector3 from, int count, float spread)
    {
        for (var i = 0; i < count; i++, next = (next + 1) % Most)
        {
            ages[next] = 0;
            bubbles[next].Model.Shown = true;
            bubbles[next].Model.Position = from + (spread * new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, 0));
        }
    }

    public void Move(float time)
    {
        for (var i = 0; i < Most; i++)
        {
            var (model, size) = bubbles[i];
            if (!model.Shown)
                continue;

            var age = ages[i] += time;
            model.Shown = age < Life;
            // The larger, the faster.
            model.Position += new Vector3(MathF.Sin((age * 5) + i) * 14, 30 + (size * 4), 0) * time;
            model.Scale = new(size * MathF.Min(1, 0.3f + (age * 2)));
            model.Tint = Color.White.Fade((Life - age) * 2);
        }
    }
}
