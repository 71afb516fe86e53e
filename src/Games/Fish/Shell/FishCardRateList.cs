using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Tells what the phone cards of each network bring.</summary>
public sealed class FishCardRateList(Node root, State<IReadOnlyList<FishCardRate>> rates) : View(root)
{
    private static readonly Color Plain = Color.Parse("#B9C8FF");
    private static readonly Color More = Color.Parse("#9CF08A");

    private readonly FishNetworks networks = new(root.Get("NSP"));
    private readonly RecordList<FishCardRate> list = new(root, static (row, rate) =>
    {
        row.Get<Label>("TextCard").Text = Money.Format(rate.CardAmount);
        var bonus = row.Get<Label>("TextBonus");
        bonus.Text = string.Create(CultureInfo.InvariantCulture, $"{rate.BonusPercent:0.##}%");
        bonus.Tint = rate.BonusPercent > 0 ? More : Plain;
        row.Get<Label>("textTelco").Markup = Money.Coloured(rate.GoldBonus);
    });

    protected override void OnCreated()
    {
        networks.Changed += Show;
        Follow(rates, all =>
        {
            networks.Open([.. all.Select(static rate => rate.Network).Distinct()]);
            Show();
        });
    }

    private void Show() => list.Show([.. rates.Value.Where(rate => rate.Network == networks.Chosen)]);
}
