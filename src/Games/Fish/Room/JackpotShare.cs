using System.Globalization;
using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>Tells how much of the jackpot the player's gun would take.</summary>
public sealed class JackpotShare(Node root, RoomPlay play, TimeSpan rise) : View(root)
{
    private readonly Label rate = root.Get<Label>("ratiusJackpot");

    protected override void OnCreated()
    {
        Follow(play.JackpotRate, value => rate.Text = string.Create(CultureInfo.InvariantCulture, $"{(float)value}%"));
        var share = Node.Get("currentjackpotValue").Add<RollingNumber>();
        Follow(play.JackpotShare, amount => share.RiseTo(amount, rise));
    }
}
