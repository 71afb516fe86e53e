using HoaDang.Portal.Net;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;

namespace HoaDang.Portal.Lobby;

/// <summary>Fetches pictures that the server names, each once.</summary>
public sealed class RemotePictures(MyConnector web)
{
    private readonly Dictionary<string, Sprite> known = [];

    /// <param name="done">Gets the picture, in this call if it is there already, or nothing if there is none.</param>
    public void Get(string address, Action<Sprite?> done)
    {
        if (known.TryGetValue(address, out var sprite))
            done(sprite);
        else if (Uri.TryCreate(address, UriKind.Absolute, out var url) && url.Scheme is "http" or "https")
            web.GetFile(url, file => done(Read(address, file)));
        else
            done(null);
    }

    // A picture that didn't come is asked for again the next time.
    private Sprite? Read(string address, byte[]? file)
    {
        if (file is null)
            return null;
        try
        {
            var sprite = known[address] = Pictures.Read(address, file);
            _ = sprite.Sheet?.Prepare(); // By the time that it is shown, it can be drawn.
            return sprite;
        }
        catch (InvalidDataException problem)
        {
            Log.Warn("lobby", problem.Message);
            return null;
        }
    }
}
