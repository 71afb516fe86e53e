using System.Text.Json;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Net;

/// <summary>
/// Speaks with the web service of "Cá Kiếm", which also sells coin packs for the portal. It names the addresses of its calls itself,
/// in the configuration that comes first.
/// </summary>
/// <remarks>A failure is told as the key of a text for the player.</remarks>
public sealed class GameServiceClient(MyConnector web)
{
    private const string NoAnswer = "FP_GET_DATA_FAIL";

    private readonly List<(Action<ConfigUrlModel> Known, Action<string> Failed)> waiting = [];

    /// <summary>Where the configuration is; null until the servers are found.</summary>
    public Uri? ConfigUrl { get; set; }

    /// <summary>What the service has said last; null until it has.</summary>
    public State<ConfigUrlModel?> Config { get; } = new(null);

    /// <summary>Where a deployment has its configuration.</summary>
    /// <param name="lookup">The address lookup. A client without a site of its own plays on this machine, where the service stands beside the lookup.</param>
    public static Uri ConfigUrlOf(ClientSettings settings, Uri lookup)
    {
        var path = settings.BuildType == BUILD_TYPE.TEST ? "/GameServer/api/config/getconfigurl" : "/gameserver/api/config/getconfigurl";
        return settings.DomainName == new ClientSettings().DomainName ? new(lookup, path) : new($"https://{settings.DomainName}{path}");
    }

    /// <summary>Asks for the configuration. Whoever asks while an answer is on its way gets the same one.</summary>
    public void RequestConfig(Action<ConfigUrlModel> known, Action<string> failed)
    {
        waiting.Add((known, failed));
        if (waiting.Count > 1)
            return;
        Call<ConfigUrlModel>($"{ConfigUrl}", web.GetDataNoParam, reply =>
        {
            if (reply is { Code: 0, DataResponse: { } config })
            {
                Config.Value = config;
                Finish(asker => asker.Known(config));
            }
            else
            {
                Finish(asker => asker.Failed(reply.Messenger.Length > 0 ? reply.Messenger : NoAnswer));
            }
        }, text => Finish(asker => asker.Failed(text)));
    }

    /// <summary>Hands on the configuration that is known, or asks for it.</summary>
    public void WithConfig(Action<ConfigUrlModel> known, Action<string> failed)
    {
        if (Config.Value is { } config)
            known(config);
        else
            RequestConfig(known, failed);
    }

    /// <summary>Calls an address that the service has named, if it is safe.</summary>
    /// <param name="call">Makes the call, with its form.</param>
    public static void Call<T>(string address, Action<Uri, Action<ResponseData>> call, Action<ResponseModel<T>> answered, Action<string> failed)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var url) || !ServerAddresses.IsSafe(url))
        {
            Log.Warn("http", address.Length == 0 ? "The service names no address for this call." : "The service names an address without TLS; it isn't called.");
            failed(NoAnswer);
            return;
        }

        call(url, reply =>
        {
            if (reply.ErrorCode != 0)
            {
                // The log has the reason.
                failed(reply.ErrorMessage == ResponseData.ConnectionLost ? reply.ErrorMessage : NoAnswer);
                return;
            }

            ResponseModel<T> answer;
            try
            {
                answer = ServerJson.Read<ResponseModel<T>>(reply.Data);
            }
            catch (JsonException problem)
            {
                Log.Warn("http", $"The answer of {url.AbsolutePath} can't be read. {problem.Message}");
                failed(NoAnswer);
                return;
            }

            answered(answer);
        });
    }

    private void Finish(Action<(Action<ConfigUrlModel> Known, Action<string> Failed)> tell)
    {
        var askers = waiting.ToArray();
        waiting.Clear();
        foreach (var asker in askers)
            tell(asker);
    }
}
