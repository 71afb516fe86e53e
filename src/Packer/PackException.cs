namespace HoaDang.Packer;

/// <summary>Something in the assets is wrong; the message says where and what is expected.</summary>
public sealed class PackException(string file, int line, string message)
    : Exception($"{file}({line}): {message}");
