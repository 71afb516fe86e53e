using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Net;

public sealed class ReplyRouterTests
{
    private readonly ReplyRouter<FishServerCode> router = new("fish", ProtocolTags.CTP_TAG);
    private readonly List<string> ran = [];

    [Fact]
    public void HandlersRunInOrderEvenWhenOneFails()
    {
        router.On(FishServerCode.MST_SERVER_MINIPOKER_SPIN_RESPONSE, reply => ran.Add($"{reply.Int(1)} coins"));
        router.On(FishServerCode.MST_SERVER_MINIPOKER_SPIN_RESPONSE, _ => throw new InvalidOperationException("a fault of ours"));
        router.On(FishServerCode.MST_SERVER_MINIPOKER_SPIN_RESPONSE, _ => ran.Add("mini game"));

        router.Handle(new() { [200] = 31 });
        router.Handle(new() { [200] = 31, [1] = 5 });

        Assert.Equal(["mini game", "5 coins", "mini game"], ran);
    }

    [Fact]
    public void AHandlerIsPassedOverOnOtherScreens()
    {
        var inRoom = false;
        router.On(FishServerCode.MST_SERVER_PING, _ => ran.Add("ping"), when: () => inRoom);

        router.Handle(new() { [200] = 9 });
        inRoom = true;
        router.Handle(new() { [200] = 9 });

        Assert.Single(ran);
    }

    [Fact]
    public void AViewHearsRepliesWhileItIsShown()
    {
        var stage = Stage.Headless(new ManualClock());
        router.On(FishServerCode.MST_SERVER_PING, _ => Open("first"));
        router.Handle(new() { [200] = 9 });
        Assert.Equal([], ran); // It opened at this reply, and hears the next one.

        router.Handle(new() { [200] = 9 });
        stage.Root.Get("first").Active = false;
        router.Handle(new() { [200] = 9 });
        stage.Root.Get("first").DestroyNow();
        router.Handle(new() { [200] = 9 });

        Assert.Equal(["first"], ran);

        void Open(string name)
        {
            if (stage.Root.Find(name) is null)
                router.On(FishServerCode.MST_SERVER_PING, new Popup(stage.Root.AddChild(name)), _ => ran.Add(name));
        }
    }

    private sealed class Popup(Node root) : View(root);
}
