using System.Drawing;

namespace HoaDang.Packer.Pictures;

/// <summary>A picture as pixels: without its clear edges, colours multiplied by alpha.</summary>
/// <param name="Key">Names the content: equal pictures have equal keys.</param>
/// <param name="Full">The size with the clear edges.</param>
/// <param name="Part">What of it is kept.</param>
public sealed record DrawnPicture(string Key, Size Full, Rectangle Part, byte[] Pixels);
