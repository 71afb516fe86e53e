namespace HoaDang.Stages.Drawing;

/// <summary>
/// Runs all that was drawn below its node through a GLSL fragment program. Several passes stack in the order of the tree.
/// </summary>
/// <param name="shader">
/// The whole program, for GLSL 3.30. It reads <c>in vec2 place</c> (0 to 1 over the canvas, y up) and
/// <c>uniform sampler2D picture</c> and the numbers that are <see cref="Set"/>, and writes <c>out vec4 color</c>.
/// </param>
public sealed class ScreenPass(string shader) : Drawable
{
    private readonly Dictionary<string, float> numbers = [];

    public string Shader { get; } = shader;

    public IReadOnlyDictionary<string, float> Numbers => numbers;

    /// <summary>Sets a <c>uniform float</c> of the program.</summary>
    public void Set(string name, float value) => numbers[name] = value;

    public override void Draw(Canvas canvas) => canvas.Apply(this);
}
