using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Sets the volumes of music and sounds, which are those of the whole portal.</summary>
public sealed class FishSettingPopup(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    public void Show()
    {
        BaseShow();
        Node.Get<Slider>("Music/Scrollbar").Value = visit.Portal.Audio.Music;
        Node.Get<Slider>("Sound/Scrollbar").Value = visit.Portal.Audio.Sound;
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Bind("Music", visit.Portal.Audio.ChangeValueMusic);
        Bind("Sound", visit.Portal.Audio.ChangeValueSound);
    }

    private void Bind(string name, Action<float> change)
    {
        var (slider, value) = (Node.Get<Slider>($"{name}/Scrollbar"), Node.Get<Label>($"{name}/value"));
        value.Text = TextFormat.FormatNumberRound(slider.Value);
        slider.Changed += volume =>
        {
            change(volume);
            value.Text = TextFormat.FormatNumberRound(volume);
        };
    }
}
