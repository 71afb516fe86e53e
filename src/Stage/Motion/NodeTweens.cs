using System.Numerics;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Stages.Motion;

/// <summary>The movements of a node. They run on hidden nodes too and end with the node.</summary>
public static class NodeTweens
{
    extension(Node node)
    {
        public Tween TweenPosition(Vector2 to, TimeSpan time)
        {
            var from = node.Position;
            return node.Tween("position", time, part => node.Position = Between(from, to, part));
        }

        /// <summary>Moves by an offset from where the node is now.</summary>
        public Tween TweenPositionBy(Vector2 offset, TimeSpan time) => node.TweenPosition(node.Position + offset, time);

        /// <summary>Moves the pivot to a point of the canvas, whatever the parents do meanwhile.</summary>
        public Tween TweenCanvasPosition(Vector2 to, TimeSpan time)
        {
            var from = node.CanvasPosition;
            return node.Tween("position", time, part => node.CanvasPosition = Between(from, to, part));
        }

        public Tween TweenScale(Vector2 to, TimeSpan time)
        {
            var from = node.Scale;
            return node.Tween("scale", time, part => node.Scale = Between(from, to, part));
        }

        public Tween TweenScale(float to, TimeSpan time) => node.TweenScale(new Vector2(to), time);

        /// <summary>Turns to a direction the shortest way.</summary>
        public Tween TweenRotation(float to, TimeSpan time) =>
            node.TweenTurn(MathF.IEEERemainder(to - node.Rotation, 360), time);

        /// <summary>Turns by an angle, full turns included.</summary>
        public Tween TweenTurn(float by, TimeSpan time)
        {
            var from = node.Rotation;
            return node.Tween("rotation", time, part => node.Rotation = from + (by * part));
        }

        public Tween TweenOpacity(float to, TimeSpan time)
        {
            var from = node.Opacity;
            return node.Tween("opacity", time, part => node.Opacity = from + ((to - from) * part));
        }

        /// <summary>Moves anything else: the action gets the covered share of the way, from 0 to 1.</summary>
        /// <param name="property">Names what is moved, for <see cref="StopTweens"/>.</param>
        public Tween Tween(string property, TimeSpan time, Action<float> apply)
        {
            ObjectDisposedException.ThrowIf(node.Destroyed, node);
            return node.Stage.Tweens.Start(node, property, time, apply);
        }

        /// <summary>Stops the node's tweens, or those of one property, where they are and without their calls.</summary>
        public void StopTweens(string? property = null) => Tweens.Stop(node, property);

        /// <summary>Moves through points, each reached after its own time.</summary>
        public Tween TweenPath(params IReadOnlyList<(Vector2 Point, TimeSpan Time)> points) =>
            node.TweenThrough("position", node.Position, points, value => node.Position = value);

        /// <summary>Grows and shrinks through scales, each reached after its own time.</summary>
        public Tween TweenScalePath(params IReadOnlyList<(Vector2 Scale, TimeSpan Time)> scales) =>
            node.TweenThrough("scale", node.Scale, scales, value => node.Scale = value);

        private Tween TweenThrough(
            string property, Vector2 from, IReadOnlyList<(Vector2 Value, TimeSpan Time)> values, Action<Vector2> apply)
        {
            if (values.Count == 0)
                throw new ArgumentException("A path needs a point.", nameof(values));

            var whole = values.Aggregate(TimeSpan.Zero, static (sum, value) => sum + value.Time);
            return node.Tween(property, whole, part => apply(OnPath(from, values, whole * part))).Ease(Ease.Linear);
        }
    }

    /// <summary>Runs tweens one after the other: each is made when the one before has completed.</summary>
    public static IEnumerable<Wait> Sequence(params IEnumerable<Func<Tween>> tweens)
    {
        foreach (var make in tweens)
            yield return Wait.For(make());
    }

    private static Vector2 Between(Vector2 from, Vector2 to, float part) => from + ((to - from) * part);

    private static Vector2 OnPath(Vector2 from, IReadOnlyList<(Vector2 Point, TimeSpan Time)> points, TimeSpan time)
    {
        foreach (var (point, length) in points)
        {
            if (time < length)
                return Between(from, point, (float)(time / length));

            time -= length;
            from = point;
        }

        return from;
    }
}
