using System.Numerics;
using System.Runtime.Intrinsics;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Space;
using HoaDang.Stages.Text;
using Raylib_cs;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>Draws into the window, with the graphics card.</summary>
internal sealed class WindowCanvas : Canvas
{
    /// <summary>Half the width of the soft edge of lines and shapes, in pixels.</summary>
    private const float Soft = 0.5f;

    private const int MostPoints = 256;

    /// <summary>The squared length of two added directions where a line nearly turns back.</summary>
    private const float SharpCorner = 0.4f;

    /// <summary>That many letters of a text are handed over at once.</summary>
    private const int MostLetters = 1024;

    private readonly QuadBuffer quads = new();
    private readonly GlyphSheet letters = new();
    private readonly List<Clip> clips = [];
    private readonly PassTextures passes = new();
    private readonly SmoothPicture smooth = new();
    private readonly Queue<SpriteSheet> coming = new();
    private SpacePainter? solids;
    private CanvasFit fit;
    private Matrix3x2 toPixels;
    private Clip clip;
    private float pixelsPerUnit;
    private bool passesWanted;
    private bool shown;
    private bool isTrial;

    public WindowCanvas()
    {
        SheetTexture.BeginWindow();
        // A new window begins with this mode, while the library believes that the one of the last window still holds.
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    public override int Clips => clips.Count;

    private Matrix3x2 ToPixels => Place * toPixels;

    /// <summary>Whether every sprite that was drawn had its pixels already.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Whether something on the picture lacks a sprite.</summary>
    public bool HasGap { get; private set; }

    /// <summary>How long the frame has done what is the graphics card's part where there is one.</summary>
    public static TimeSpan CardTime => Gl.IsSoftware ? SheetTexture.Busy : TimeSpan.Zero;

    /// <summary>Brings a sheet to the graphics card little by little, before it is drawn.</summary>
    public void Bring(SpriteSheet sheet) => coming.Enqueue(sheet);

    /// <summary>Goes on with the sheets that are to be brought, in what is left of the frame's time for them.</summary>
    /// <param name="hurry">Whether they may take as long as they need, because nothing moves.</param>
    public void BringSheets(bool hurry)
    {
        SheetTexture.Hurry = hurry;
        while (coming.TryPeek(out var sheet) && (SheetTexture.Of(sheet) != 0 || SheetTexture.IsDone(sheet)))
            coming.Dequeue();
        SheetTexture.Hurry = false;
    }

    /// <summary>Begins a picture of the window.</summary>
    /// <param name="busy">Whether the frame has taken long already.</param>
    public void Begin(CanvasFit fit, bool busy = false)
    {
        SheetTexture.BeginFrame(busy);
        SheetTexture.Hurry = !shown; // Nothing moves before the first picture.
        letters.Tidy();
        if (fit.Scale != pixelsPerUnit)
            letters.Clear();
        pixelsPerUnit = fit.Scale;
        this.fit = fit;
        clips.Clear();
        (IsComplete, HasGap) = (true, false);
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);

        // Passes need a picture that they can read. It is made from the frame on in which the first one shows up.
        passes.Begin(passesWanted, fit.Size);
        passesWanted = false;
        var origin = passes.Active ? Vector2.Zero : fit.Origin;
        Aim(passes.Active ? fit.Size : fit.Window, origin);
        Clear();
    }

    public void End()
    {
        if (clips.Count > 0)
            throw new InvalidOperationException($"{clips.Count} clip areas weren't ended; call EndClip in DrawAfterChildren.");

        quads.Flush();
        shown |= IsComplete;
        if (!passes.Active)
            return;

        var picture = passes.End();
        Aim(fit.Window, fit.Origin);
        Clear();
        AddPicture(picture, fit.Origin, Inks.White);
        quads.Flush();
    }

    /// <summary>Forgets what was collected instead of drawing it.</summary>
    public void Drop() => quads.Drop();

    /// <summary>What was drawn since the picture began, as long as it is within one buffer.</summary>
    public DrawnQuad[] CopyQuads() => [.. quads.Copy()];

    public override bool IsReadyFor(Action draw)
    {
        var (area, others, within) = (clip, IsComplete, isTrial);
        (clip, IsComplete, isTrial) = (clip with { Right = clip.Left, Bottom = clip.Top }, true, true);
        draw();
        var isReady = IsComplete;
        (clip, IsComplete, isTrial) = (area, isReady && others, within);
        return isReady;
    }

    public override void Apply(ScreenPass pass)
    {
        passesWanted = true;
        if (!passes.Active || isTrial)
            return;

        quads.Flush();
        var (picture, program) = passes.Next(pass);
        var before = clip;
        Aim(fit.Size, Vector2.Zero);
        AddPicture(picture, Vector2.Zero, Inks.White);
        quads.Flush(program);
        clip = before;
    }

    public override void DrawSpace(SpaceView space)
    {
        if (isTrial)
            return;
        quads.Flush();
        solids ??= new(() => letters.White, TextureOf);
        var origin = passes.Active ? Vector2.Zero : fit.Origin;
        if (space.Smooth ?? !Gl.IsSoftware)
        {
            smooth.Begin(fit.Size);
            Rlgl.Viewport(0, 0, (int)fit.Size.X, (int)fit.Size.Y);
            solids.Draw(space, 1);
            AddPicture(smooth.End(), origin, Inks.Of(Color.White, Opacity, Blend.Over));
        }
        else
        {
            Rlgl.Viewport((int)origin.X, (int)(quads.Target.Y - origin.Y - fit.Size.Y), (int)fit.Size.X, (int)fit.Size.Y);
            solids.Draw(space, Opacity);
        }

        Rlgl.Viewport(0, 0, (int)quads.Target.X, (int)quads.Target.Y);
    }

    public override void DrawSprite(Sprite sprite, Rect area, in Tint tint)
    {
        if (TextureOf(sprite) is not (var texture and not 0) || area.Width <= 0 || area.Height <= 0)
            return;

        Span<SpriteCell> cells = stackalloc SpriteCell[SpriteCells.Most];
        var place = ToPixels;
        foreach (ref readonly var cell in cells[..SpriteCells.Cut(sprite, area, cells)])
            AddCell(texture, cell, place, area, tint);
    }

    public override void DrawTiled(Sprite sprite, Rect area, in Tint tint)
    {
        if (TextureOf(sprite) is not (var texture and not 0) || sprite.Size.X < 1 || sprite.Size.Y < 1)
            return;

        var place = ToPixels;
        Span<SpriteCell> cells = stackalloc SpriteCell[SpriteCells.Most];
        var (width, height) = (sprite.Size.X, sprite.Size.Y);
        for (var y = area.Bottom; y < area.Top; y += height)
        {
            for (var x = area.Left; x < area.Right; x += width)
            {
                foreach (ref readonly var cell in cells[..SpriteCells.Cut(sprite, new(x, y, width, height), cells)])
                {
                    var (lowerLeft, upperRight) = (
                        Vector2.Max(cell.Area.LowerLeft, area.LowerLeft), Vector2.Min(cell.Area.At(1, 1), area.At(1, 1)));
                    if (upperRight.X <= lowerLeft.X || upperRight.Y <= lowerLeft.Y)
                        continue;

                    var part = new SpriteCell(
                        new(lowerLeft, upperRight - lowerLeft),
                        cell.OnSheet(lowerLeft.X, lowerLeft.Y),
                        cell.OnSheet(upperRight.X, upperRight.Y));
                    AddCell(texture, part, place, area, tint);
                }
            }
        }
    }

    public override void DrawPart(Sprite sprite, Rect area, ReadOnlySpan<Vector2> shape, in Tint tint)
    {
        if (TextureOf(sprite) is not (var texture and not 0) || shape.Length < 3)
            return;

        var place = ToPixels;
        Span<SpriteCell> cells = stackalloc SpriteCell[SpriteCells.Most];
        Span<Vector2> points = stackalloc Vector2[shape.Length + 4];
        Span<Vertex> corners = stackalloc Vertex[points.Length];
        foreach (ref readonly var cell in cells[..SpriteCells.Cut(sprite, area, cells)])
        {
            for (var i = 0; i < shape.Length; i++)
                points[i] = area.At(shape[i]);
            var count = Shapes.Within(cell.Area, points, shape.Length);
            for (var i = 0; i < count; i++)
            {
                var onSheet = cell.OnSheet(points[i].X, points[i].Y);
                corners[i] = At(points[i], place, onSheet, InkAt(points[i], area, tint));
            }

            AddFan(texture, corners[..count]);
        }
    }

    public override void DrawText(TextLayout text, Vector2 lowerLeft, Color tint)
    {
        var place = ToPixels;
        place.Translation = Vector2.Transform(lowerLeft, place);
        var scale = MathF.Sqrt(MathF.Abs(place.GetDeterminant()));
        if (scale <= 0)
            return;

        scale = Math.Min(scale, GlyphSheet.LargestLetter / text.Style.Size);
        var prepared = text.Prepared as PreparedText;
        var still = prepared is null || prepared.LastPlace == place;
        if (prepared is null)
        {
            text.Prepared = prepared = new(text, letters, scale);
        }
        else if (!prepared.IsCurrent || (prepared.Scale != scale && (still || scale > prepared.Scale * 1.5f)))
        {
            prepared.Prepare(scale);
        }

        prepared.LastPlace = place;
        var ink = Inks.Of(tint, Opacity, Blend);
        var start = Vector2.Transform(prepared.Start, place);
        if (place is { M12: 0, M21: 0, M11: > 0, M22: < 0 })
        {
            // Between two pixels a text goes to the upper one: few letters hang below the baseline, so it looks more in the middle.
            if (still)
                start = new(MathF.Round(start.X), MathF.Round(start.Y - 0.2f));
            var (stretch, move) = (new Vector4(place.M11, -place.M22, 1, 1), new Vector4(start, 0, 0));
            (stretch.X, stretch.Y) = (stretch.X / prepared.Scale, stretch.Y / prepared.Scale);
            var across = Vector128.Create(-1, 0, -1, 0).AsSingle().AsVector4();
            for (var rest = prepared.Quads; rest.Length > 0;)
            {
                // Most texts have all their letters on one sheet.
                var count = 1;
                while (count < Math.Min(rest.Length, MostLetters) && rest[count].Texture == rest[0].Texture)
                    count++;
                var corners = quads.Add(rest[0].Texture, clip, count);
                foreach (ref readonly var quad in rest[..count])
                {
                    var (from, to) = ((quad.UpperLeft * stretch) + move, (quad.LowerRight * stretch) + move);
                    var (upper, lower) = (Inks.Times(quad.Upper, ink), Inks.Times(quad.Lower, ink));
                    corners[3] = new(Vector4.ConditionalSelect(across, from, to), lower);
                    corners[2] = new(to, lower);
                    corners[1] = new(Vector4.ConditionalSelect(across, to, from), upper);
                    corners[0] = new(from, upper);
                    corners = corners[4..];
                }

                rest = rest[count..];
            }

            return;
        }

        // Turned or mirrored: from the text's own pixels, y down, to those of the window.
        var turned = new Matrix3x2(place.M11, place.M12, -place.M21, -place.M22, 0, 0) * Matrix3x2.CreateScale(1 / prepared.Scale);
        turned.Translation = start;
        foreach (ref readonly var quad in prepared.Quads)
        {
            var corners = quads.Add(quad.Texture, clip);
            var (upper, lower) = (Inks.Times(quad.Upper, ink), Inks.Times(quad.Lower, ink));
            var (from, to) = (quad.UpperLeft, quad.LowerRight);
            corners[0] = At(new(from.X, from.Y), turned, new(from.Z, from.W), upper);
            corners[1] = At(new(to.X, from.Y), turned, new(to.Z, from.W), upper);
            corners[2] = At(new(to.X, to.Y), turned, new(to.Z, to.W), lower);
            corners[3] = At(new(from.X, to.Y), turned, new(from.Z, to.W), lower);
        }
    }

    public override void DrawRectangle(Rect area, in Tint tint, float radius = 0)
    {
        if (area.Width <= 0 || area.Height <= 0)
            return;

        var place = ToPixels;
        if (radius <= 0 && place is { M12: 0, M21: 0 })
        {
            var white = new Vector2(GlyphSheet.WhitePlace);
            AddCell(letters.White, new(area, white, white), place, area, tint);
            return;
        }

        Span<Vector2> points = stackalloc Vector2[Shapes.MostRoundedPoints];
        points = points[..Shapes.Rounded(area, Math.Max(radius, 0), pixelsPerUnit, points)];
        Span<uint> inks = stackalloc uint[points.Length];
        for (var i = 0; i < points.Length; i++)
            inks[i] = InkAt(points[i], area, tint);
        AddSoftShape(points, inks, place);
    }

    public override void DrawPolygon(ReadOnlySpan<Vector2> points, Color color)
    {
        if (points.Length is < 3 or > MostPoints)
            throw new ArgumentException($"A polygon has 3 to {MostPoints} points, not {points.Length}.", nameof(points));

        Span<uint> inks = stackalloc uint[points.Length];
        inks.Fill(Inks.Of(color, Opacity, Blend));
        AddSoftShape(points, inks, ToPixels);
    }

    public override void DrawLine(ReadOnlySpan<Vector2> points, float thickness, Color color, bool closed = false)
    {
        if (points.Length > MostPoints)
            throw new ArgumentException($"A line has at most {MostPoints} points, not {points.Length}.", nameof(points));

        var place = ToPixels;
        Span<Vector2> path = stackalloc Vector2[points.Length];
        var count = 0;
        foreach (var point in points)
        {
            var next = Vector2.Transform(point, place);
            if (count == 0 || Vector2.DistanceSquared(path[count - 1], next) > 0.01f)
                path[count++] = next;
        }

        if (count < 2)
            return;

        // A line thinner than a pixel is a pale one of a pixel.
        var width = thickness * MathF.Sqrt(MathF.Abs(place.GetDeterminant()));
        var ink = Inks.Of(color, Opacity * Math.Min(1, width), Blend);
        AddLine(path[..count], Math.Max(width, 1) / 2, ink, closed && count > 2);
    }

    public override void BeginClip(Rect area, float radius = 0)
    {
        clips.Add(clip);
        var place = ToPixels;
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(1, 0), new(1, 1), new(0, 1)])
        {
            var point = Vector2.Transform(area.At(corner), place);
            (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
        }

        var (left, top) = (Math.Max(clip.Left, (int)MathF.Round(low.X)), Math.Max(clip.Top, (int)MathF.Round(low.Y)));
        var (right, bottom) = (Math.Min(clip.Right, (int)MathF.Round(high.X)), Math.Min(clip.Bottom, (int)MathF.Round(high.Y)));
        clip = clip with { Left = left, Top = top, Right = Math.Max(left, right), Bottom = Math.Max(top, bottom) };
        if (radius <= 0)
            return;

        var (middle, half) = ((low + high) / 2, (high - low) / 2);
        var corners = Math.Min(radius * (high.X - low.X) / area.Width, Math.Min(half.X, half.Y));
        clip = clip with { Area = new(middle, half.X, half.Y), Radius = corners };
    }

    public override void EndClip()
    {
        if (clips.Count == 0)
            throw new InvalidOperationException("There is no clip area to end.");

        clip = clips[^1];
        clips.RemoveAt(clips.Count - 1);
    }

    private uint TextureOf(Sprite sprite)
    {
        if (sprite.Sheet is not { } sheet)
            return 0;

        var texture = SheetTexture.Of(sheet);
        var isThere = SheetTexture.IsDone(sheet);
        IsComplete &= isThere;
        HasGap |= !isThere && !isTrial;
        return texture;
    }

    private static Vertex At(Vector2 point, in Matrix3x2 place, Vector2 onTexture, uint ink)
    {
        point = Vector2.Transform(point, place);
        return new(point.X, point.Y, onTexture.X, onTexture.Y, ink);
    }

    private static Vector2 Across(Vector2 from, Vector2 to)
    {
        var along = Vector2.Normalize(to - from);
        return new(-along.Y, along.X);
    }

    private static void Clear()
    {
        Rlgl.DisableScissorTest();
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Draws into a target of this size from now on, with the canvas at its place there.</summary>
    private void Aim(Vector2 target, Vector2 origin)
    {
        Rlgl.Viewport(0, 0, (int)target.X, (int)target.Y);
        quads.Target = target;
        toPixels = fit.ToPixels(origin);
        var end = origin + fit.Size;
        clip = new((int)origin.X, (int)origin.Y, (int)end.X, (int)end.Y, default, 0);
    }

    /// <summary>Covers the canvas, whose upper left corner is given, with a picture of it that stands upside down.</summary>
    private void AddPicture(uint picture, Vector2 origin, uint ink)
    {
        var corners = quads.Add(picture, clip);
        var end = origin + fit.Size;
        corners[0] = new(origin.X, origin.Y, 0, 1, ink);
        corners[1] = new(end.X, origin.Y, 1, 1, ink);
        corners[2] = new(end.X, end.Y, 1, 0, ink);
        corners[3] = new(origin.X, end.Y, 0, 0, ink);
    }

    private uint InkAt(Vector2 point, Rect area, in Tint tint) => Inks.Of(
        tint.At((point.X - area.Left) / area.Width, (point.Y - area.Bottom) / area.Height), Opacity, Blend);

    private void AddCell(uint texture, in SpriteCell cell, in Matrix3x2 place, Rect area, in Tint tint)
    {
        var (left, bottom, right, top) = (cell.Area.Left, cell.Area.Bottom, cell.Area.Right, cell.Area.Top);
        var corners = quads.Add(texture, clip);
        if (tint.IsPlain)
        {
            var ink = Inks.Of(tint.UpperLeft, Opacity, Blend);
            corners[0] = At(new(left, top), place, new(cell.From.X, cell.To.Y), ink);
            corners[1] = At(new(right, top), place, cell.To, ink);
            corners[2] = At(new(right, bottom), place, new(cell.To.X, cell.From.Y), ink);
            corners[3] = At(new(left, bottom), place, cell.From, ink);
            return;
        }

        corners[0] = At(new(left, top), place, new(cell.From.X, cell.To.Y), InkAt(new(left, top), area, tint));
        corners[1] = At(new(right, top), place, cell.To, InkAt(new(right, top), area, tint));
        corners[2] = At(new(right, bottom), place, new(cell.To.X, cell.From.Y), InkAt(new(right, bottom), area, tint));
        corners[3] = At(new(left, bottom), place, cell.From, InkAt(new(left, bottom), area, tint));
    }

    /// <summary>Fills a convex outline: each quad takes two triangles of a fan.</summary>
    private void AddFan(uint texture, ReadOnlySpan<Vertex> outline)
    {
        for (var i = 1; i < outline.Length - 1; i += 2)
        {
            var corners = quads.Add(texture, clip);
            corners[0] = outline[0];
            corners[1] = outline[i];
            corners[2] = outline[i + 1];
            corners[3] = outline[Math.Min(i + 2, outline.Length - 1)];
        }
    }

    /// <summary>Fills a convex outline, whose edge fades over a pixel.</summary>
    private void AddSoftShape(ReadOnlySpan<Vector2> points, ReadOnlySpan<uint> inks, in Matrix3x2 place)
    {
        const float white = GlyphSheet.WhitePlace;
        Span<Vector2> path = stackalloc Vector2[points.Length];
        Span<uint> colors = stackalloc uint[points.Length];
        var count = 0;
        for (var i = 0; i < points.Length; i++)
        {
            var next = Vector2.Transform(points[i], place);
            if (count > 0 && Vector2.DistanceSquared(path[count - 1], next) < 0.0001f)
                continue;

            colors[count] = inks[i];
            path[count++] = next;
        }

        if (count > 1 && Vector2.DistanceSquared(path[0], path[count - 1]) < 0.0001f)
            count--;
        if (count < 3)
            return;

        var area = 0f;
        for (var i = 0; i < count; i++)
        {
            var (a, b) = (path[i], path[(i + 1) % count]);
            area += (a.X * b.Y) - (b.X * a.Y);
        }

        var outwards = area > 0 ? -Soft : Soft;
        Span<Vertex> inner = stackalloc Vertex[count];
        Span<Vertex> outer = stackalloc Vertex[count];
        for (var i = 0; i < count; i++)
        {
            var away = Miter(Across(path[(i + count - 1) % count], path[i]), Across(path[i], path[(i + 1) % count])) * outwards;
            inner[i] = new(path[i].X - away.X, path[i].Y - away.Y, white, white, colors[i]);
            outer[i] = new(path[i].X + away.X, path[i].Y + away.Y, white, white, 0);
        }

        AddFan(letters.White, inner);
        for (var i = 0; i < count; i++)
        {
            var next = (i + 1) % count;
            AddStrip(inner[i], inner[next], outer[next], outer[i]);
        }
    }

    private void AddLine(ReadOnlySpan<Vector2> path, float half, uint ink, bool closed)
    {
        Span<Vertex> before = stackalloc Vertex[4];
        Span<Vertex> here = stackalloc Vertex[4];
        var count = path.Length;
        for (var i = 0; i < (closed ? count + 1 : count); i++)
        {
            var point = path[i % count];
            var first = !closed && i == 0;
            var last = !closed && i == count - 1;
            var coming = first ? default : Across(path[(i + count - 1) % count], point);
            var going = last ? coming : Across(point, path[(i + 1) % count]);
            var sharp = !first && !last && (coming + going).LengthSquared() < SharpCorner;
            var side = first ? going : sharp ? coming : Miter(coming, going);
            SetEdges(here, point, side, half, ink);
            if (i > 0)
            {
                for (var edge = 0; edge < 3; edge++)
                    AddStrip(before[edge], here[edge], here[edge + 1], before[edge + 1]);
            }

            if (first || last || (sharp && i > 0))
                AddRoundEnd(point, first ? side : -side, half, ink);
            SetEdges(before, point, sharp ? going : side, half, ink);
        }
    }

    /// <summary>Cuts across a line: where it begins to fade, is full, is full still, and has faded.</summary>
    private static void SetEdges(Span<Vertex> edges, Vector2 point, Vector2 side, float half, uint ink)
    {
        const float white = GlyphSheet.WhitePlace;
        ReadOnlySpan<float> across = [-half - Soft, -half + Soft, half - Soft, half + Soft];
        for (var edge = 0; edge < 4; edge++)
        {
            var at = point + (side * across[edge]);
            edges[edge] = new(at.X, at.Y, white, white, edge is 0 or 3 ? 0 : ink);
        }
    }

    /// <summary>Half a disc at the end of a line.</summary>
    /// <param name="side">Across the line, so that a quarter turn further is away from it.</param>
    private void AddRoundEnd(Vector2 point, Vector2 side, float half, uint ink)
    {
        const float white = GlyphSheet.WhitePlace;
        var steps = Math.Clamp((int)half + 2, 4, 16);
        var away = new Vector2(-side.Y, side.X);
        var middle = new Vertex(point.X, point.Y, white, white, ink);
        var (inner, outer) = (default(Vertex), default(Vertex));
        for (var step = 0; step <= steps; step++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * step / steps);
            var direction = (side * cos) + (away * sin);
            var (near, far) = (point + (direction * (half - Soft)), point + (direction * (half + Soft)));
            var (nextInner, nextOuter) = (
                new Vertex(near.X, near.Y, white, white, ink), new Vertex(far.X, far.Y, white, white, 0));
            if (step > 0)
            {
                AddStrip(middle, inner, nextInner, nextInner);
                AddStrip(inner, nextInner, nextOuter, outer);
            }

            (inner, outer) = (nextInner, nextOuter);
        }
    }

    private void AddStrip(in Vertex a, in Vertex b, in Vertex c, in Vertex d)
    {
        var corners = quads.Add(letters.White, clip);
        corners[0] = a;
        corners[1] = b;
        corners[2] = c;
        corners[3] = d;
    }

    /// <summary>Where two edges meet, as far as they would reach together; a very sharp corner is cut off.</summary>
    private static Vector2 Miter(Vector2 coming, Vector2 going)
    {
        var sum = coming + going;
        var length = sum.LengthSquared();
        return length < SharpCorner ? going : sum * (2 / length);
    }
}
