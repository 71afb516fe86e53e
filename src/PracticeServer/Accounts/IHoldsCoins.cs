namespace HoaDang.PracticeServers.Accounts;

/// <summary>A game's record of a player in which coins of his lie: bets of a round that goes on, or what he hunts with.</summary>
internal interface IHoldsCoins
{
    long Coins { get; }
}
