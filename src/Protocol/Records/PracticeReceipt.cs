namespace HoaDang.Protocol.Records;

/// <summary>What the practice store writes for a purchase. No money was paid, so nothing needs to be proved but that it is used once.</summary>
/// <param name="Order">32 hexadecimal digits that no other purchase has.</param>
/// <param name="Buyer">The account that has bought it; 0 in old receipts.</param>
public sealed record PracticeReceipt(string Order = "", string Product = "", long Buyer = 0);
