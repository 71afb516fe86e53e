using System.Runtime.InteropServices;

namespace HoaDang.Stages.Packages;

/// <summary>
/// The pixels of a sheet, and behind them its smaller copies. They lie outside of the collector's memory: such large pieces
/// would make it stop the program.
/// </summary>
internal sealed unsafe partial class SheetPixels : IDisposable
{
    /// <summary>The C library's name for the size from which on a block goes back to the system as soon as it is free.</summary>
    private const int LargeBlockSetting = -3;

    private const int LargeBlock = 4 << 20;

    private readonly int length;
    private void* memory;

    // Otherwise it raises that size with each block that it frees, until it keeps them all.
    static SheetPixels()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetMemoryOption(LargeBlockSetting, LargeBlock);
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library, which gives them back anyway.
        }
    }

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

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetMemoryOption(int option, int value);

    private void Free()
    {
        NativeMemory.Free(memory);
        memory = null;
    }
}
