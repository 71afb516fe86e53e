using System.Runtime.InteropServices;

namespace HoaDang.Stages.Packages;

/// <summary>
/// The pixels of a sheet, and behind them its smaller copies. They lie outside of the collector's memory: such large pieces
/// would make it stop the program.
/// </summary>
internal sealed unsafe class SheetPixels : IDisposable
{
    private readonly int length;
    private void* memory;

    /// <exception cref="InvalidDataException">The picture is broken.</exception>
    public SheetPixels(int width, int height, PicturePainter paint)
    {
        length = Mipmaps.Bytes(width, height);
        memory = NativeMemory.AllocZeroed((nuint)length);
        paint(Bytes[..(width * height * 4)]);
        Mipmaps.Build(Bytes, width, height);
    }

    ~SheetPixels() => Free();

    public Span<byte> Bytes => new(memory, length);

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    private void Free()
    {
        NativeMemory.Free(memory);
        memory = null;
    }
}
