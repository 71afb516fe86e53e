using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;

namespace HoaDang.Games.Fish.Room;

/// <summary>Shows a fish: a picture whose columns swing, more and more towards the tail.</summary>
public sealed class FishView(ObjectPool pool) : Drawable
{
    private const int Columns = 12;

    /// <summary>How far the tail swings, as a share of the fish's length.</summary>
    private const float Swing = 0.04f;

    private const float TurnTime = 0.25f;
    private const float HitTime = 0.15f;

    /// <summary>Shadows and fins reach beyond the picture's own area by this share.</summary>
    private const float Margin = 0.5f;

    private FishEntity? fish;
    private Sprite? picture;
    private Sprite? charge;
    private int hits;
    private float phase;
    private float side;
    private float hitAge;
    private float deathAge;

    /// <param name="charge">What flickers over it as it dies; null for most.</param>
    public void Show(FishEntity shown, Sprite sprite, Sprite? charge)
    {
        (fish, picture, this.charge, hits) = (shown, sprite, charge, shown.Hits);
        (phase, hitAge, deathAge) = (shown.Id * 1.7f, HitTime, 0);
        side = IsLeftwards(shown) ? -1 : 1;
        Node.Size = shown.Kind.Size;
        Node.Opacity = 1;
        Place();
    }

    public override void Draw(Canvas canvas)
    {
        if (picture is null)
            return;

        Draw(canvas, picture, Tint.None);
        if (charge is not null && fish is { Status: FishStatus.PLAY_ANIMTION_DIE } && (int)(deathAge * 20) % 2 == 0)
            Draw(canvas, charge, Tint.None);
    }

    protected override void OnFrame()
    {
        if (fish is null)
            return;
        if (fish.IsGone)
        {
            fish = null;
            pool.Recycle(Node);
            return;
        }

        var time = (float)Clock.GameDelta.TotalSeconds;
        if (fish.Hits != hits)
            (hits, hitAge) = (fish.Hits, 0);
        hitAge += time;
        if (fish.Status == FishStatus.PLAY_ANIMTION_DIE)
            deathAge += time;
        Place();
    }

    /// <summary>Swims on with the tail as fast as the fish is.</summary>
    /// <param name="time">In seconds; 0 while ice holds it.</param>
    public void Beat(float time)
    {
        if (fish is null)
            return;

        phase += time * MathF.Tau * (fish.Status == FishStatus.REDUDANCY ? 3 : Math.Clamp(fish.Place.Speed / fish.Kind.Speed, 0.4f, 2.5f));
        // A fish that swims straight up or down keeps its side.
        var wanted = MathF.Abs(MathF.Cos(fish.Direction * MathF.PI / 180)) < 0.12f ? MathF.Sign(side) : IsLeftwards(fish) ? -1 : 1;
        side = Math.Clamp(side + (Math.Sign(wanted - side) * 2 * time / TurnTime), -1, 1);
    }

    private static bool IsLeftwards(FishEntity fish) => MathF.Abs(fish.Direction) > 90;

    private void Place()
    {
        var size = 1 - (0.4f * MathF.Min(deathAge, 1));
        if (hitAge < HitTime)
            size *= 1 - (0.08f * MathF.Sin(hitAge / HitTime * MathF.PI));
        Node.Position = fish!.Position;
        Node.Rotation = fish.Direction;
        // Turning round, it shows its back for a moment; dying, it turns its belly up.
        var belly = deathAge > 0 ? MathF.Cos(MathF.Min(deathAge * 2.5f, 1) * MathF.PI) : 1;
        var height = side * belly;
        Node.Scale = new(size, size * (MathF.Abs(height) < 0.15f ? 0.15f * MathF.Sign(height + 0.0001f) : height));
        Node.Opacity = 1 - Math.Clamp((deathAge - 0.4f) / 0.6f, 0, 1);
    }

    private void Draw(Canvas canvas, Sprite sprite, in Tint tint)
    {
        var area = Rect.Of(Node);
        var place = canvas.Place;
        Span<Vector2> shape = stackalloc Vector2[4];
        var (from, low) = (-Margin, Bend(-Margin));
        for (var i = 1; i <= Columns; i++)
        {
            var to = i == Columns ? 1 + Margin : (float)i / Columns;
            var high = Bend(to);
            (shape[0], shape[1], shape[2], shape[3]) = (new(from, 1 + Margin), new(to, 1 + Margin), new(to, -Margin), new(from, -Margin));
            // Leans the column so that it meets its neighbours on both sides.
            var lean = (high - low) / ((to - from) * area.Width);
            canvas.Place = new Matrix3x2(1, lean, 0, 1, 0, low - (lean * (area.Left + (from * area.Width)))) * place;
            canvas.DrawPart(sprite, area, shape, tint);
            (from, low) = (to, high);
        }

        canvas.Place = place;
    }

    /// <summary>How far a column is shifted now; 0 is the tail, 1 the nose.</summary>
    private float Bend(float at)
    {
        var share = 1 - Math.Clamp(at, 0, 1);
        return MathF.Sin(phase + (at * 4)) * Swing * Node.Width * share * (0.25f + (0.75f * share));
    }
}
