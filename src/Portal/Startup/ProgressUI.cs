using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Startup;

/// <summary>Shows how far the packages have come that the program starts with.</summary>
public sealed class ProgressUI(Node root, PortalContext portal) : View(root)
{
    private readonly Image fill = root.Get<Image>("ProgressLoading/fill");
    private readonly Node spark = root.Get("ProgressLoading/spark");
    private readonly Label text = root.Get<Label>("TextLoading");
    private readonly Label version = root.Get<Label>("version");

    /// <param name="share">How much is there, from 0 to 1.</param>
    public void Show(float share)
    {
        fill.Amount = share;
        spark.Position = fill.Node.Position with { X = fill.Node.Position.X + ((share - 0.5f) * fill.Node.Width) };
        text.Markup = string.Create(
            CultureInfo.InvariantCulture, $"{portal.Texts.Get("UI_LOADING_LANTERNS")} <color=#FFE27A>({(int)(100 * share)}/100%)</color>");
    }

    protected override void OnCreated() => version.Words = () => $"{portal.Texts.Get("UI_VERSION")} {portal.Settings.Version}";
}
