using System.Runtime.InteropServices;
using Raylib_cs;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>Functions of the graphics library that the window's library has loaded but doesn't offer.</summary>
internal static unsafe class Gl
{
    private const int Texture2D = 0x0DE1;
    private const int Rgba = 0x1908;
    private const int UnsignedByte = 0x1401;

    private static readonly delegate* unmanaged[Stdcall]<int, int, int, int, int, int, int, int, void*, void> TexSubImage2D =
        (delegate* unmanaged[Stdcall]<int, int, int, int, int, int, int, int, void*, void>)Find("glTexSubImage2D");

    /// <summary>Fills some rows of a texture, or of one of its smaller copies.</summary>
    public static void UpdateRows(uint texture, int level, int width, int first, int count, ReadOnlySpan<byte> rgba)
    {
        Rlgl.EnableTexture(texture);
        fixed (byte* pixels = rgba)
            TexSubImage2D(Texture2D, level, 0, first, width, count, Rgba, UnsignedByte, pixels);
        Rlgl.DisableTexture();
    }

    /// <summary>There is a variable for each function, which is filled when the window opens.</summary>
    private static nint Find(string name) =>
        *(nint*)NativeLibrary.GetExport(NativeLibrary.Load(Raylib.NativeLibName, typeof(Raylib).Assembly, null), $"glad_{name}");
}
