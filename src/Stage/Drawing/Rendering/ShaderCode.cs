/*
 * Compiles a pixel program together with a corner program and sets the numbers they read.
 * QuadBuffer draws with the two pixel programs kept here, and PassTextures compiles those of
 * screen passes. After construction a caller calls Use, then Set, then draws; Set looks up each
 * name through Find, which remembers its place.
 */
using System.Numerics;
using System.Text;
using Raylib_cs;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>A compiled GLSL program.</summary>
internal sealed unsafe class ShaderCode
{
    /// <summary>Puts a picture into the window, and can cut it along an area with rounded corners.</summary>
    public const string Flat = """
        #version 330 core
        in vec2 place;
        in vec4 ink;
        uniform sampler2D picture;
        out vec4 color;
        void main() { color = texture(picture, place) * ink; }
        """;

    /// <summary>
    /// The distance to the rounded edge is negative inside, and half a pixel on either side of the
    /// edge fades. With half size (50, 20) and radius 10, a pixel 50 right of the middle gives
    /// point (10, -10), distance 0 and half coverage. gl_FragCoord counts up from the bottom, hence
    /// the height.
    /// </summary>
    public const string Rounded = """
        #version 330 core
        in vec2 place;
        in vec4 ink;
        uniform sampler2D picture;
        uniform vec4 area;
        uniform float radius;
        uniform float height;
        out vec4 color;
        void main()
        {
            vec2 point = abs(vec2(gl_FragCoord.x, height - gl_FragCoord.y) - area.xy) - area.zw + radius;
            float distance = length(max(point, 0.0)) + min(max(point.x, point.y), 0.0) - radius;
            color = texture(picture, place) * ink * clamp(0.5 - distance, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// The locations 0, 1 and 3 must match the attributes that QuadBuffer sets up. Pixels with y
    /// down become -1 to 1 with y up: at a width of 800, x = 200 gives -0.5.
    /// </summary>
    private const string Corners = """
        #version 330 core
        layout(location = 0) in vec2 corner;
        layout(location = 1) in vec2 onPicture;
        layout(location = 3) in vec4 colorHere;
        uniform vec2 size;
        out vec2 place;
        out vec4 ink;
        void main()
        {
            place = onPicture;
            ink = colorHere;
            gl_Position = vec4(corner.x / size.x * 2.0 - 1.0, 1.0 - corner.y / size.y * 2.0, 0.0, 1.0);
        }
        """;

    private readonly Dictionary<string, int> uniforms = [];

    /// <exception cref="InvalidOperationException">The code can't be compiled.</exception>
    public ShaderCode(string pixels, string corners = Corners)
    {
        // The C side reads up to a zero byte, so one is appended.
        fixed (byte* corner = Encoding.UTF8.GetBytes(corners + '\0'), pixel = Encoding.UTF8.GetBytes(pixels + '\0'))
            Id = Rlgl.LoadShaderCode((sbyte*)corner, (sbyte*)pixel);

        // Raylib answers with its own shader when it can't compile ours.
        if (Id == 0 || Id == Rlgl.GetShaderIdDefault())
            throw new InvalidOperationException("A shader can't be compiled; the log of the window tells its line.");
    }

    public uint Id { get; }

    public void Use() => Rlgl.EnableShader(Id);

    /// <summary>
    /// Writes to the program in use, not to Id, so Use has to come first.
    /// </summary>
    public void Set(string name, float value) => Rlgl.SetUniform(Find(name), &value, (int)ShaderUniformDataType.Float, 1);

    public void Set(string name, Vector2 value) => Rlgl.SetUniform(Find(name), &value, (int)ShaderUniformDataType.Vec2, 1);

    public void Set(string name, Vector3 value) => Rlgl.SetUniform(Find(name), &value, (int)ShaderUniformDataType.Vec3, 1);

    public void Set(string name, Vector4 value) => Rlgl.SetUniform(Find(name), &value, (int)ShaderUniformDataType.Vec4, 1);

    public void Set(string name, Matrix4x4 value) => Rlgl.SetUniformMatrix(Find(name), value);

    private int Find(string name)
    {
        if (uniforms.TryGetValue(name, out var place))
            return place;

        // A name the program lacks gives -1, which is remembered too; OpenGL ignores values set
        // there.
        fixed (byte* text = Encoding.UTF8.GetBytes(name + '\0'))
            return uniforms[name] = Rlgl.GetLocationUniform(Id, (sbyte*)text);
    }
}
