using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>What is seen of what is drawn, in pixels, y down.</summary>
/// <param name="Area">Middle and half size of the area with rounded corners.</param>
internal readonly record struct Clip(int Left, int Top, int Right, int Bottom, Vector4 Area, float Radius);

/// <summary>A quad as it went to the graphics card, by two of its corners.</summary>
internal readonly record struct DrawnQuad(uint Texture, Vertex UpperLeft, Vertex LowerRight);

/// <summary>
/// Collects quads and hands them to the graphics card in as few calls as their order allows: a new one only where the
/// texture or the clip area changes.
/// </summary>
internal sealed unsafe class QuadBuffer
{
    /// <summary>As many as indices of 16 bits can name.</summary>
    private const int MostQuads = 65536 / 4;

    private const int Rounds = 3;
    private const int GlFloat = 0x1406;
    private const int GlByte = 0x1401;

    private readonly Vertex[] vertices = GC.AllocateArray<Vertex>(MostQuads * 4, pinned: true);
    private readonly List<Batch> batches = [];
    private readonly (uint Array, uint Buffer)[] buffers = new (uint, uint)[Rounds];
    private readonly ShaderCode flat = new(ShaderCode.Flat);
    private readonly ShaderCode rounded = new(ShaderCode.Rounded);
    private int round;
    private int count;
    private uint texture;
    private Clip clip;

    public QuadBuffer()
    {
        var order = new ushort[MostQuads * 6];
        for (var quad = 0; quad < MostQuads; quad++)
        {
            ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < 6; i++)
                order[(quad * 6) + i] = (ushort)((quad * 4) + corners[i]);
        }

        for (var i = 0; i < Rounds; i++)
        {
            var array = Rlgl.LoadVertexArray();
            Rlgl.EnableVertexArray(array);
            var buffer = Rlgl.LoadVertexBuffer(null, vertices.Length * Vertex.Bytes, true);
            Rlgl.SetVertexAttribute(0, 2, GlFloat, false, Vertex.Bytes, 0);
            Rlgl.EnableVertexAttribute(0);
            Rlgl.SetVertexAttribute(1, 2, GlFloat, false, Vertex.Bytes, 8);
            Rlgl.EnableVertexAttribute(1);
            Rlgl.SetVertexAttribute(3, 4, GlByte, true, Vertex.Bytes, 16);
            Rlgl.EnableVertexAttribute(3);
            fixed (ushort* indices = order)
                _ = Rlgl.LoadVertexBufferElement(indices, order.Length * sizeof(ushort), false);
            Rlgl.DisableVertexArray();
            buffers[i] = (array, buffer);
        }
    }

    /// <summary>The size in pixels of what is drawn into.</summary>
    public Vector2 Target { get; set; }

    /// <summary>Room for the corners of some quads of one texture, in the order of a turn.</summary>
    public Span<Vertex> Add(uint onTexture, in Clip within, int quads = 1)
    {
        if (count + quads > MostQuads)
            Flush();
        if (onTexture != texture || batches.Count == 0 || within != clip)
        {
            texture = onTexture;
            clip = within;
            batches.Add(new(onTexture, within, count));
        }

        var room = vertices.AsSpan(count * 4, quads * 4);
        count += quads;
        return room;
    }

    /// <summary>What is collected and not drawn yet, for measurements.</summary>
    public IEnumerable<DrawnQuad> Copy()
    {
        for (var i = 0; i < batches.Count; i++)
        {
            var end = i + 1 < batches.Count ? batches[i + 1].First : count;
            for (var quad = batches[i].First; quad < end; quad++)
                yield return new(batches[i].Texture, vertices[quad * 4], vertices[(quad * 4) + 2]);
        }
    }

    /// <summary>Draws what was collected.</summary>
    /// <param name="pass">Takes the place of the usual program; its own numbers are set.</param>
    public void Flush(ShaderCode? pass = null)
    {
        if (count == 0)
            return;

        var (array, buffer) = buffers[round];
        round = (round + 1) % Rounds;
        fixed (Vertex* from = vertices)
            Rlgl.UpdateVertexBuffer(buffer, from, count * 4 * Vertex.Bytes, 0);
        Rlgl.EnableVertexArray(array);
        Rlgl.ActiveTextureSlot(0);

        var used = default(ShaderCode);
        var cut = default(Clip);
        for (var i = 0; i < batches.Count; i++)
        {
            var batch = batches[i];
            var end = i + 1 < batches.Count ? batches[i + 1].First : count;
            var shader = pass ?? (batch.Clip.Radius > 0 ? rounded : flat);
            if (shader != used)
            {
                shader.Use();
                shader.Set("size", Target);
                used = shader;
            }

            if (i == 0 || batch.Clip != cut)
                Cut(cut = batch.Clip);
            Rlgl.EnableTexture(batch.Texture);
            Rlgl.DrawVertexArrayElements(batch.First * 6, (end - batch.First) * 6, null);
        }

        Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Drop();
    }

    public void Drop()
    {
        batches.Clear();
        count = 0;
    }

    private void Cut(in Clip to)
    {
        var (width, height) = ((int)Target.X, (int)Target.Y);
        if (to is { Left: 0, Top: 0 } && to.Right == width && to.Bottom == height)
        {
            Rlgl.DisableScissorTest();
        }
        else
        {
            Rlgl.EnableScissorTest();
            Rlgl.Scissor(to.Left, height - to.Bottom, Math.Max(0, to.Right - to.Left), Math.Max(0, to.Bottom - to.Top));
        }

        if (to.Radius <= 0)
            return;

        rounded.Set("area", to.Area);
        rounded.Set("radius", to.Radius);
        rounded.Set("height", Target.Y);
    }

    private readonly record struct Batch(uint Texture, Clip Clip, int First);
}
