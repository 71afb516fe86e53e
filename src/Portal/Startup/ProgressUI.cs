using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Startup;

/// <summary>Shows how far the packages have come that the program starts with.</summary>
public sealed class ProgressUI(Node root, PortalContext portal) : View(root)
{
    private readonly Image bar = root.Get<Image>("ProgressLoading/fill");
    private readonly Label percent = root.Get<Label>("TextLoading");
    private int total = 1;
    private int finished;
    private PackageLoad? running;

    public void SetTotalAssetDownload(int count) => (total, finished, running) = (count, 0, null);

    /// <summary>Follows the load of the next package.</summary>
    public void Follow(PackageLoad load) => running = load;

    public void LoadAssetSuccess() => (finished, running) = (finished + 1, null);

    protected override void OnFrame()
    {
        var share = (finished + (running?.Progress ?? 0)) / total;
        bar.Amount = share;
        percent.Markup = string.Create(
            CultureInfo.InvariantCulture, $"{portal.Texts.Get("UI_LOADING_LANTERNS")} <color=#FFE27A>({(int)(100 * share)}/100%)</color>");
    }
}
