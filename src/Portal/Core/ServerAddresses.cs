using System.Security.Cryptography;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Core;

/// <summary>Where the client finds its servers.</summary>
/// <param name="Client">The client's own address as the lookup saw it; it goes with every request to the hub.</param>
/// <param name="BundleBaseUrl">The folder that holds the version list and the packages.</param>
public sealed record ServerAddresses(string Client, string Hub, string Fish, string Fish3D, string BundleBaseUrl)
{
    /// <summary>Whether nobody on the way can change what an address answers: it has TLS or never leaves this machine.</summary>
    public static bool IsSafe(Uri address) =>
        address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    /// <exception cref="InvalidDataException">An address is missing, unsafe, or enciphered with another pass phrase.</exception>
    public static ServerAddresses Read(IpCustom reply, ClientSettings settings)
    {
        if (reply.Ip.Length == 0 || reply.Server.Length == 0 || reply.Bundle.Length == 0)
            throw new InvalidDataException("The address lookup names no client address, no hub or no packages.");

        var bundle = Open(reply.Bundle) + settings.BundleFolder;
        if (!Uri.TryCreate(bundle, UriKind.Absolute, out var packages) || !IsSafe(packages))
            throw new InvalidDataException($"Packages aren't fetched from {bundle}; they need https.");

        return new(
            reply.Ip,
            settings.BuildType == BUILD_TYPE.TEST ? settings.TestServerAddress : Open(reply.Server),
            Open(reply.BancaServer),
            Open(reply.Banca3dServer),
            bundle);

        string Open(string text)
        {
            try
            {
                return text.Length == 0 ? "" : TextCipher.Decrypt(text, settings.PassPhrase);
            }
            catch (Exception problem) when (problem is FormatException or CryptographicException)
            {
                throw new InvalidDataException("The address lookup was enciphered with another pass phrase.", problem);
            }
        }
    }
}
