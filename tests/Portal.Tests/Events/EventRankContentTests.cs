using HoaDang.Portal.Core;
using HoaDang.Portal.Events;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Portal.Tests.Events;

public sealed class EventRankContentTests
{
    [Fact]
    public async Task ItsColumnsComeWithTheData()
    {
        await using var visit = new LobbyVisit();
        var (portal, player) = (visit.Portal, visit.Player);
        var node = portal.Templates.Build(PrefabControl.EventRankingPrefab, portal.MiniGames.Root);
        var ranking = new EventRankContent(node);
        var place = Column("place", -280, "Hạng");
        var name = Column("name", 0, "Người chơi");

        ranking.ShowRankingDetail(new() { Title = "Đua top", ListContent = [place, name, Column("sum", 250, "Xu")] }, ["place", "sum", "name"], ["1,500,lan_anh"]);
        Assert.Equal(["Hạng", "Người chơi", "Xu"], Texts("Header"));
        Assert.Equal(["1", "lan_anh", "500"], Texts("ContentElement"));
        Assert.False(node.Get("TopRanking/Pages/BtnNextPage").Shown);

        ranking.ShowRankingDetail(new() { ListContent = [name, place] }, ["place", "name"], [.. Enumerable.Range(1, 11).Select(static row => $"{row},lan{row}")]);
        player.Click("TopRanking/Pages/BtnNextPage");
        Assert.Equal(["lan11", "11"], Texts("ContentElement"));
        Assert.Empty(TextCheck.Faults(node));

        string[] Texts(string part)
        {
            player.Run(0.1.Seconds());
            return [.. node.Get($"TopRanking/{part}").AllBelow<Label>().Where(static label => label.Node.Shown).Select(static label => label.Text)];
        }
    }

    private static EventRankDetailData Column(string name, int x, string heading) => new()
    {
        ContentObjectName = name,
        HeaderName = heading,
        HeaderPosX = x,
        ContentPosX = x,
        HeaderSizeX = 150,
        HeaderSizeY = 30,
        ContentSizeX = 150,
        ContentSizeY = 30,
    };
}
