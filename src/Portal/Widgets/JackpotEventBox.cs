using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>Tells of the event that multiplies a game's jackpots, room by room. It is there while the event runs.</summary>
/// <param name="glow">Shines behind the jackpot while the next one is multiplied.</param>
public sealed class JackpotEventBox(Node root, Node glow, TextLookup texts) : View(root)
{
    private const string Yellow = "#F6FF60FF";

    private readonly Label multiplier = root.Get<Label>("Image/TextXJackpot");

    public void Show(XHu jackpots, int room)
    {
        Node.Active = jackpots.Status == 1;
        glow.Active = Node.Active && jackpots.Configs.Any(config => config.RoomID == room && config.MultipliesNext);
        foreach (var config in Node.Active ? jackpots.Configs : [])
        {
            if (config.RoomID == room)
                multiplier.Text = string.Create(CultureInfo.InvariantCulture, $"X{config.Multi}");
            if (Node.Find($"boxJackpot{config.RoomID}") is { } box)
                ShowRoom(box, config);
        }
    }

    private void ShowRoom(Node box, XHuConfig room)
    {
        box.Get<Label>("textJackpot").Words = () => room switch
        {
            { IsJackpotEvent: true, IsUnlimit: 1 } => $"<color={Yellow}>{texts.Get("NOT_LIMIT")}</color>",
            { IsJackpotEvent: true } => $"<color={Yellow}>{Count(room.RemainX2)}</color>",
            _ => $"<color={Yellow}>X{room.Multi}</color>{texts.Get(" sau ")}<color={Yellow}>{Count(room.NextX2)}</color>",
        };
        var isUsedUp = room is { IsJackpotEvent: true, MultipliesNext: false };
        box.Get<Image>().Color = isUsedUp ? new Color(128, 128, 128) : Color.White;
    }

    private string Count(int jackpots) => $"{jackpots} {texts.Get(jackpots == 1 ? "JACKPOT_1" : "JACKPOT")}";
}
