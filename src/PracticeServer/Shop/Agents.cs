using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Shop;

/// <summary>The agents of the practice server with the house itself, and what it costs to send coins.</summary>
internal static class Agents
{
    public const string PagePath = "/agents";

    private const int Player = -1;

    private static readonly int[] NoPage = [3, 6];

    public static AgentList All { get; } = new(
        [
            Agent(1, "hongsen_dl", "Đại lý Hồng Sen", "Hà Nội"),
            Agent(2, "thuanphat68", "Đại lý Thuận Phát", "Hải Phòng"),
            Agent(3, "minhchau_dl", "Đại lý Minh Châu", "Đà Nẵng"),
            Agent(4, "baoan_xu", "Đại lý Bảo An", "TP. Hồ Chí Minh"),
            Agent(5, "songtrang", "Đại lý Sông Trăng", "Cần Thơ"),
            Agent(6, "giahung99", "Đại lý Gia Hưng", "Nha Trang"),
            Agent(7, "locxuan_dl", "Đại lý Lộc Xuân", "Huế"),
            Agent(8, "phusa_dl", "Đại lý Phù Sa", "An Giang"),
            Agent(9, "haidang_xu", "Đại lý Hải Đăng", "Vũng Tàu"),
        ],
        [Agent(10, "benthuyen", "Đại lý Bến Thuyền", "Hội An")],
        [Agent(11, "tongdaily", "Tổng đại lý Hoa Đăng", "Hà Nội")],
        [
            Rate(Player, Player, 0.05m),
            Rate(Player, 0, 0.01m),
            Rate(Player, 1, 0.02m),
            Rate(Player, 2, 0.03m),
        ]);

    private static AgentInfo House { get; } = Agent(0, "hoadang", Texts.House, "Việt Nam");

    /// <summary>How players reach the house: by a number, and by one page for all else.</summary>
    public static HotConfigModel Contacts(Uri? web)
    {
        var page = web is null ? "" : PageOf(House, web);
        return new() { HotLine = House.PhoneNumber, Fanpage = page, Messager = page };
    }

    /// <summary>The same with the addresses of the agents' pages, which <see cref="WritePage"/> fills.</summary>
    public static AgentList WithPages(Uri? web) => web is null ? All : All with
    {
        First = [.. All.First.Select(agent => NoPage.Contains(agent.AgentId) ? agent : agent with
        {
            Facebook = PageOf(agent, web),
        })],
    };

    /// <summary>An agent's page for the browser; null if nobody has that name.</summary>
    public static string? WritePage(string nickName) => Everybody.Append(House).FirstOrDefault(agent => agent.AgentNickName == nickName) is not { } agent
        ? null
        : $"""
           <!doctype html>
           <html lang="vi"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
           <title>{agent.AgentName}</title>
           <body style="background:#0D1440;color:#E6ECFF;font:18px sans-serif;text-align:center;padding-top:15vh">
           <h1 style="color:#FFD76B">{agent.AgentName}</h1>
           <p>{agent.Address} · {agent.PhoneNumber}</p>
           <p>{(agent == House ? "Máy chủ luyện tập trên máy của bạn." : "Đại lý luyện tập của Hoa Đăng.")} Xu ở đây chỉ để chơi vui, không mua bán và không quy đổi.</p>
           """;

    /// <summary>The same as the fish games tell it.</summary>
    /// <param name="say">Fills in a text in the player's language.</param>
    public static FishAgents ForFishing(Func<string, object[], string> say) => new(
    [
        .. All.First.Select(agent => new AgentInfoModel
        {
            AccountId = agent.AgentId,
            NickName = agent.AgentNickName,
            AgentName = agent.AgentName,
            PhoneNumber = agent.PhoneNumber,
            Address = agent.Address,
            Description = say(Texts.AgentWords, [agent.PhoneNumber, agent.Address]),
        }),
    ]);

    public static IEnumerable<AgentInfo> Everybody => [.. All.First, .. All.Second, .. All.Highest];

    private static string PageOf(AgentInfo agent, Uri web) => new Uri(web, $"{PagePath[1..]}/{agent.AgentNickName}").ToString();

    private static AgentInfo Agent(int id, string nickName, string name, string address) => new()
    {
        AgentId = id,
        AgentNickName = nickName,
        AgentName = name,
        PhoneNumber = $"0900 000 {100 + id}",
        Address = address,
    };

    private static TransferRate Rate(int from, int to, decimal rate) => new() { SenderTier = from, ReceiverTier = to, DisplayRate = rate };
}
