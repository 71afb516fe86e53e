using HoaDang.Protocol;

namespace HoaDang.PracticeServers;

/// <summary>How a practice server is to run; the defaults serve one player's own machine.</summary>
public sealed record PracticeServerOptions
{
    /// <summary>Where accounts and jackpots are kept; null forgets them at the end.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The folder with the version list and the packages; null offers none.</summary>
    public string? PackageFolder { get; init; }

    /// <summary>Sees to it that a file of that folder is whole, before it is sent.</summary>
    public Action<string> MendPackage { get; init; } = static _ => { };

    public required TimeProvider Clock { get; init; }

    /// <summary>Makes chance repeatable.</summary>
    public int? Seed { get; init; }

    /// <summary>Seals the addresses in the lookup's reply; the client needs the same.</summary>
    public string PassPhrase { get; init; } = TextCipher.PracticePassPhrase;

    /// <summary>Ten characters in front of every sealed address.</summary>
    public string CipherSalt { get; init; } = TextCipher.PracticeSalt;
}
