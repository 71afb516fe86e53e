using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>The buttons that slide in from the right: out, settings, help, automatic fire.</summary>
/// <param name="openPlace">How far to the right they stand then.</param>
public sealed class SideMenu(Node root, RoomPlay play, FishRoomDoors doors, Action leave, float openPlace) : View(root)
{
    private const float Away = 620;

    private static readonly TimeSpan SlideTime = 0.5.Seconds();

    private readonly Toggle auto = root.Get<Toggle>("boxButton/Group/btnAuto");
    private readonly Node arrow = root.Get("btnShowList/glyph");
    private TimeSpan? slid;
    private bool isOpen;

    protected override void OnCreated()
    {
        Node.Get<Button>("btnShowList").Clicked += Slide;
        Node.Get<Button>("boxButton/Group/btnBack").Clicked += leave;
        Node.Get<Button>("boxButton/Group/btnSetting").Clicked += doors.OpenSettings;
        Node.Get<Button>("boxButton/Group/btnHelp").Clicked += doors.OpenHelp;
        auto.Changed += play.ChangeAuto;
        Follow(play.IsAuto, on => auto.IsOn = on);
    }

    private void Slide()
    {
        if (Clock.Now - slid < SlideTime)
            return;
        slid = Clock.Now;
        isOpen = !isOpen;
        arrow.Scale = new(isOpen ? -1 : 1, 1);
        Node.TweenPosition(new Vector2(isOpen ? openPlace : Away, 0), SlideTime).Ease(Ease.Linear);
    }
}
