using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Space;

namespace HoaDang.Games.Fish.Room.Solid;

/// <summary>What all fish of a sea feel in a frame.</summary>
/// <param name="Time">In seconds.</param>
/// <param name="Spark">The how manieth picture of a discharge is due, or <see cref="Calm"/>.</param>
internal readonly record struct SeaState(float Time, bool IsFrozen, int Spark)
{
    public const int Calm = -1;
}

/// <summary>A solid fish with its shadow. It is used for one fish after the other.</summary>
internal sealed class SolidFish
{
    /// <summary>How far the body swings, as a share of its length.</summary>
    private const float Sway = 0.09f;

    private const float TurnTime = 0.4f;
    private const float DeathTime = 1;

    /// <summary>Fish look a little away from the viewer: so their flank and their back are seen.</summary>
    private const float Lean = 0.24f;

    /// <summary>Seen from the front, a fish looks odd.</summary>
    private const float LeastLean = -0.2f;

    private const float MostLean = 0.7f;

    private static readonly Vector2 ShadowShift = new(7, -15);
    private static readonly Vector2 SmallestIce = new(76, 54);

    private readonly SolidKinds kinds;
    private readonly Model shadow;
    private readonly Model body;
    private readonly Model cover;
    private FishEntity? fish;
    private SolidKind? kind;
    private int hits;
    private float hitAge;
    private float deathAge;
    private float iceAge;
    private float phase;

    /// <summary>0 with the head to the right, 1 with the head to the left.</summary>
    private float side;

    public SolidFish(List<Model> models, SolidKinds kinds)
    {
        this.kinds = kinds;
        (shadow, body, cover) = (new(kinds.Plate), new(kinds.Plate), new(kinds.Plate));
        models.AddRange([shadow, body, cover]);
    }

    public void Show(FishEntity shown)
    {
        (fish, kind, hits) = (shown, null, shown.Hits);
        (hitAge, deathAge, iceAge, phase) = (1, 0, 0, shown.Id * 0.37f % 1);
        side = shown.Place.Heading.X < 0 ? 1 : 0;
    }

    /// <summary>Moves on; false when the fish is gone.</summary>
    public bool Move(in SeaState sea)
    {
        if (fish is not { IsGone: false })
        {
            fish = null;
            shadow.Shown = body.Shown = cover.Shown = false;
            return false;
        }

        if (kind is null && kinds.Find(fish.Look) is { } found)
            Take(found);
        if (kind is null)
            return true;

        if (fish.Hits != hits)
            (hits, hitAge) = (fish.Hits, 0);
        hitAge += sea.Time;
        iceAge = sea.IsFrozen ? iceAge + sea.Time : 0;
        if (fish.Status == FishStatus.PLAY_ANIMTION_DIE)
            deathAge = MathF.Min(deathAge + sea.Time, DeathTime);
        if (!sea.IsFrozen)
            Swim(fish, sea.Time);
        Place(fish, kind);
        Paint(fish, kind, sea);
        return true;
    }

    private void Take(SolidKind found)
    {
        kind = found;
        foreach (var model in (ReadOnlySpan<Model>)[shadow, body])
        {
            (model.Shown, model.SwayLength, model.Sway) = (true, found.Length * 1.2f, found.Length * Sway);
            (model.Flex, model.Pulse) = (0.35f, fish!.Look is 7 or 11 ? 0.07f : 0);
        }

        (shadow.Mesh, shadow.Material) = (found.Shadow, found.ShadowInk);
    }

    private void Swim(FishEntity shown, float time)
    {
        phase = (phase + (time * (shown.Status == FishStatus.REDUDANCY ? 3 : Math.Clamp(shown.Place.Speed / shown.Kind.Speed, 0.4f, 2.5f)))) % 1;
        // One that swims nearly straight up or down keeps its side.
        var way = Vector2.Normalize(new(shown.Place.Heading.X, shown.Place.Heading.Y)).X;
        var wanted = MathF.Abs(way) < 0.15f ? MathF.Round(side) : way < 0 ? 1 : 0;
        side = wanted > side ? MathF.Min(wanted, side + (time / TurnTime)) : MathF.Max(wanted, side - (time / TurnTime));
    }

    private void Place(FishEntity shown, SolidKind like)
    {
        // The body lies along the road, from where the tail is to where the head is.
        var half = like.Length / 2 / MathF.Max(shown.Place.Speed, 10);
        var (head, tail) = (shown.PlaceAfter(half), shown.PlaceAfter(-half));
        var way = head.Position - tail.Position;
        var flat = new Vector2(way.X, way.Y);
        var lean = Math.Clamp(MathF.Atan2(way.Z, flat.Length()) + Lean, LeastLean, MostLean);
        var turned = side * side * (3 - (2 * side));
        var yaw = float.Lerp(lean, MathF.PI - lean, turned);
        var pitch = MathF.Atan2(way.Y, MathF.Abs(way.X));
        var roll = MathF.PI * MathF.Min(deathAge * 2.5f, 1);
        var rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -yaw) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, pitch)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitX, roll);

        var curve = new Vector2(Turn(tail.Heading, head.Heading) * MathF.Cos(yaw), 1.6f * MathF.Sin(MathF.PI * side)) / like.Length;
        var depth = shown.Place.Position.Z;
        var position = shown.Position / shown.Place.Scale;
        body.Position = new(position, depth);
        shadow.Position = new(position + ShadowShift, depth);
        shadow.Rotation = body.Rotation = rotation;
        shadow.Bend = body.Bend = curve;
        shadow.SwayPhase = body.SwayPhase = phase;
        shadow.Scale = body.Scale = new(1 - (0.4f * deathAge));
        body.Mesh = Vector3.Transform(Vector3.UnitZ, rotation).Z < 0 ? like.Left : like.Right;
    }

    private void Paint(FishEntity shown, SolidKind like, in SeaState sea)
    {
        body.Material = sea.Spark == SeaState.Calm ? like.Skin : like.Shocked[sea.Spark % like.Shocked.Count];
        var rest = 1 - Math.Clamp((deathAge - 0.4f) / 0.6f, 0, 1);
        // It turns red at once, and back after a moment.
        var pale = (byte)(255 * Math.Clamp(MathF.Abs((hitAge * 8) - 2) - 1, 0, 1));
        body.Tint = new Color(255, pale, pale).Fade(rest);
        shadow.Tint = Color.White.Fade(rest);

        var discharges = deathAge > 0 && shown.Type == FishKind.Electric && sea.Spark != SeaState.Calm;
        cover.Shown = sea.IsFrozen || discharges;
        if (!cover.Shown)
            return;
        cover.Position = body.Position;
        cover.Material = discharges ? kinds.Ring : kinds.Ice;
        var size = discharges ? new Vector2(260) : Vector2.Max(shown.Kind.Size * 1.35f, SmallestIce);
        cover.Scale = new(size * (discharges ? 0.9f + (0.1f * (sea.Spark % 2)) : MathF.Min(1, 0.7f + (2 * iceAge))), 1);
        cover.Rotation = discharges ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 0);
    }

    /// <summary>The angle between two headings as they are seen, in radians against the clock.</summary>
    private static float Turn(Vector3 from, Vector3 to) =>
        Math.Clamp(MathF.Atan2((from.X * to.Y) - (from.Y * to.X), (from.X * to.X) + (from.Y * to.Y)), -1.5f, 1.5f);
}
