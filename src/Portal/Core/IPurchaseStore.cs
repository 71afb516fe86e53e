namespace HoaDang.Portal.Core;

/// <summary>Sells the client's products for money, on devices that have a store.</summary>
public interface IPurchaseStore
{
    /// <summary>Gets ready to sell products.</summary>
    /// <param name="paid">Gets the product and the receipt of each paid purchase, also of one from an earlier start.</param>
    void Open(IReadOnlyList<string> products, Action<string, string> paid);

    /// <summary>Begins a purchase; false while the store isn't ready.</summary>
    bool TryBuy(string product);
}
