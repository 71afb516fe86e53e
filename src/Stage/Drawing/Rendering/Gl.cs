using System.Runtime.InteropServices;
using Raylib_cs;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>Functions of the graphics library that the window's library has loaded but doesn't offer.</summary>
internal static unsafe class Gl
{
    public const int ColorPart = 0x8CE0;
    public const int DepthPart = 0x8D00;
    public const int Rgba8 = 0x8058;
    public const int Depth24 = 0x81A6;

    private const int Texture2D = 0x0DE1;
    private const int Rgba = 0x1908;
    private const int UnsignedByte = 0x1401;
    private const int Buffer = 0x8D41;
    private const int Target = 0x8D40;
    private const uint ReadTarget = 0x8CA8;
    private const uint DrawTarget = 0x8CA9;
    private const int ColorBits = 0x4000;
    private const int Nearest = 0x2600;
    private const int Renderer = 0x1F01;

    private static readonly nint Library = NativeLibrary.Load(Raylib.NativeLibName, typeof(Raylib).Assembly, null);

    private static readonly delegate* unmanaged[Stdcall]<int, int, int, int, int, int, int, int, void*, void>* TexSubImage2D =
        (delegate* unmanaged[Stdcall]<int, int, int, int, int, int, int, int, void*, void>*)Find("glTexSubImage2D");

    private static readonly delegate* unmanaged[Stdcall]<int, uint*, void>* GenRenderbuffers =
        (delegate* unmanaged[Stdcall]<int, uint*, void>*)Find("glGenRenderbuffers");

    private static readonly delegate* unmanaged[Stdcall]<int, uint*, void>* DeleteRenderbuffers =
        (delegate* unmanaged[Stdcall]<int, uint*, void>*)Find("glDeleteRenderbuffers");

    private static readonly delegate* unmanaged[Stdcall]<int, uint, void>* BindRenderbuffer =
        (delegate* unmanaged[Stdcall]<int, uint, void>*)Find("glBindRenderbuffer");

    private static readonly delegate* unmanaged[Stdcall]<int, int, int, int, int, void>* RenderbufferStorageMultisample =
        (delegate* unmanaged[Stdcall]<int, int, int, int, int, void>*)Find("glRenderbufferStorageMultisample");

    private static readonly delegate* unmanaged[Stdcall]<int, int, int, uint, void>* FramebufferRenderbuffer =
        (delegate* unmanaged[Stdcall]<int, int, int, uint, void>*)Find("glFramebufferRenderbuffer");

    private static readonly delegate* unmanaged[Stdcall]<int, int, int, int, int, int, int, int, int, int, void>* BlitFramebuffer =
        (delegate* unmanaged[Stdcall]<int, int, int, int, int, int, int, int, int, int, void>*)Find("glBlitFramebuffer");

    private static readonly delegate* unmanaged[Stdcall]<int, byte*>* GetString =
        (delegate* unmanaged[Stdcall]<int, byte*>*)Find("glGetString");

    /// <summary>Whether there is no graphics card, so that the processor draws.</summary>
    public static bool IsSoftware { get; } =
        Marshal.PtrToStringUTF8((nint)(*GetString)(Renderer)) is { } name
        && (name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader") || name.Contains("Basic Render") || name.Contains("Software"));

    /// <summary>Fills some rows of a texture, or of one of its smaller copies.</summary>
    public static void UpdateRows(uint texture, int level, int width, int first, int count, ReadOnlySpan<byte> rgba)
    {
        Rlgl.EnableTexture(texture);
        fixed (byte* pixels = rgba)
            (*TexSubImage2D)(Texture2D, level, 0, first, width, count, Rgba, UnsignedByte, pixels);
        Rlgl.DisableTexture();
    }

    /// <summary>Gives the framebuffer in use a part that holds several samples for each pixel.</summary>
    public static uint AddSamples(int part, int format, int samples, int width, int height)
    {
        uint buffer;
        (*GenRenderbuffers)(1, &buffer);
        (*BindRenderbuffer)(Buffer, buffer);
        (*RenderbufferStorageMultisample)(Buffer, samples, format, width, height);
        (*FramebufferRenderbuffer)(Target, part, Buffer, buffer);
        return buffer;
    }

    public static void DeleteBuffer(uint buffer) => (*DeleteRenderbuffers)(1, &buffer);

    /// <summary>Makes a plain picture of one with several samples for each pixel; the plain one stays in use.</summary>
    public static void Resolve(uint from, uint to, int width, int height)
    {
        Rlgl.BindFramebuffer(ReadTarget, from);
        Rlgl.BindFramebuffer(DrawTarget, to);
        (*BlitFramebuffer)(0, 0, width, height, 0, 0, width, height, ColorBits, Nearest);
    }

    /// <summary>There is a variable for each function, which is filled anew whenever a window opens: the next one may find it elsewhere.</summary>
    private static nint Find(string name) => NativeLibrary.GetExport(Library, $"glad_{name}");
}
