namespace HoaDang.PracticeServers.Accounts;

/// <summary>Coins that have left one account and are on their way to another.</summary>
/// <param name="Id">The number of the change by which they left; it grows with each parcel of an account.</param>
/// <param name="Note">What the sender wants to say.</param>
public sealed record CoinParcel(long Id, int Sender, int Receiver, long Amount, string Note);
