using System.Numerics;
using Raylib_cs;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>A clear picture to draw into with four samples for each pixel, so that every edge gets smooth.</summary>
internal sealed class SmoothPicture
{
    private const int Samples = 4;

    private RenderTexture2D result;
    private uint target;
    private uint colors;
    private uint before;

    /// <summary>Draws into the picture from now on.</summary>
    public void Begin(Vector2 size)
    {
        before = Rlgl.GetActiveFramebuffer();
        if (result.Texture.Width != (int)size.X || result.Texture.Height != (int)size.Y)
            Make((int)size.X, (int)size.Y);
        Rlgl.EnableFramebuffer(target);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Goes back to what was drawn into before.</summary>
    /// <returns>The texture with the picture, upside down.</returns>
    public uint End()
    {
        Gl.Resolve(target, result.Id, result.Texture.Width, result.Texture.Height);
        Rlgl.EnableFramebuffer(before);
        return result.Texture.Id;
    }

    private void Make(int width, int height)
    {
        if (target != 0)
        {
            Raylib.UnloadRenderTexture(result);
            Rlgl.UnloadFramebuffer(target); // With its depths.
            Gl.DeleteBuffer(colors);
        }

        result = Raylib.LoadRenderTexture(width, height);
        target = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(target);
        colors = Gl.AddSamples(Gl.ColorPart, Gl.Rgba8, Samples, width, height);
        _ = Gl.AddSamples(Gl.DepthPart, Gl.Depth24, Samples, width, height);
    }
}
