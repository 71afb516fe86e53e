/*
 * Turns a share of elapsed time into a share of distance covered, for the tweens and clip tracks
 * that blend between two values. At picks one base curve, written as a start from rest, and passes
 * it to In, Out or InOut, which play it forwards, mirrored or as two halves. The mirroring relies
 * on each curve running from 0 at time 0 to 1 at time 1. Time isn't clamped here, so callers pass
 * 0 to 1, while results of the Back and Elastic kinds leave that range on the way.
 */
namespace HoaDang.Stages.Motion;

/// <summary>The course of a movement between its ends.</summary>
public enum Ease
{
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
}

/// <summary>Computes the easings.</summary>
public static class Easing
{
    private const float Overshoot = 1.70158f;

    /// <summary>The share of the way covered after the given share of the time.</summary>
    public static float At(this Ease ease, float time) => ease switch
    {
        Ease.Linear => time,
        Ease.InSine => In(Sine, time),
        Ease.OutSine => Out(Sine, time),
        Ease.InOutSine => InOut(Sine, time),
        Ease.InQuad => In(Quad, time),
        Ease.OutQuad => Out(Quad, time),
        Ease.InOutQuad => InOut(Quad, time),
        Ease.InCubic => In(Cubic, time),
        Ease.OutCubic => Out(Cubic, time),
        Ease.InOutCubic => InOut(Cubic, time),
        Ease.InQuart => In(Quart, time),
        Ease.OutQuart => Out(Quart, time),
        Ease.InOutQuart => InOut(Quart, time),
        Ease.InQuint => In(Quint, time),
        Ease.OutQuint => Out(Quint, time),
        Ease.InOutQuint => InOut(Quint, time),
        Ease.InExpo => In(Expo, time),
        Ease.OutExpo => Out(Expo, time),
        Ease.InOutExpo => InOut(Expo, time),
        Ease.InCirc => In(Circ, time),
        Ease.OutCirc => Out(Circ, time),
        Ease.InOutCirc => InOut(Circ, time),
        Ease.InBack => In(Back, time),
        Ease.OutBack => Out(Back, time),
        Ease.InOutBack => InOut(Back, time),
        Ease.InElastic => In(Elastic, time),
        Ease.OutElastic => Out(Elastic, time),
        Ease.InOutElastic => InOut(Elastic, time),
        Ease.InBounce => In(Bounce, time),
        Ease.OutBounce => Out(Bounce, time),
        Ease.InOutBounce => InOut(Bounce, time),
        _ => throw new ArgumentOutOfRangeException(nameof(ease), ease, "There is no such easing."),
    };

    private static float In(Func<float, float> curve, float time) => curve(time);

    /// <summary>
    /// Turns the curve round in time and value, so the start becomes the end: Quad at 0.25 gives 1
    /// - 0.75² = 0.4375.
    /// </summary>
    private static float Out(Func<float, float> curve, float time) => 1 - curve(1 - time);

    /// <summary>
    /// Each half runs the curve at double speed and half height: Quad gives 0.125 at 0.25 and 0.875
    /// at 0.75. Both halves meet at 0.5 because the curve ends at 1.
    /// </summary>
    private static float InOut(Func<float, float> curve, float time) =>
        time < 0.5f ? curve(time * 2) / 2 : 1 - (curve(2 - (time * 2)) / 2);

    private static float Sine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);

    private static float Quad(float t) => t * t;

    private static float Cubic(float t) => t * t * t;

    private static float Quart(float t) => t * t * t * t;

    private static float Quint(float t) => t * t * t * t * t;

    /// <summary>
    /// The power is still about 0.001 at 0, so the start is pinned to 0 to begin without a jump.
    /// </summary>
    private static float Expo(float t) => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));

    /// <summary>
    /// Max keeps the root from giving NaN when t goes past 1.
    /// </summary>
    private static float Circ(float t) => 1 - MathF.Sqrt(MathF.Max(0, 1 - (t * t)));

    /// <summary>
    /// Negative until t is about 0.63, so the movement first backs away: at 0.5 it is about -0.088.
    /// </summary>
    private static float Back(float t) => t * t * (((Overshoot + 1) * t) - Overshoot);

    /// <summary>
    /// The shift of 1.075 puts the sine at -1 when t is 1, so the swing, growing with the power,
    /// arrives at 1.
    /// </summary>
    private static float Elastic(float t) => t is <= 0 or >= 1
        ? t
        : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * 2 * MathF.PI / 0.3f);

    private static float Bounce(float t)
    {
        const float Steep = 7.5625f;
        // Counted from the end, since the arms describe the landing. Each later arm shifts left to
        // the middle of its own parabola before squaring it, so the order within the product
        // matters. At t = 0.5 the second arm gives 0.765625, and the result is 0.234375.
        var left = 1 - t;
        return 1 - left switch
        {
            < 1 / 2.75f => Steep * left * left,
            < 2 / 2.75f => (Steep * (left -= 1.5f / 2.75f) * left) + 0.75f,
            < 2.5f / 2.75f => (Steep * (left -= 2.25f / 2.75f) * left) + 0.9375f,
            _ => (Steep * (left -= 2.625f / 2.75f) * left) + 0.984375f,
        };
    }
}
