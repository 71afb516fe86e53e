using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>The sum that a fish has paid grows where it was caught.</summary>
public sealed class ScoreView(ObjectPool pool, FishGameProfile profile) : Component
{
    private const float Time = 1.4f;
    private const float FadeTime = 0.2f;

    /// <summary>So many sums are read one over the other, in so many columns; more of them may cover each other.</summary>
    private const int MostInColumn = 12;
    private const int Columns = 3;

    /// <summary>So far from the upper and lower edge, guns would cover it.</summary>
    private const float GunHeight = 130;

    private float age;

    /// <summary>Half of what it takes up when it is largest.</summary>
    private Vector2 reach;

    public void Show(long amount)
    {
        age = 0;
        (Node.Scale, Node.Opacity) = (Vector2.Zero, 1);
        var sum = Node.Get<Label>("sum");
        sum.Write(amount);
        reach = sum.WrittenSize * profile.ScoreSize / 2;
        Node.Position = FindPlace();
    }

    protected override void OnFrame()
    {
        var step = (float)Clock.GameDelta.TotalSeconds;
        age += step;
        Node.Scale = new(float.Lerp(0.3f, profile.ScoreSize, MathF.Min(age / Time, 1)));
        Node.Position += new Vector2(0, profile.ScoreRise * step);
        Node.Opacity = Math.Clamp((Time - age) / FadeTime, 0, 1);
        if (age >= Time)
            pool.Recycle(Node);
    }

    /// <summary>The nearest place above or below its fish that is in sight, and where no other sum is; or else beside it.</summary>
    private Vector2 FindPlace()
    {
        var edge = (Stage.CanvasSize / 2) - new Vector2(0, GunHeight) - reach;
        var start = Vector2.Clamp(Node.Position, -edge, edge);
        for (var i = 0; i < Columns * MostInColumn; i++)
        {
            var place = start + (new Vector2(Step(i / MostInColumn), Step(i % MostInColumn)) * reach);
            if (MathF.Abs(place.X) <= edge.X && MathF.Abs(place.Y) <= edge.Y && !IsTaken(place))
                return place;
        }

        return start;

        // To one side and the other, farther each time.
        static int Step(int number) => number % 2 == 0 ? -number : number + 1;
    }

    private bool IsTaken(Vector2 place)
    {
        foreach (var node in Node.Parent!.Children)
        {
            if (node != Node && node.Find<ScoreView>() is { } other && Vector2.Abs(node.Position - place) is var far
                && far.X < reach.X + other.reach.X && far.Y < reach.Y + other.reach.Y - 1)
            {
                return true;
            }
        }

        return false;
    }
}
