using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Where a player writes to the others, at most once a second.</summary>
/// <param name="shortest">A text with fewer letters stays in the field.</param>
internal sealed class FishTalkField(InputField input, Button send, int shortest, Action<string> say) : View(input.Node)
{
    private static readonly TimeSpan Pause = 1.Seconds();

    private TimeSpan? said;

    protected override void OnCreated()
    {
        send.Clicked += Send;
        input.Submitted += _ =>
        {
            Send();
            input.Focus();
        };
    }

    private void Send()
    {
        if (input.Text.Length < shortest || Clock.Now - said < Pause)
            return;
        said = Clock.Now;
        say(input.Text);
        input.Text = "";
    }
}
