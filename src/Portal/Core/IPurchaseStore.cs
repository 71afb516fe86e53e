using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Core;

/// <summary>Sells coin packs, on devices that have a store.</summary>
public interface IPurchaseStore
{
    /// <summary>Why the store can't sell anything; null while it does, or still gets ready.</summary>
    StoreTrouble? Trouble { get; }

    /// <summary>Gets ready to sell packs. Each call hands the purchases over again that were paid and aren't finished, also those of an earlier start.</summary>
    /// <param name="paid">Gets each paid purchase, whoever has made it.</param>
    void Open(IReadOnlyList<IAPConfigModel> packs, Action<PaidPack> paid);

    /// <summary>Begins a purchase; false while the store isn't ready.</summary>
    /// <param name="buyer">The account that gets the coins. The store keeps it with the purchase, for others may play on this device, too.</param>
    bool TryBuy(string product, long buyer);

    /// <summary>The server has taken the receipt, so the store needn't keep it any longer.</summary>
    void Finish(string receipt);
}

/// <summary>A purchase that was paid.</summary>
/// <param name="Buyer">The account that has bought it; 0 if the store doesn't know.</param>
public sealed record PaidPack(string Product, string Receipt, long Buyer);

/// <summary>Why a store doesn't start.</summary>
public enum StoreTrouble
{
    /// <summary>The device doesn't let anybody buy.</summary>
    Unavailable,

    /// <summary>It knows none of the packs.</summary>
    NoProducts,

    /// <summary>It doesn't know the program.</summary>
    UnknownProgram,

    Other,
}
