/*
 * Has HarfBuzz walk through a glyph's outline and rebuilds it step by step as a Skia path. Draw
 * passes the native call a table of callbacks, made once and shared, and a handle to a path
 * builder of its own. While that call runs, HarfBuzz calls back into Move, Line, Curve and Close,
 * which find the builder through the handle and add to it. The table keeps nothing about a letter,
 * so the handle alone ties a call to its path.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace HoaDang.Stages.Text;

/// <summary>Takes the outlines of letters from a typeface, y down.</summary>
/// <remarks>The drawing library could do it too, but on some systems it reads every typeface of the machine first.</remarks>
internal static unsafe partial class OutlinePen
{
    /// <summary>
    /// Must be the library that HarfBuzzSharp itself loads, since the font's handle points into
    /// that library's memory.
    /// </summary>
    private const string Library = "libHarfBuzzSharp";

    private static readonly nint Pen = MakePen();

    public static SKPath Draw(Font font, int glyph)
    {
        using var path = new SKPathBuilder();
        // Native code can't hold a managed reference; the handle stands for the builder and keeps
        // it alive until it is freed.
        var paper = GCHandle.Alloc(path);
        DrawGlyph(font.Handle, (uint)glyph, Pen, GCHandle.ToIntPtr(paper));
        // The callbacks run only within the call above, so nothing needs the handle any more;
        // unfreed, it would keep the builder in memory for good.
        paper.Free();
        return path.Detach();
    }

    private static nint MakePen()
    {
        var pen = CreatePen();
        // The zeros mean no data for the callback and nothing to call when the table is destroyed.
        SetMove(pen, &Move, 0, 0);
        SetLine(pen, &Line, 0, 0);
        SetCurve(pen, &Curve, 0, 0);
        SetClose(pen, &Close, 0, 0);
        return pen;
    }

    private static SKPathBuilder PathOf(nint paper) => (SKPathBuilder)GCHandle.FromIntPtr(paper).Target!;

    /// <summary>
    /// HarfBuzz counts y upwards and Skia downwards, so each callback turns the sign: a point at
    /// (100, 700) is drawn at (100, -700).
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Move(nint pen, nint paper, nint state, float x, float y, nint data) => PathOf(paper).MoveTo(x, -y);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Line(nint pen, nint paper, nint state, float x, float y, nint data) => PathOf(paper).LineTo(x, -y);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Curve(nint pen, nint paper, nint state, float overX, float overY, float x, float y, nint data) =>
        PathOf(paper).QuadTo(overX, -overY, x, -y);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Close(nint pen, nint paper, nint state, nint data) => PathOf(paper).Close();

    [LibraryImport(Library, EntryPoint = "hb_draw_funcs_create")]
    private static partial nint CreatePen();

    [LibraryImport(Library, EntryPoint = "hb_draw_funcs_set_move_to_func")]
    private static partial void SetMove(nint pen, delegate* unmanaged[Cdecl]<nint, nint, nint, float, float, nint, void> call, nint data, nint free);

    [LibraryImport(Library, EntryPoint = "hb_draw_funcs_set_line_to_func")]
    private static partial void SetLine(nint pen, delegate* unmanaged[Cdecl]<nint, nint, nint, float, float, nint, void> call, nint data, nint free);

    [LibraryImport(Library, EntryPoint = "hb_draw_funcs_set_quadratic_to_func")]
    private static partial void SetCurve(nint pen, delegate* unmanaged[Cdecl]<nint, nint, nint, float, float, float, float, nint, void> call, nint data, nint free);

    [LibraryImport(Library, EntryPoint = "hb_draw_funcs_set_close_path_func")]
    private static partial void SetClose(nint pen, delegate* unmanaged[Cdecl]<nint, nint, nint, nint, void> call, nint data, nint free);

    [LibraryImport(Library, EntryPoint = "hb_font_draw_glyph")]
    private static partial void DrawGlyph(nint font, uint glyph, nint pen, nint paper);
}
