using System.Security.Cryptography;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Core;

/// <summary>Where the client finds its servers.</summary>
/// <param name="Client">The client's own address as the lookup saw it; it goes with every request to the hub.</param>
/// <param name="BundleBaseUrl">The folder that holds the version list and the packages.</param>
public sealed record ServerAddresses(string Client, string Hub, string Fish, string Fish3D, string BundleBaseUrl)
{
    /// <exception cref="InvalidDataException">The reply lacks an address, or was enciphered with another pass phrase.</exception>
    public static ServerAddresses Read(IpCustom reply, ClientSettings settings)
    {
        if (reply.Ip.Length == 0 || reply.Server.Length == 0 || reply.Bundle.Length == 0)
            throw new InvalidDataException("The address lookup names no client address, no hub or no packages.");

        return new(
            reply.Ip,
            settings.BuildType == BUILD_TYPE.TEST ? settings.TestServerAddress : Open(reply.Server),
            Open(reply.BancaServer),
            Open(reply.Banca3dServer),
            Open(reply.Bundle) + settings.BundleFolder);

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
