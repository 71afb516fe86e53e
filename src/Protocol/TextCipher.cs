using System.Security.Cryptography;
using System.Text;

namespace HoaDang.Protocol;

/// <summary>Enciphers the server addresses that the address lookup hands out.</summary>
/// <remarks>
/// The text is Base64 of ten salt bytes in clear, followed by DES-CBC blocks. It hides addresses from a casual look and
/// protects nothing: a client must trust its server because of TLS, not because of this.
/// </remarks>
public static class TextCipher
{
    public const int SaltLength = 10;

    /// <summary>What the practice server and a client use with each other unless a deployment sets its own.</summary>
    public const string PracticePassPhrase = "5f1c9a27d3e84b06a1b7c45e90f2d83b";
    public const string PracticeSalt = "denhoa2026";

    private const int BlockLength = 8;
    private const int Iterations = 555;

    public static string Encrypt(string plainText, string passPhrase, string salt)
    {
        var saltBytes = Encoding.UTF8.GetBytes(salt);
        if (saltBytes.Length != SaltLength)
            throw new ArgumentException($"The salt must be {SaltLength} bytes long.", nameof(salt));

        using var des = Create(passPhrase, saltBytes);
        byte[] sealedText = [.. saltBytes, .. des.EncryptCbc(Encoding.UTF8.GetBytes(plainText), des.IV)];
        return Convert.ToBase64String(sealedText);
    }

    /// <exception cref="FormatException">The text isn't Base64, or is shorter than its salt.</exception>
    /// <exception cref="CryptographicException">The text is damaged or was made with another pass phrase.</exception>
    public static string Decrypt(string cipherText, string passPhrase)
    {
        var bytes = Convert.FromBase64String(cipherText);
        if (bytes.Length < SaltLength) throw new FormatException("The enciphered text is shorter than its salt.");

        using var des = Create(passPhrase, bytes[..SaltLength]);
        return Encoding.UTF8.GetString(des.DecryptCbc(bytes.AsSpan(SaltLength), des.IV));
    }

#pragma warning disable CA5351 // The format that deployed lookup services speak.
    private static DES Create(string passPhrase, byte[] salt)
    {
        var des = DES.Create();
        des.Key = Rfc2898DeriveBytes.Pbkdf2(passPhrase, salt, Iterations, HashAlgorithmName.SHA1, BlockLength);
        des.IV = salt[..BlockLength];
        return des;
    }
#pragma warning restore CA5351
}
