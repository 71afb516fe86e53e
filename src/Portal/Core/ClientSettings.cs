using HoaDang.Protocol;

namespace HoaDang.Portal.Core;

/// <summary>Everything that belongs to a deployment rather than to the program; the values here serve the practice server.</summary>
public sealed record ClientSettings
{
    public BUILD_TYPE BuildType { get; init; } = BUILD_TYPE.REAL;

    /// <summary>Where the client asks for the addresses of its servers; null starts the practice server and asks that.</summary>
    public Uri? LookupUrl { get; init; }

    /// <summary>The hub of a <see cref="BUILD_TYPE.TEST"/> build, whatever the lookup says.</summary>
    public string TestServerAddress { get; init; } = "127.0.0.1:4530";

    /// <summary>The provider (merchant) that players of this client belong to.</summary>
    public int ProviderId { get; init; } = 1;

    public string Version { get; init; } = "2.0.14";

    /// <summary>The version of "Cá Kiếm", which its own service may find too old.</summary>
    public string FishVersion { get; init; } = "1.0.3";

    /// <summary>The folder of the current package set below the address that the lookup names.</summary>
    public string BundleFolder { get; init; } = "1.0.11/";

    /// <summary>The site named in the "domain" header of the client's HTTP calls.</summary>
    public string DomainName { get; init; } = "localhost";

    public string CookieName { get; init; } = ".localhost";

    /// <summary>By this the social network knows the portal.</summary>
    public string FacebookAppId { get; init; } = "";

    /// <summary>Opens the server addresses of the lookup's reply.</summary>
    public string PassPhrase { get; init; } = TextCipher.PracticePassPhrase;

    public PreferenceSeal PreferenceSeal { get; init; } = new();

    /// <summary>Whether the program tells what it does, not only what goes wrong.</summary>
    public bool DebugLogEnabled { get; init; }
}

/// <summary>What goes into the check records of stored preferences; a change makes every stored value read as its default.</summary>
public sealed record PreferenceSeal
{
    public string Salt { get; init; } = "sen-trang+ho-tay/27!";

    public IReadOnlyList<string> KeyTable { get; init; } =
    [
        "q8#Lantern.rises.01a",
        "Wv2:paper-boat=Drift",
        "m!4rket_of_Night%c7x",
        "9t^Drum&bamboo*flute",
        "Zk3;river~Moon-gate?",
        "e5@Silk+thread|Loom0",
    ];
}
