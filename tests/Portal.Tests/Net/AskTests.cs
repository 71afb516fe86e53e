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
    private readonly List<HubRequestCode> requests = [];
    private ILinkClient? client;

    public AskTests()
    {
        stage = Stage.Headless(clock);
        var link = new ServerLink(LinkProfile.Hub, host, () => new InProcessPeer(this), clock);
        hub = new(link, host, static () => new(new ManualClock()), new ClientIdentity("device", 3, "2.0.14"), clock);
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
    [InlineData("refused", NoAnswer.Refused, null, null)] // The refusal itself is read.
    [InlineData("perhaps refused", NoAnswer.Refused, null, "COINS_UNSURE")]
    [InlineData("ended", NoAnswer.Unknown, null, null)] // The client itself has left.
    [InlineData("lost", NoAnswer.Unknown, null, "COINS_UNSURE")] // The link tells of it, and comes back.
    [InlineData("lost for good", NoAnswer.Unknown, "FP_NOT_LOAD_INFO", "COINS_UNSURE")]
    [InlineData("late", NoAnswer.Unknown, "FP_NOT_LOAD_INFO", "COINS_UNSURE")]
    [InlineData("unreadable", NoAnswer.Unknown, "FP_NOT_LOAD_INFO", "COINS_UNSURE")]
    public void WhoAsksHearsHowItEnds(string how, NoAnswer end, string? told, string? toldOfCoins)
    {
        foreach (var waiting in (Waiting[])[Waiting.Usual, Waiting.ForCoins])
        {
            var isSure = waiting == Waiting.Usual || how == "refused";
            host.Told.Clear();
            seen.Clear();
            hub.Connect();
            hub.Service();
            Ask(AddView("view"), waiting);
            switch (how)
            {
                case "refused" or "perhaps refused":
                    Reply(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, new ServerMessage(
                        "No.", default, how == "refused" ? HubRequestCode.MSG_CLIENT_SET_NICK_NAME : null).Write());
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

            var text = isSure ? told : toldOfCoins;
            Assert.Equal([$"view {(isSure ? end : NoAnswer.Unknown)}"], seen.Take(1));
            Assert.DoesNotContain("view late", waiting.LeavesDoubt ? seen : []);
            Assert.Equal(text is null ? [] : [text], host.Told);
            Assert.Equal(AskCover.None, host.Shown);
            hub.Disconnect();
        }
    }

    /// <summary>Some leave the answer to the handlers, which can't do anything with this one either.</summary>
    [Fact]
    public void WhoDoesNotLookAtTheAnswerHearsThatItCannotBeRead()
    {
        hub.Ask<NickNameSet>(null, HubRequestCode.MSG_CLIENT_SET_NICK_NAME, waiting: Waiting.Usual with { Ended = how => seen.Add($"{how}") });
        Reply(HubServerCode.MSG_SERVER_SET_NICK_NAME_SUCCESS, new() { [1] = 5 });
        Assert.Equal(["Unknown"], seen);
    }

    [Fact]
    public void TooFewCoinsAreANoToWhatCostsSome()
    {
        Ask(AddView("list"));
        Ask(AddView("bet"), Waiting.ForCoins);
        Reply(TooFewCoins.Code, new TooFewCoins("No.").Write());
        Assert.Equal(["bet Refused"], seen);

        // Of two bets, it may be a no to either.
        Ask(AddView("spin"), Waiting.ForCoins);
        Ask(AddView("bet"), Waiting.ForCoins);
        Reply(TooFewCoins.Code, new TooFewCoins("No.").Write());
        Answer("a");
        Answer("b");
        Assert.Equal(["bet Refused", "list a", "spin b"], seen);
    }

    [Fact]
    public void WhatSeemedToBeARefusalCostsNoAnswer()
    {
        var view = AddView("view");
        Ask(view);
        Reply(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, new ServerMessage("Happy new year!", default).Write());
        Ask(view);
        Answer("a");
        Answer("b");
        Assert.Equal(["view Refused", "view a", "view b"], seen);

        seen.Clear();
        Ask(view, Waiting.ForCoins);
        Reply(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, new ServerMessage("Happy new year!", default).Write());
        Answer("c");
        Assert.Equal(["view c"], seen);
    }

    /// <summary>A server needn't name what it refuses, as after a wrong code.</summary>
    [Theory]
    [InlineData(AskCover.Small)]
    [InlineData(AskCover.Own)]
    public void APlainTextIsANoUnlessTheAnswerFollows(AskCover cover)
    {
        var view = AddView("view");
        Ask(view, Waiting.ForCoins with { Cover = cover });
        Reply(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, new ServerMessage("No.", ConfirmAction.DEFAULT).Write());
        Assert.Equal(AskCover.None, host.Shown);
        clock.Advance(3.Seconds());
        hub.Service();
        Answer("late"); // It was none: the form must not invite to do the same again.

        Assert.Equal(["view Refused", "view late"], seen);
        Assert.Empty(host.Told);
    }

    [Fact]
    public void AnAnswerGoesToAWindowThatWasOpenedAnewOnlyWhereItDoesNotMatterWhoseItIs()
    {
        foreach (var waiting in (Waiting[])[Waiting.Usual, Waiting.ForCoins])
        {
            var view = AddView("view");
            Ask(view, waiting);
            view.Node.Active = false;
            view.Node.Active = true;
            Ask(view, waiting);
            Answer("first");
            Answer("second");
        }

        Assert.Equal(["view first", "view second", "view second"], seen);
    }

    [Fact]
    public void AnAnswerThatIsLostDelaysNoOther()
    {
        Ask(AddView("first"));
        clock.Advance(16.Seconds());
        hub.Service();
        Ask(AddView("second"));
        Answer("b"); // The first never comes.
        Ask(AddView("third"));
        Reply(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, new ServerMessage("No.", default).Write());
        Assert.Equal(AskCover.None, host.Shown);
        clock.Advance(16.Seconds());
        hub.Service();

        Assert.Equal(["first Unknown", "second b", "third Refused"], seen);
        Assert.Single(host.Told);
    }

    [Fact]
    public void WhatAViewLoadsIsAskedAgainWhenTheLinkIsBack()
    {
        var (open, closed) = (AddView("open"), AddView("closed"));
        Load(open);
        Load(closed);
        Ask(open);
        ((InProcessPeer)client!).Inbox.Add(LinkStatus.ReceiveFailure);
        hub.Service();
        Load(AddView("late")); // While the link is away.
        closed.Node.Active = false;
        Assert.Equal((AskCover.None, 0), (host.Shown, host.Told.Count));
        requests.Clear();

        clock.Advance(30.Seconds()); // However long it takes.
        hub.Service();
        hub.Service();
        client!.Send(new(ProtocolTags.OPERATION_CODE, new() { [ProtocolTags.RESPONSE_TAG] = HubServerCode.MST_SERVER_LOGIN, [1] = """{"AccountId":7}""" }));
        hub.Service();
        Answer("a");
        Answer("b");

        Assert.Equal([HubRequestCode.MSG_CLIENT_RECONNECT, HubRequestCode.MSG_CLIENT_SET_NICK_NAME, HubRequestCode.MSG_CLIENT_SET_NICK_NAME], requests);
        Assert.Equal(["open Unknown", "open a", "late b"], seen);
    }

    [Fact]
    public void ADoubtEndsWithANewLogin()
    {
        Ask(AddView("view"), Waiting.ForCoins);
        Load(AddView("list")); // It is asked again then.
        var before = client;
        clock.Advance(16.Seconds());
        hub.Service();
        hub.Service();
        Assert.NotSame(before, client);
        Assert.Equal(["COINS_UNSURE"], host.Told);
    }

    [Fact]
    public void WithoutAConnectionThePlayerHearsItAtOnce()
    {
        hub.Disconnect();
        Ask(null);
        Assert.Equal(["nobody Refused"], seen);
        Assert.Equal(["CONNECTION_LOST"], host.Told);
    }

    ILinkSession ILinkServer.Open(ILinkClient client)
    {
        this.client = client;
        return this;
    }

    void ILinkSession.Receive(Operation request) => requests.Add((HubRequestCode)request.Table.Int(ProtocolTags.REQUEST_TAG));

    void ILinkSession.Closed()
    {
    }

    private Popup AddView(string name) => new(stage.Root.AddChild(name));

    private void Ask(Popup? asker, Waiting? waiting = null)
    {
        var name = asker?.Node.Name ?? "nobody";
        hub.Ask(
            asker,
            HubRequestCode.MSG_CLIENT_SET_NICK_NAME,
            (NickNameSet answer) => seen.Add($"{name} {answer.Name}"),
            (waiting ?? Waiting.Usual) with { Ended = how => seen.Add($"{name} {how}") });
    }

    private void Load(Popup view) => hub.Load(view, HubRequestCode.MSG_CLIENT_SET_NICK_NAME, (NickNameSet answer) => seen.Add($"{view.Node.Name} {answer.Name}"));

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
