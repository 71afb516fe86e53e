using System.Collections.Concurrent;
using System.Numerics;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Space;
using Raylib_cs;
using Color = HoaDang.Stages.Drawing.Color;
using Mesh = HoaDang.Stages.Space.Mesh;
using Model = HoaDang.Stages.Space.Model;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>Draws the models of a space.</summary>
/// <param name="white">Gives a texture with a white corner.</param>
/// <param name="textureOf">Gives a picture's texture, or 0 as long as it isn't there.</param>
internal sealed unsafe class SpacePainter(Func<uint> white, Func<Sprite, uint> textureOf)
{
    private const int CornerBytes = 44;
    private const int GlFloat = 0x1406;
    private const int GlByte = 0x1401;

    private const string Corners = """
        #version 330 core
        layout(location = 0) in vec3 corner;
        layout(location = 1) in vec2 onPicture;
        layout(location = 2) in vec3 normal;
        layout(location = 3) in vec4 colorHere;
        layout(location = 4) in vec2 away;
        uniform mat4 model;
        uniform mat4 view;
        uniform vec4 part;
        uniform vec4 sway;
        uniform vec3 shape;
        uniform vec3 swing;
        uniform vec4 ahead;
        uniform vec3 slice;
        out vec2 place;
        out vec4 ink;
        out vec3 facing;
        out vec3 spot;
        void main()
        {
            // The head keeps its way, the tail swings most. What hangs out from the body follows late, and its ends more so.
            float wave = corner.x / sway.y;
            float reach = sway.x * clamp(0.5 - wave, 0.05, 1.5);
            float turn = 6.2831853 * (wave + sway.z);
            float far = length(away);
            float most = 0.12 * sway.y;
            float slope = sway.w * sin(turn - far * 7.0 / sway.y);
            float hold = exp(-far / most);
            float swell = 1.0 + shape.z * sin(turn);
            float stroke = swing.z * sin(turn - far * 4.0 / sway.y);
            vec3 bent = vec3(corner.x - abs(away.y) * stroke, corner.yz * swell + swing.xy * sin(turn) * reach);
            bent += vec3(0.0, away.x * stroke, slope * most * (1.0 - hold));
            vec2 lean = away * slope * hold / max(far, 0.0001);
            place = mix(part.xy, part.zw, onPicture);
            ink = colorHere;
            vec3 face = vec3(normal.xy - normal.z * lean, normal.z);
            face.x -= dot(normal.yz, swing.xy) * cos(turn) * reach * 6.2831853 / sway.y;

            // Lays the whole body on an arc.
            float curve = length(shape.xy);
            if (curve > 0.00001)
            {
                vec2 inward = shape.xy / curve;
                vec2 arc = vec2(sin(curve * bent.x), cos(curve * bent.x));
                float off = dot(bent.yz, inward);
                bent = vec3(arc.x / curve - off * arc.x, bent.yz + inward * (1.0 - arc.y) * (1.0 / curve - off));
                off = dot(face.yz, inward);
                face = vec3(face.x * arc.y - off * arc.x, face.yz + inward * (face.x * arc.x - off * (1.0 - arc.y)));
            }

            facing = mat3(model) * face;
            spot = (model * vec4(bent, 1.0)).xyz;
            gl_Position = view * vec4(spot, 1.0);

            // Each model has a slice of the depth for itself, so that none cuts into another.
            float depth = clamp((dot(spot, ahead.xyz) - ahead.w) * slice.z + 0.5, 0.0, 1.0);
            gl_Position.z = (2.0 * mix(slice.x, slice.y, depth) - 1.0) * gl_Position.w;
        }
        """;

    private const string Pixels = """
        #version 330 core
        in vec2 place;
        in vec4 ink;
        in vec3 facing;
        in vec3 spot;
        uniform sampler2D picture;
        uniform vec4 tint;
        uniform vec4 drawn;
        uniform float flatness;
        uniform vec3 glow;
        uniform vec3 light;
        uniform float ambient;
        uniform float shine;
        uniform vec3 sky;
        uniform vec3 ground;
        uniform vec3 rim;
        uniform vec2 caustics;
        uniform vec3 haze;
        uniform vec3 filterColor;
        uniform vec3 hazeColor;
        out vec4 color;

        float net(vec2 p, float time)
        {
            p += 0.7 * vec2(sin(p.y * 1.3 + time), sin(p.x * 1.3 - time * 0.8));
            p += 0.4 * vec2(sin(p.y * 2.3 - time * 1.3), sin(p.x * 2.3 + time));
            return pow(1.0 - min(abs(sin(p.x)), abs(sin(p.y))), 5.0);
        }

        void main()
        {
            // Beyond the drawn part of the picture, the sheet has others.
            if (any(lessThan(place, drawn.xy)) || any(greaterThan(place, drawn.zw))) discard;
            // Models are drawn smaller than other pictures and move: a softer copy doesn't flicker. At the edge, it would have
            // something of the next picture in it.
            vec2 rest = min(place - drawn.xy, drawn.zw - place) * vec2(textureSize(picture, 0));
            vec4 base = texture(picture, place, min(rest.x, rest.y) < 6.0 ? -1.0 : 1.05);
            if (base.a * tint.a < 0.02) discard;
            if (flatness > 0.5)
            {
                color = vec4(tint.rgb, 1.0) * tint.a * base.a;
                return;
            }

            base *= vec4(ink.rgb * ink.a, ink.a) * vec4(tint.rgb * tint.a, tint.a);
            // A side that looks away shines through thin parts as if it looked here. All look a little to the viewer.
            vec3 face = normalize(facing);
            face = normalize(vec3(face.xy, -abs(face.z) - 0.45));
            float up = face.y * 0.5 + 0.5;
            float mirrored = pow(max(dot(reflect(light, face), vec3(0.0, 0.0, -1.0)), 0.0), 30.0) * shine;
            float waves = caustics.x > 0.0
                ? net(vec2(spot.x + spot.z * 0.5, spot.y * 0.7 - spot.z) * 0.035, caustics.y) * smoothstep(0.05, 0.8, face.y) * caustics.x
                : 0.0;
            vec3 lit = mix(ground, sky, up) * ambient + (1.0 - ambient) * max(dot(face, -light), 0.0) + waves;
            vec3 added = glow + mirrored + rim * pow(min(0.85, 1.0 + face.z), 2.5) * up + waves * 0.18;
            vec3 seen = base.rgb * lit + added * base.a;
            float far = clamp((spot.z - haze.x) * haze.y, 0.0, 1.0);
            seen = mix(seen * mix(vec3(1.0), filterColor, far), hazeColor * base.a, far * haze.z);
            color = vec4(seen, base.a);
        }
        """;

    private readonly ShaderCode shader = new(Pixels, Corners);
    private readonly ConcurrentQueue<Buffers> forgotten = new();

    public void Draw(SpaceView space, float opacity)
    {
        while (forgotten.TryDequeue(out var old))
        {
            Rlgl.UnloadVertexArray(old.Array);
            Rlgl.UnloadVertexBuffer(old.Corners);
            Rlgl.UnloadVertexBuffer(old.Triangles);
        }

        var ahead = space.Camera.Ahead;
        shader.Use();
        shader.Set("view", Matrix4x4.Transpose(space.Camera.View));
        shader.Set("light", Vector3.Normalize(space.Light));
        shader.Set("ambient", space.Ambient);
        shader.Set("sky", space.Sky);
        shader.Set("ground", space.Ground);
        shader.Set("rim", space.Rim);
        shader.Set("caustics", new Vector2(space.Caustics, space.CausticsTime));
        shader.Set("haze", space.Haze is { } haze ? new Vector3(haze.Begin, 1 / (haze.End - haze.Begin), haze.Strength) : Vector3.Zero);
        shader.Set("filterColor", ToVector(space.Haze?.Filter ?? Color.White));
        shader.Set("hazeColor", ToVector(space.Haze?.Color ?? Color.White));
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        var models = space.Sort();
        for (var i = 0; i < models.Length; i++)
        {
            var model = models[i];
            var reach = 2 * ((model.Mesh.Radius * 1.2f) + (1.5f * model.Sway)) * Math.Max(model.Scale.X, Math.Max(model.Scale.Y, model.Scale.Z));
            shader.Set("ahead", new Vector4(ahead, Vector3.Dot(ahead, model.Position)));
            shader.Set("slice", new Vector3(1 - ((i + 1f) / models.Length), 1 - ((float)i / models.Length), 1 / reach));
            Draw(model, opacity);
        }

        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
    }

    private static Vector3 ToVector(Color color) => new Vector3(color.R, color.G, color.B) / 255;

    private static Buffers Load(Mesh mesh)
    {
        var array = Rlgl.LoadVertexArray();
        uint cornerBuffer, triangleBuffer;
        Rlgl.EnableVertexArray(array);
        fixed (MeshCorner* corners = mesh.Corners)
            cornerBuffer = Rlgl.LoadVertexBuffer(corners, mesh.Corners.Length * CornerBytes, false);
        Rlgl.SetVertexAttribute(0, 3, GlFloat, false, CornerBytes, 0);
        Rlgl.EnableVertexAttribute(0);
        Rlgl.SetVertexAttribute(2, 3, GlFloat, false, CornerBytes, 12);
        Rlgl.EnableVertexAttribute(2);
        Rlgl.SetVertexAttribute(1, 2, GlFloat, false, CornerBytes, 24);
        Rlgl.EnableVertexAttribute(1);
        Rlgl.SetVertexAttribute(3, 4, GlByte, true, CornerBytes, 32);
        Rlgl.EnableVertexAttribute(3);
        Rlgl.SetVertexAttribute(4, 2, GlFloat, false, CornerBytes, 36);
        Rlgl.EnableVertexAttribute(4);
        fixed (ushort* triangles = mesh.Triangles)
            triangleBuffer = Rlgl.LoadVertexBufferElement(triangles, mesh.Triangles.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        return new(array, cornerBuffer, triangleBuffer);
    }

    private void Draw(Model model, float opacity)
    {
        var material = model.Material;
        var (texture, part, drawn) = (white(), new Vector4(GlyphSheet.WhitePlace), new Vector4(0, 0, 1, 1));
        if (material.Picture is { } picture)
        {
            if (textureOf(picture) is not (var found and not 0) || picture.Sheet is not { } sheet)
                return;

            texture = found;
            var pixel = new Vector4(1f / sheet.Width, 1f / sheet.Height, 1f / sheet.Width, 1f / sheet.Height);
            var (source, at, density) = (picture.Source, picture.Drawn, picture.Density);
            drawn = new Vector4(source.Left, source.Top, source.Right, source.Bottom) * pixel;
            var (left, top) = (source.Left - (at.Left * density), source.Top - (at.Top * density));
            part = new Vector4(left, top, left + (picture.Size.X * density), top + (picture.Size.Y * density)) * pixel;
        }

        if (model.Mesh.Prepared is not Prepared prepared || prepared.Owner != this)
            model.Mesh.Prepared = prepared = new(this, Load(model.Mesh));
        var place = Matrix4x4.CreateScale(model.Scale) * Matrix4x4.CreateFromQuaternion(model.Rotation)
            * Matrix4x4.CreateTranslation(model.Position);
        var tint = material.Color.Times(model.Tint);
        shader.Set("model", Matrix4x4.Transpose(place));
        shader.Set("part", part);
        shader.Set("drawn", drawn);
        shader.Set("sway", new Vector4(model.Sway, model.SwayLength, model.SwayPhase, model.Flex));
        shader.Set("shape", new Vector3(model.Bend, model.Pulse));
        shader.Set("swing", new Vector3(MathF.Sin(model.SwayTilt), MathF.Cos(model.SwayTilt), model.Stroke));
        shader.Set("tint", new Vector4(tint.R, tint.G, tint.B, tint.A * opacity) / 255);
        shader.Set("flatness", material.Flat ? 1 : 0);
        shader.Set("glow", ToVector(model.Glow));
        shader.Set("shine", material.Shine);
        Rlgl.EnableVertexArray(prepared.Buffers.Array);
        Rlgl.EnableTexture(texture);
        Rlgl.DrawVertexArrayElements(0, model.Mesh.Triangles.Length, null);
    }

    private readonly record struct Buffers(uint Array, uint Corners, uint Triangles);

    /// <summary>A mesh on the graphics card; its buffers are given back after the mesh was forgotten.</summary>
    private sealed class Prepared(SpacePainter owner, Buffers buffers)
    {
        ~Prepared() => owner.forgotten.Enqueue(buffers);

        public SpacePainter Owner => owner;

        public Buffers Buffers => buffers;
    }
}
