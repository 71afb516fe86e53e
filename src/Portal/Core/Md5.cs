using System.Security.Cryptography;
using System.Text;

namespace HoaDang.Portal.Core;

/// <summary>The digest that servers and stored preferences expect.</summary>
public static class Md5
{
    /// <summary>The digest of a text's UTF-8 bytes as 32 small hexadecimal digits.</summary>
#pragma warning disable CA5351 // The protocol and the stored values fix the digest.
    public static string Hex(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
#pragma warning restore CA5351
}
