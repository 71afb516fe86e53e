using System.Security.Cryptography;

namespace HoaDang.PracticeServers.Accounts;

/// <summary>A password as it may be stored: salted, and slow to guess.</summary>
public sealed record SecretHash(byte[] Salt, byte[] Hash, int Rounds)
{
    private const int CurrentRounds = 100_000;

    public static SecretHash Of(string secret)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return new(salt, Derive(secret, salt, CurrentRounds), CurrentRounds);
    }

    public bool Matches(string secret) =>
        CryptographicOperations.FixedTimeEquals(Hash, Derive(secret, Salt, Rounds));

    private static byte[] Derive(string secret, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(secret, salt, rounds, HashAlgorithmName.SHA256, 32);
}
