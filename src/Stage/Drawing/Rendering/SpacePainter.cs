using System.Numerics;
using HoaDang.Stages.Space;
using Raylib_cs;
using Mesh = HoaDang.Stages.Space.Mesh;
using Model = HoaDang.Stages.Space.Model;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>Draws the models of a space.</summary>
internal sealed unsafe class SpacePainter(GlyphSheet letters)
{
    private const int CornerBytes = 36;
    private const int GlFloat = 0x1406;
    private const int GlByte = 0x1401;

    private const string Corners = """
        #version 330 core
        layout(location = 0) in vec3 corner;
        layout(location = 1) in vec2 onPicture;
        layout(location = 2) in vec3 normal;
        layout(location = 3) in vec4 colorHere;
        uniform mat4 model;
        uniform mat4 view;
        uniform vec4 part;
        uniform vec3 sway;
        out vec2 place;
        out vec4 ink;
        out vec3 facing;
        void main()
        {
            // The head keeps its way, the tail swings most.
            float wave = corner.x / sway.y;
            float reach = sway.x * clamp(0.5 - wave, 0.05, 1.5);
            float turn = 6.2831853 * (wave + sway.z);
            vec3 bent = corner + vec3(0.0, 0.0, sin(turn) * reach);
            vec3 side = normalize(normal + vec3(-normal.z * cos(turn) * reach * 6.2831853 / sway.y, 0.0, 0.0));
            place = mix(part.xy, part.zw, onPicture);
            ink = colorHere;
            facing = mat3(model) * side;
            gl_Position = view * model * vec4(bent, 1.0);
        }
        """;

    private const string Pixels = """
        #version 330 core
        in vec2 place;
        in vec4 ink;
        in vec3 facing;
        uniform sampler2D picture;
        uniform vec4 tint;
        uniform vec3 glow;
        uniform vec3 light;
        uniform float ambient;
        uniform float shine;
        out vec4 color;
        void main()
        {
            vec4 base = texture(picture, place) * vec4(ink.rgb * ink.a, ink.a) * vec4(tint.rgb * tint.a, tint.a);
            vec3 face = normalize(facing);
            // Where the surface turns away from the viewer, its last pixel fades, so that the outline is smooth. The far side
            // fades sooner, or it would shine through there.
            float edge = max(fwidth(face.z), 0.0001);
            base *= clamp(face.z > 0.0 ? face.z / edge - 3.0 : -face.z / edge, 0.0, 1.0);
            if (base.a < 0.01) discard;
            if (face.z > 0.0) face = -face;
            float lit = max(dot(face, -light), 0.0);
            float mirrored = pow(max(dot(reflect(light, face), vec3(0.0, 0.0, -1.0)), 0.0), 24.0) * shine;
            color = vec4(base.rgb * mix(ambient, 1.0, lit) + (glow + mirrored) * base.a, base.a);
        }
        """;

    private readonly ShaderCode shader = new(Pixels, Corners);

    public void Draw(SpaceView space, float opacity)
    {
        shader.Use();
        shader.Set("view", Matrix4x4.Transpose(space.Camera.View));
        shader.Set("light", Vector3.Normalize(space.Light));
        shader.Set("ambient", space.Ambient);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        foreach (var model in space.Models)
        {
            if (model.Shown)
                Draw(model, opacity);
        }

        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
    }

    private static Prepared Prepare(Mesh mesh)
    {
        var array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (MeshCorner* corners = mesh.Corners)
            _ = Rlgl.LoadVertexBuffer(corners, mesh.Corners.Length * CornerBytes, false);
        Rlgl.SetVertexAttribute(0, 3, GlFloat, false, CornerBytes, 0);
        Rlgl.EnableVertexAttribute(0);
        Rlgl.SetVertexAttribute(2, 3, GlFloat, false, CornerBytes, 12);
        Rlgl.EnableVertexAttribute(2);
        Rlgl.SetVertexAttribute(1, 2, GlFloat, false, CornerBytes, 24);
        Rlgl.EnableVertexAttribute(1);
        Rlgl.SetVertexAttribute(3, 4, GlByte, true, CornerBytes, 32);
        Rlgl.EnableVertexAttribute(3);
        fixed (ushort* triangles = mesh.Triangles)
            _ = Rlgl.LoadVertexBufferElement(triangles, mesh.Triangles.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        return new(array);
    }

    private void Draw(Model model, float opacity)
    {
        var material = model.Material;
        var (texture, part) = (letters.White, new Vector4(GlyphSheet.WhitePlace));
        if (material.Picture is { } picture)
        {
            if (picture.Sheet is not { } sheet || SheetTexture.Of(sheet) is not (var found and not 0))
                return;

            texture = found;
            var source = picture.Source;
            part = new Vector4(source.Left / sheet.Width, source.Top / sheet.Height, source.Right / sheet.Width, source.Bottom / sheet.Height);
        }

        var prepared = (Prepared)(model.Mesh.Prepared ??= Prepare(model.Mesh));
        var place = Matrix4x4.CreateScale(model.Scale) * Matrix4x4.CreateFromQuaternion(model.Rotation)
            * Matrix4x4.CreateTranslation(model.Position);
        var tint = material.Color.Times(model.Tint);
        shader.Set("model", Matrix4x4.Transpose(place));
        shader.Set("part", part);
        shader.Set("sway", new Vector3(model.Sway, model.SwayLength, model.SwayPhase));
        shader.Set("tint", new Vector4(tint.R, tint.G, tint.B, tint.A * opacity) / 255);
        shader.Set("glow", new Vector3(material.Glow.R, material.Glow.G, material.Glow.B) / 255);
        shader.Set("shine", material.Shine);
        Rlgl.EnableVertexArray(prepared.Array);
        Rlgl.EnableTexture(texture);
        Rlgl.DrawVertexArrayElements(0, model.Mesh.Triangles.Length, null);
    }

    private sealed record Prepared(uint Array);
}
