using HoaDang.PracticeServers.Jackpots;
using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;

namespace HoaDang.PracticeServers.MiniGames;

/// <summary>What the mini games pay back of each stake, jackpots included.</summary>
public static class MiniGameReturns
{
    private const int Cards = 52;

    /// <summary>Mini poker, counted over all hands.</summary>
    public static double OfMiniPoker()
    {
        var (hands, jackpots, prizes) = (0L, 0L, 0L);
        Span<int> cards = stackalloc int[5];
        for (cards[0] = 0; cards[0] < Cards; cards[0]++)
        {
            for (cards[1] = cards[0] + 1; cards[1] < Cards; cards[1]++)
            {
                for (cards[2] = cards[1] + 1; cards[2] < Cards; cards[2]++)
                {
                    for (cards[3] = cards[2] + 1; cards[3] < Cards; cards[3]++)
                    {
                        for (cards[4] = cards[3] + 1; cards[4] < Cards; cards[4]++)
                        {
                            var hand = PokerHand.Read(cards);
                            hands++;
                            prizes += MiniPokerRules.PrizeOf(hand);
                            jackpots += hand == MiniPokerRules.JackpotHand ? 1 : 0;
                        }
                    }
                }
            }
        }

        return ((double)prizes / hands) + JackpotWorth(GAME_CODE.MINI_POKER, (double)jackpots / hands);
    }

    /// <summary>The mini slot with all lines, played for a long time.</summary>
    public static double OfMiniSlot(int spins, Random random)
    {
        var (jackpots, prizes) = (0L, 0L);
        for (var i = 0; i < spins; i++)
        {
            var symbols = MiniSlotReels.Draw(random);
            var isJackpot = false;
            for (var line = 1; line <= MiniSlotRules.Lines.Count; line++)
            {
                var symbol = MiniSlotReels.Read(symbols, line);
                prizes += MiniSlotRules.PrizeOf(symbol);
                isJackpot |= symbol == MiniSlotRules.JackpotSymbol;
            }

            jackpots += isJackpot ? 1 : 0;
        }

        return ((double)prizes / spins / MiniSlotRules.Lines.Count) + JackpotWorth(GAME_CODE.MINI_SLOT, (double)jackpots / spins);
    }

    /// <summary>High-low for a player who guesses the likelier side, and takes the prize after so many right guesses.</summary>
    public static double OfHiLo(int guesses, int games, Random random)
    {
        const int Room = 3;
        var bet = HiLoRules.Bets[Room - 1];
        var (jackpots, prizes) = (0L, 0L);
        for (var i = 0; i < games; i++)
        {
            var game = new HiLoGame { Id = i, Room = Room, Prize = bet };
            game.Cards.Add(game.Draw(random));
            while (game.Prize > 0 && game.Step <= guesses && !game.HasJackpot)
            {
                var (up, down) = (game.OddsOf(up: true), game.OddsOf(up: false));
                game.Guess(down == 0 || (up > 0 && up <= down), game.Draw(random));
            }

            prizes += game.Prize;
            jackpots += game.HasJackpot ? 1 : 0;
        }

        return ((double)prizes / games / bet) + JackpotWorth(GAME_CODE.HIGH_LOW, (double)jackpots / games);
    }

    // Somebody wins what all have saved up; on average it has grown as long as a hit takes.
    private static double JackpotWorth(GAME_CODE game, double hits) =>
        hits * JackpotTerms.All.First(terms => terms.Game == game).PrizeInBets;
}
