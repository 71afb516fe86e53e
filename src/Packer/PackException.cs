namespace HoaDang.Packer;

/// <summary>Something in the assets is wrong; the message says where and what is expected.</summary>
public sealed class PackException(string message) : Exception(message)
{
    public PackException(string file, int line, string problem)
        : this($"{file}({line}): {problem}")
    {
    }
}
