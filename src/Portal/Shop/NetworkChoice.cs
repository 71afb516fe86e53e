using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Lets the player choose a phone network, in a list that opens beside the form.</summary>
internal sealed class NetworkChoice(Node root) : View(root)
{
    private readonly Label chosen = root.Get<Label>("btnSelectNSP/Text");

    /// <summary>Another network is chosen, or none.</summary>
    public event Action? Changed;

    public Node List { get; } = root.Get("listBtnSelectNSP");

    public TELCO_TYPE Network { get; private set; }

    /// <summary>Offers these networks; none is chosen.</summary>
    public void Open(IEnumerable<CardNetwork> open)
    {
        foreach (var network in CardNetwork.All)
            ButtonOf(network).Node.Active = open.Contains(network);
        Choose(TELCO_TYPE.NONE);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnSelectNSP").Clicked += () => List.Active = !List.Active;
        foreach (var network in CardNetwork.All)
            ButtonOf(network).Clicked += () => Choose(network.Type);
    }

    private Button ButtonOf(CardNetwork network) => List.Get<Button>($"Scroll View/Viewport/Content/{network.Choice}");

    private void Choose(TELCO_TYPE network)
    {
        Network = network;
        chosen.Key = network == TELCO_TYPE.NONE ? "Chọn nhà mạng..." : network.ToString();
        foreach (var other in CardNetwork.All)
            ButtonOf(other).Interactable = other.Type != network;
        List.Active = false;
        Changed?.Invoke();
    }
}
