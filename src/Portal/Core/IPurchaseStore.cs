using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Core;

/// <summary>Sells coin packs, on devices that have a store.</summary>
public interface IPurchaseStore
{
    /// <summary>Why the store can't sell anything; null while it does, or still gets ready.</summary>
    StoreTrouble? Trouble { get; }

    /// <summary>Gets ready to sell packs. Each call hands the purchases over again that were paid and aren't finished, also those of an earlier start.</summary>
    /// <param name="paid">Gets the product and the receipt of each paid purchase.</param>
    void Open(IReadOnlyList<IAPConfigModel> packs, Action<string, string> paid);

    /// <summary>Begins a purchase; false while the store isn't ready.</summary>
    bool TryBuy(string product);

    /// <summary>The server has taken the receipt, so the store needn't keep it any longer.</summary>
    void Finish(string receipt);
}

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
