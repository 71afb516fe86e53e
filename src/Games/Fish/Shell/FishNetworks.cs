using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Lets the player choose a phone network. One is always chosen, if there is any.</summary>
public sealed class FishNetworks(Node root) : View(root)
{
    private static readonly (TELCO_TYPE Network, string Button)[] All =
        [(TELCO_TYPE.VIETTEL, "Vt"), (TELCO_TYPE.MOBIFONE, "Mb"), (TELCO_TYPE.VINAPHONE, "Vn")];

    public event Action? Changed;

    public TELCO_TYPE Chosen { get; private set; }

    /// <summary>Offers these networks.</summary>
    public void Open(IReadOnlyCollection<TELCO_TYPE> open)
    {
        foreach (var (network, button) in All)
            Node.Get(button).Active = open.Contains(network);
        if (open.Contains(Chosen))
            return;
        if (Array.Find(All, entry => open.Contains(entry.Network)) is { Button: { } first })
            Node.Get<Toggle>(first).IsOn = true;
        else
            Chosen = TELCO_TYPE.NONE;
    }

    protected override void OnCreated()
    {
        foreach (var (network, button) in All)
        {
            Node.Get<Toggle>(button).Changed += on =>
            {
                if (!on)
                    return;
                Chosen = network;
                Changed?.Invoke();
            };
        }
    }
}
