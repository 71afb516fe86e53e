using SkiaSharp;

namespace HoaDang.Stages.Text;

/// <summary>Signs that the typeface doesn't have, as outlines in a square of 1000 units on the baseline, y down.</summary>
internal static class Signs
{
    /// <summary>The numbers of signs follow those that the typeface uses for its letters.</summary>
    public const int FirstGlyph = 1000;

    public const float Units = 1000;

    private static readonly (char Sign, float Advance, string Outline)[] All =
    [
        ('♠', 760, "M380-760C450-640 700-520 700-310C700-190 610-120 520-120C480-120 445-134 420-160C424-90 450-40 500 0H260C310-40 336-90 340-160C315-134 280-120 240-120C150-120 60-190 60-310C60-520 310-640 380-760Z"),
        ('♣', 780, "M390-760C490-760 562-690 562-600C562-560 548-524 524-498C620-506 720-440 720-326C720-226 645-160 556-160C500-160 455-184 428-222C430-120 460-50 510 0H270C320-50 350-120 352-222C325-184 280-160 224-160C135-160 60-226 60-326C60-440 160-506 256-498C232-524 218-560 218-600C218-690 290-760 390-760Z"),
        ('♦', 680, "M340-780C400-640 500-490 620-370C500-250 400-100 340 40C280-100 180-250 60-370C180-490 280-640 340-780Z"),
        ('♥', 800, "M400 10C340-130 60-290 60-520C60-650 150-730 250-730C320-730 375-690 400-630C425-690 480-730 550-730C650-730 740-650 740-520C740-290 460-130 400 10Z"),
        ('\t', 1600, ""),
        ('\r', 0, ""), // Ends lines of texts from some systems, before the usual end.
        ('→', 900, "M520-610L800-350L520-90L455-158L612-304H100V-396H612L455-542Z"),
        ('←', 900, "M380-610L100-350L380-90L445-158L288-304H800V-396H288L445-542Z"),
    ];

    private static readonly SKPath?[] Outlines = new SKPath?[All.Length];

    public static bool TryFind(int letter, out int glyph, out float advance)
    {
        for (var i = 0; i < All.Length; i++)
        {
            if (All[i].Sign != letter)
                continue;

            glyph = FirstGlyph + i;
            advance = All[i].Advance / Units;
            return true;
        }

        glyph = 0;
        advance = 0;
        return false;
    }

    public static SKPath Outline(int glyph) =>
        Outlines[glyph - FirstGlyph] ??= SKPath.ParseSvgPathData(All[glyph - FirstGlyph].Outline);
}
