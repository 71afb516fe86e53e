using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Startup;

/// <summary>Shows how far the packages have come that the program starts with.</summary>
public sealed class ProgressUI(Node root, PortalContext portal) : View(root)
{
    private readonly Image fill = root.Get<Image>("ProgressLoading/fill");
    private readonly Node spark = root.Get("ProgressLoading/spark");
    private readonly Label text = root.Get<Label>("TextLoading");
    private readonly Label version = root.Get<Label>("version");
    private int total = 1;
    private int finished;
    private PackageLoad? running;

    public void SetTotalAssetDownload(int count) => (total, finished, running) = (Math.Max(1, count), 0, null);

    /// <summary>Follows the load of the next package.</summary>
    public void Follow(PackageLoad load) => running = load;

    public void LoadAssetSuccess() => (finished, running) = (finished + 1, null);

    protected override void OnCreated() => version.Text = $"{portal.Texts.Get("UI_VERSION")} {portal.Settings.Version}";

    protected override void OnFrame()
    {
        var share = (finished + (running?.Progress ?? 0)) / total;
        if (share == fill.Amount && text.Text.Length > 0)
            return;
        fill.Amount = share;
        spark.Position = fill.Node.Position with { X = fill.Node.Position.X + ((share - 0.5f) * fill.Node.Width) };
        text.Markup = string.Create(
            CultureInfo.InvariantCulture, $"{portal.Texts.Get("UI_LOADING_LANTERNS")} <color=#FFE27A>({(int)(100 * share)}/100%)</color>");
    }
}
