using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Lets the player choose a phone card: first its network, then one of the values that the network has.</summary>
/// <param name="ending">What the names of the value's button and list end with.</param>
/// <param name="valueHint">The text key of the value's button before one is chosen.</param>
internal sealed class CardChoice(Node root, PortalContext portal, string ending, string valueHint) : View(root)
{
    private readonly NetworkChoice network = new(root);
    private readonly Label valueText = root.Get<Label>($"btnSelectValue{ending}/Text");
    private readonly Node values = root.Get($"listBtnSelectValue{ending}");
    private IReadOnlyList<ICardPrice> prices = [];

    /// <summary>Another card is chosen, or none.</summary>
    public event Action? Changed;

    public TELCO_TYPE Network => network.Network;

    /// <summary>The value on the card; null while none is chosen.</summary>
    public long? Value { get; private set; }

    private RecordList<ICardPrice> ValueList => field ??= new(values, (row, price) =>
    {
        row.Get<Label>("Text").Text = Money.Format(price.CardAmount);
        row.Get<Button>().SetClicked(() => Choose(price.CardAmount));
    });

    /// <summary>Takes what can be had, and forgets what was chosen.</summary>
    public void Open(IReadOnlyList<ICardPrice> offered, IEnumerable<CardNetwork> open)
    {
        prices = offered;
        network.Open(open);
    }

    /// <summary>Whether a whole card is chosen; if not, the player hears what is missing.</summary>
    public bool Check()
    {
        if (Network != TELCO_TYPE.NONE && Value is not null)
            return true;
        portal.CommandPopup.ShowCommandPopup(portal.Texts.Get(Network == TELCO_TYPE.NONE ? "CAST_IN_NSP_NONE" : "CAST_OUT_AMOUNT_ERROR"));
        return false;
    }

    protected override void OnCreated()
    {
        // One list is open at a time.
        Node.Get<Button>("btnSelectNSP").Clicked += () => values.Active = false;
        Node.Get<Button>($"btnSelectValue{ending}").Clicked += () => (values.Active, network.List.Active) = (!values.Active, false);
        network.Changed += () =>
        {
            ValueList.Show([.. prices.Of(Network)]);
            Choose(value: null);
        };
    }

    private void Choose(long? value)
    {
        Value = value;
        if (value is { } amount)
            valueText.Markup = Money.Coloured(amount);
        else
            valueText.Key = valueHint;
        values.Active = false;
        Changed?.Invoke();
    }
}
