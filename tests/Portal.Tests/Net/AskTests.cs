using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Serving;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Net;

public sealed class AskTests : ILinkServer, ILinkSession
{
    private readonly ManualClock clock = new();
    private readonly Stage stage;
    private readonly QuietHost host = new();
    private readonly HubClient hub;
    private readonly List<string> seen = [];
    private ILinkClient? client;

    public AskTests()
    {
        stage = Stage.Headless(clock);
        var link = new ServerLink(LinkProfile.Hub, host, () => new InProcessPeer(this), clock);
        hub = new(link, host, new UserSession(clock), new ClientIdentity("device", 3, "2.0.14"), clock);
        hub.Connect();
        hub.Service();
    }

    [Fact]
    public void AnswersReachThoseWhoAskedInOrderAndOnlyWhileTheyAreThere()
    {
        var (first, second) = (AddView("first"), AddView("second"));
        Ask(first);
        Ask(second);
        Ask(null);
        first.Node.Active = false;
        Assert.Equal(AskCover.Small, host.Shown);

        Answer("a");
        Answer("b");
        Answer("c");
        Answer("d");

        Assert.Equal(["second b", "nobody c"], seen);
        Assert.Equal((AskCover.None, 0), (host.Shown, host.Told.Count));
    }

    [Theory]
    [InlineData("refused", null)] // The refusal itself is read.
    [InlineData("ended", null)] // The client itself has left.
    [InlineData("lost", null)] // The link tells of it, and comes back.
    [InlineData("lost for good", "FP_NOT_LOAD_INFO")]
    [InlineData("late", "FP_NOT_LOAD_INFO")]
    [InlineData("unreadable", "FP_NOT_LOAD_INFO")]
    public void WaitingEndsHoweverItGoes(string how, string? told)
    {
        Ask(AddView("view"));
        switch (how)
        {
            case "refused":
                Reply(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, new() { [1] = "No." });
                break;
            case "ended":
                hub.Disconnect();
                break;
            case "lost" or "lost for good":
                host.WantsConnection = how == "lost";
                ((InProcessPeer)client!).Inbox.Add(LinkStatus.ReceiveFailure);
                break;
            case "late":
                clock.Advance(16.Seconds());
                break;
            default:
                Reply(HubServerCode.MSG_SERVER_SET_NICK_NAME_SUCCESS, new() { [1] = 5 });
                break;
        }

        hub.Service();
        clock.Advance(16.Seconds());
        hub.Service();
        Answer("late");

        Assert.Equal(["view ended"], seen);
        Assert.Equal(told is null ? [] : [told], host.Told);
        Assert.Equal(AskCover.None, host.Shown);
    }

    [Fact]
    public void WhatSeemedToBeARefusalCostsNoAnswer()
    {
        var view = AddView("view");
        Ask(view);
        Reply(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, new() { [1] = "Happy new year!" });
        Ask(view);
        Answer("a");
        Answer("b");

        Assert.Equal(["view ended", "view a", "view b"], seen);
    }

    [Fact]
    public void WithoutAConnectionThePlayerHearsItAtOnce()
    {
        hub.Disconnect();
        Ask(null);
        Assert.Equal(["nobody ended"], seen);
        Assert.Equal(["CONNECTION_LOST"], host.Told);
    }

    ILinkSession ILinkServer.Open(ILinkClient client)
    {
        this.client = client;
        return this;
    }

    void ILinkSession.Receive(Operation request)
    {
    }

    void ILinkSession.Closed()
    {
    }

    private Popup AddView(string name) => new(stage.Root.AddChild(name));

    private void Ask(Popup? asker)
    {
        var name = asker?.Node.Name ?? "nobody";
        hub.Ask(
            asker,
            HubRequestCode.MSG_CLIENT_SET_NICK_NAME,
            (NickNameSet answer) => seen.Add($"{name} {answer.Name}"),
            Waiting.Usual with { Ended = () => seen.Add($"{name} ended") });
    }

    private void Answer(string name) => Reply(HubServerCode.MSG_SERVER_SET_NICK_NAME_SUCCESS, new NickNameSet(name, true).Write());

    private void Reply(HubServerCode code, ParameterTable table)
    {
        table[ProtocolTags.RESPONSE_TAG] = code;
        if (hub.IsConnecting)
            client!.Send(new(ProtocolTags.OPERATION_CODE, table));
        hub.Service();
    }

    private sealed class Popup(Node root) : View(root);
}
