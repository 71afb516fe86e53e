using System.Numerics;
using Raylib_cs;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>The two pictures between which passes go back and forth, and their compiled programs.</summary>
internal sealed class PassTextures
{
    private const string Copy = """
        #version 330 core
        in vec2 place;
        uniform sampler2D picture;
        out vec4 color;
        void main() { color = texture(picture, place); }
        """;

    private readonly RenderTexture2D[] pictures = new RenderTexture2D[2];
    private readonly Dictionary<string, ShaderCode> programs = [];
    private Vector2 size;
    private int target;

    /// <summary>Whether this frame is drawn into a picture of our own.</summary>
    public bool Active { get; private set; }

    public void Begin(bool wanted, Vector2 wantedSize)
    {
        Active = wanted;
        if (!wanted)
            return;

        if (size != wantedSize)
        {
            size = wantedSize;
            for (var i = 0; i < pictures.Length; i++)
            {
                if (pictures[i].Id != 0)
                    Raylib.UnloadRenderTexture(pictures[i]);
                pictures[i] = Raylib.LoadRenderTexture((int)size.X, (int)size.Y);

                // A program may read between the pixels and beyond the edge.
                var picture = pictures[i].Texture.Id;
                Rlgl.TextureParameters(picture, TextureSetting.MagnifyFilter, TextureSetting.Linear);
                Rlgl.TextureParameters(picture, TextureSetting.MinifyFilter, TextureSetting.Linear);
                Rlgl.TextureParameters(picture, TextureSetting.WrapAcross, TextureSetting.Clamp);
                Rlgl.TextureParameters(picture, TextureSetting.WrapDown, TextureSetting.Clamp);
            }
        }

        Rlgl.EnableFramebuffer(pictures[target].Id);
    }

    /// <summary>Turns to the other picture, for a program that reads what was drawn until now.</summary>
    public (uint Picture, ShaderCode Program) Next(ScreenPass pass)
    {
        var program = Find(pass.Shader);
        program.Use();
        foreach (var (name, value) in (Dictionary<string, float>)pass.Numbers)
            program.Set(name, value);

        var picture = pictures[target].Texture.Id;
        target = 1 - target;
        Rlgl.EnableFramebuffer(pictures[target].Id);
        return (picture, program);
    }

    /// <summary>Goes back to the window.</summary>
    /// <returns>What was drawn.</returns>
    public uint End()
    {
        Rlgl.DisableFramebuffer();
        Active = false;
        return pictures[target].Texture.Id;
    }

    private ShaderCode Find(string code)
    {
        if (programs.TryGetValue(code, out var program))
            return program;

        try
        {
            program = new(code);
        }
        catch (InvalidOperationException error)
        {
            Log.Warn("drawing", $"A pass is left out. {error.Message}");
            program = new(Copy);
        }

        return programs[code] = program;
    }
}
