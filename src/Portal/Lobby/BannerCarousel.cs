using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>Turns through the server's banners; a click follows the link of the one that is seen.</summary>
public sealed class BannerCarousel(Node root, PortalContext portal, Action<string> follow) : View(root)
{
    private static readonly Vector2 Folded = new(0, 1);
    private static readonly TimeSpan FlipTime = TimeSpan.FromSeconds(0.1);
    private static readonly TimeSpan ShowTime = TimeSpan.FromSeconds(5);

    private readonly Button slot = root.Get<Button>("banner1");
    private readonly Image picture = root.Get<Image>("banner1");
    private IReadOnlyList<Banner> banners = [];
    private Banner? shown;
    private int index;
    private TimeSpan changed;
    private Routine? flip;

    /// <summary>Begins with the first banner of a list; an empty list changes nothing.</summary>
    public void LoadListInfoBanner(IReadOnlyList<Banner> list)
    {
        if (list.Count == 0 || portal.Config.FeatureConfig.BannerFeature != FEATURE_STATUS.Open)
            return;
        banners = list;
        slot.Interactable = true;
        ShowFrom(0);
    }

    protected override void OnCreated()
    {
        slot.Clicked += () =>
        {
            if (shown is not null)
                follow(shown.LinkAction);
        };
        Node.Get<Button>("btnNext").Clicked += () => ShowFrom(index + 1);
        Node.Get<Button>("btnback").Clicked += () => ShowFrom(index - 1);
    }

    protected override void OnFrame()
    {
        if (banners.Count > 1 && Clock.Now - changed > ShowTime)
            ShowFrom(index + 1);
    }

    private void ShowFrom(int next)
    {
        changed = Clock.Now;
        if (banners.Count == 0)
            return;

        index = (next + banners.Count) % banners.Count;
        var wanted = banners[index];
        // The old banner stays until the new one has come.
        portal.Lobby.Pictures.Get(wanted.LinkImage, sprite =>
        {
            if (sprite is null || !Live || wanted != banners[index])
                return;
            flip?.Stop();
            flip = Start(FlipTo(wanted, sprite));
        });
    }

    private IEnumerable<Wait> FlipTo(Banner banner, Sprite sprite)
    {
        // Until the first one has come, a picture without words is seen.
        if (shown is not null)
            yield return Wait.For(picture.Node.TweenScale(Folded, FlipTime).Ease(Ease.Linear));
        (picture.Sprite, shown) = (sprite, banner);
        yield return Wait.For(picture.Node.TweenScale(1, FlipTime).Ease(Ease.Linear));
    }
}
