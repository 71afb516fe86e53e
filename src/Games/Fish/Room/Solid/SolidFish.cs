using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Space;

namespace HoaDang.Games.Fish.Room.Solid;

/// <summary>What all fish of a sea feel in a frame.</summary>
/// <param name="Time">In seconds.</param>
/// <param name="Spark">Which picture of a discharge is due, counted from 0, or <see cref="Calm"/>.</param>
internal readonly record struct SeaState(float Time, bool IsFrozen, int Spark)
{
    public const int Calm = -1;
}

/// <summary>A solid fish with its shadow. It is used for one fish after the other.</summary>
internal sealed class SolidFish
{
    /// <summary>How long it takes to turn round; large ones need longer.</summary>
    private const float TurnTime = 0.4f;

    private const float SlowestTurn = 500;

    /// <summary>The higher, the sooner it takes a new direction.</summary>
    private const float Agility = 8;

    private const float DeathTime = 1;

    /// <summary>So long after its death it begins to fade.</summary>
    private const float FadeTime = 0.4f;

    /// <summary>How far a dead fish floats up until it is gone.</summary>
    private const float Buoyancy = 30;

    /// <summary>One that is there when a room opens doesn't spring into sight.</summary>
    private const float ArrivalTime = 0.3f;

    private const float IceTime = 0.2f;
    private const float LongestBreath = 7;

    /// <summary>Shorter ones have too little air to be seen.</summary>
    private const float LeastWithBubbles = 80;

    /// <summary>Fish look a little away from the viewer: so their flank and their back are seen.</summary>
    private const float Lean = 0.24f;

    /// <summary>Seen from the front, a fish looks odd.</summary>
    private const float LeastLean = -0.2f;

    private const float MostLean = 0.7f;

    private static readonly Color Hurt = Color.Parse("#F06464");
    private static readonly Color Blood = Color.Parse("#280000");
    private static readonly Color Numb = Color.Parse("#3A4A80");
    private static readonly Color[] Sparks = [Color.Parse("#1638B2"), Color.Parse("#3781D2"), Color.Parse("#7FA8D0")];

    private static readonly Vector2 ShadowShift = new(7, -15);
    private static readonly Vector2 IceShare = new(1.35f, 1.5f);
    private static readonly Vector2 SmallestIce = new(76, 54);

    private readonly SolidKinds kinds;
    private readonly Bubbles bubbles;
    private readonly Model shadow;
    private readonly Model body;
    private readonly Model cover;
    private FishEntity? fish;
    private SolidKind? kind;
    private int hits;
    private float hitAge;
    private float deathAge;

    /// <summary>Its way on in a second when it died.</summary>
    private Vector3 lastWay;

    /// <summary>From 0 to 1 while it comes into sight.</summary>
    private float presence;

    /// <summary>How far ice has closed around it, from 0 to 1.</summary>
    private float ice;

    private float phase;

    /// <summary>Seconds in which it has swum; no two fish do so in quite the same way.</summary>
    private float mood;

    /// <summary>Seconds until it breathes out again.</summary>
    private float breath;

    /// <summary>From 1 to 0 after a hit.</summary>
    private float fright;

    /// <summary>From the tail to the head, as a share of the way between them: less than one where the road is bent.</summary>
    private Vector3 way;

    /// <summary>How far the head is lifted, in radians.</summary>
    private float pitch;

    /// <summary>How far the road turns between them, in radians against the clock.</summary>
    private float turn;

    /// <summary>0 with the head to the right, 1 with the head to the left.</summary>
    private float side;

    public SolidFish(List<Model> models, SolidKinds kinds, Bubbles bubbles)
    {
        (this.kinds, this.bubbles) = (kinds, bubbles);
        (shadow, body, cover) = (Hidden(), Hidden(), Hidden());
        models.AddRange([shadow, body, cover]);

        Model Hidden() => new(kinds.Plate) { Shown = false };
    }

    /// <summary>How much of it is to be seen, from 0 to 1.</summary>
    private float Clarity => presence * (1 - Math.Clamp((deathAge - FadeTime) / (DeathTime - FadeTime), 0, 1));

    public void Show(FishEntity shown)
    {
        (fish, kind, hits) = (shown, null, shown.Hits);
        (hitAge, deathAge, ice, fright, phase, mood) = (1, 0, 0, 0, shown.Id * 0.37f % 1, shown.Id * 2.3f % 20);
        (side, way, turn, breath) = (shown.Place.Heading.X < 0 ? 1 : 0, default, 0, mood % LongestBreath);
        (presence, lastWay) = (0, default);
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
            (hits, hitAge, fright) = (fish.Hits, 0, 1);
        hitAge += sea.Time;
        presence = MathF.Min(presence + (sea.Time / ArrivalTime), 1);
        ice = Math.Clamp(ice + ((sea.IsFrozen ? 1 : -1) * sea.Time / IceTime), 0, 1);
        if (fish.Status == FishStatus.PLAY_ANIMTION_DIE)
        {
            if (deathAge == 0 && sea.Time > 0)
            {
                bubbles.Rise(body.Position, 6, kind.Length / 2);
                lastWay = sea.IsFrozen ? default : Vector3.Normalize(fish.Place.Heading) * fish.Place.Speed;
            }

            deathAge = MathF.Min(deathAge + sea.Time, DeathTime);
        }

        if (fish.Swims && (!sea.IsFrozen || way == default))
        {
            Follow(fish, kind, sea.Time);
            Swim(fish, kind, sea.Time);
        }

        Place(fish, kind);
        Paint(sea);
        Cover(fish, sea);
        return true;
    }

    private void Take(SolidKind found)
    {
        kind = found;
        if (found.Style.Sidles)
            side = 0;
        foreach (var model in (ReadOnlySpan<Model>)[shadow, body])
        {
            (model.Shown, model.SwayLength) = (true, found.Length * 1.2f);
            (model.SwayTilt, model.Stroke) = (found.Style.Tilt, found.Style.Stroke);
            (model.Flex, model.Pulse) = (found.Style.Flex, found.Style.Pulse);
        }

        (shadow.Mesh, shadow.Material, body.Material) = (found.Shadow, found.ShadowInk, found.Skin);
    }

    /// <summary>Lays the body along the road, from where the tail is to where the head is.</summary>
    private void Follow(FishEntity shown, SolidKind like, float time)
    {
        var half = like.Length / 2 / MathF.Max(shown.Place.Speed, 10);
        var (head, tail) = (shown.PlaceAfter(half), shown.PlaceAfter(-half));
        var (front, rear) = (head.Position - shown.Place.Position, shown.Place.Position - tail.Position);

        // Where the stretches of a road meet, its direction may leap. A body turns bit by bit.
        var share = way == default ? 1 : 1 - MathF.Exp(-Agility * time);
        way = Vector3.Clamp(Vector3.Lerp(way, (front + rear) / (front.Length() + rear.Length()), share), -Vector3.One, Vector3.One);

        // In two parts: a long body may turn by more than half a circle.
        var bend = Turn(tail.Heading, shown.Place.Heading) + Turn(shown.Place.Heading, head.Heading);
        turn = float.Lerp(turn, Math.Clamp(bend, -1.5f, 1.5f), share);
    }

    private void Swim(FishEntity shown, SolidKind like, float time)
    {
        mood += time;
        fright = MathF.Max(0, fright - (1.5f * time));
        var pace = shown.Status == FishStatus.REDUDANCY ? 3 : Math.Clamp(shown.Place.Speed / shown.Kind.Speed, 0.4f, 2.5f);
        phase = (phase + (time * (pace + (1.5f * fright)))) % 1;
        shadow.Sway = body.Sway = like.Length * like.Style.Sway * (1 + (0.2f * MathF.Sin(mood)) + (0.4f * fright));

        breath -= time;
        if (breath < 0)
        {
            breath = LongestBreath * (0.6f + (0.4f * MathF.Sin(mood)));
            if (like.Length > LeastWithBubbles)
                bubbles.Rise(body.Position + Vector3.Transform(new(like.Length * 0.45f, 0, 0), body.Rotation), 3, 16);
        }

        // One that swims nearly straight up or down keeps its side.
        var wanted = like.Style.Sidles ? 0 : MathF.Abs(way.X) < 0.15f ? MathF.Round(side) : way.X < 0 ? 1 : 0;
        var step = time / MathF.Max(TurnTime, like.Length / SlowestTurn);
        side = wanted > side ? MathF.Min(wanted, side + step) : MathF.Max(wanted, side - step);
    }

    private void Place(FishEntity shown, SolidKind like)
    {
        var turned = side * side * (3 - (2 * side));
        var lean = Math.Clamp((like.Style.Steepness * MathF.Asin(way.Z)) + Lean, LeastLean, MostLean);
        var yaw = float.Lerp(lean, MathF.PI - lean, turned);
        pitch = like.Style.Steepness * MathF.Asin(way.Y);
        var roll = (0.08f * MathF.Sin(mood * 0.7f)) + (MathF.PI * MathF.Min(deathAge * 2.5f, 1));
        var rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -yaw) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, pitch)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitX, roll);

        var curve = new Vector2(turn * like.Style.Supple * MathF.Cos(yaw), 1.6f * MathF.Sin(MathF.PI * side)) / like.Length;
        var depth = shown.Place.Position.Z;
        var left = 1 - deathAge;
        var drift = new Vector2(lastWay.X, lastWay.Y) * (1 - (left * left * left)) / 3;
        var position = (shown.Position / shown.Place.Scale) + drift + new Vector2(0, Buoyancy * deathAge * deathAge);
        body.Position = new(position, depth);
        shadow.Position = new(position + ShadowShift, depth);
        shadow.Rotation = body.Rotation = rotation;
        shadow.Bend = body.Bend = curve;
        shadow.SwayPhase = body.SwayPhase = phase;
        shadow.Scale = body.Scale = new((0.96f + (shown.Id % 5 * 0.02f)) * (1 - (0.4f * deathAge)));

        // While it fades, it is drawn from front to back: so its far side doesn't shine through.
        body.Mesh = Vector3.Transform(Vector3.UnitZ, rotation).Z < 0 == Clarity >= 1 ? like.Left : like.Right;
    }

    private void Paint(in SeaState sea)
    {
        // Where a bullet has hit it, it turns red at once, and back after a moment.
        var hurt = 1 - Math.Clamp(MathF.Abs((hitAge * 8) - 2) - 1, 0, 1);
        var isShocked = sea.Spark != SeaState.Calm;
        body.Tint = (isShocked ? Numb : Color.White.Towards(Hurt, hurt)).Fade(Clarity);
        body.Glow = isShocked ? Sparks[sea.Spark % Sparks.Length] : Color.Black.Towards(Blood, hurt);
        shadow.Tint = Color.White.Fade(Clarity);
    }

    /// <summary>Lays ice around it, or lightning behind it.</summary>
    private void Cover(FishEntity shown, in SeaState sea)
    {
        var discharges = deathAge > 0 && shown.Type == FishKind.Electric && sea.Spark != SeaState.Calm;
        cover.Shown = ice > 0 || discharges;
        if (discharges)
        {
            cover.Material = kinds.Ring;
            cover.Position = body.Position + Vector3.UnitZ;
            cover.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, sea.Spark * 2.4f);
            cover.Scale = new(260 * (1 + (0.12f * (sea.Spark % 2))));
            cover.Tint = body.Tint with { R = 255, G = 255, B = 255 };
        }
        else if (ice > 0)
        {
            cover.Material = kinds.Ice;
            cover.Position = body.Position;
            cover.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, pitch * MathF.CopySign(1, 0.5f - side));
            cover.Scale = new(Vector2.Max(shown.Kind.Size * IceShare, SmallestIce) * (sea.IsFrozen ? 0.7f + (0.3f * ice) : 1.25f - (0.25f * ice)), 1);
            cover.Tint = Color.White.Fade(ice * Clarity);
        }
    }

    /// <summary>The angle between two headings as they are seen, in radians against the clock.</summary>
    private static float Turn(Vector3 from, Vector3 to) =>
        MathF.Atan2((from.X * to.Y) - (from.Y * to.X), (from.X * to.X) + (from.Y * to.Y));
}
