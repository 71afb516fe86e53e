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
    private IReadOnlyList<PackageLoad> loads = [];

    /// <summary>Shows the progress of these packages, each as an equal part.</summary>
    public void Follow(IReadOnlyList<PackageLoad> packages) => loads = packages;

    protected override void OnCreated() => version.Text = $"{portal.Texts.Get("UI_VERSION")} {portal.Settings.Version}";

    protected override void OnFrame()
    {
        var share = 0f;
        for (var i = 0; i < loads.Count; i++)
            share += loads[i].Progress / loads.Count;
        if (share == fill.Amount && text.Text.Length > 0)
            return;
        fill.Amount = share;
        spark.Position = fill.Node.Position with { X = fill.Node.Position.X + ((share - 0.5f) * fill.Node.Width) };
        text.Markup = string.Create(
            CultureInfo.InvariantCulture, $"{portal.Texts.Get("UI_LOADING_LANTERNS")} <color=#FFE27A>({(int)(100 * share)}/100%)</color>");
    }
}
