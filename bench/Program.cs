using System.Globalization;
using HoaDang.Bench;
using HoaDang.Bench.Fish;
using HoaDang.Bench.Link;
using HoaDang.Bench.MiniGames;
using HoaDang.Bench.Slots;
using HoaDang.Bench.Space;
using HoaDang.Bench.Tables;

// Prints a line "name value unit" for each figure; with names behind it, only those of these classes.
(string Name, Func<IEnumerable<Figure>> Measure)[] all =
[
    (nameof(IdleStep), IdleStep.Measure),
    (nameof(DrawnFrames), DrawnFrames.Measure),
    (nameof(NumberLabels), NumberLabels.Measure),
    (nameof(Crowds), Crowds.Measure),
    (nameof(FirstPicture), FirstPicture.Measure),
    (nameof(StartToLobby), StartToLobby.Measure),
    (nameof(TourMemory), TourMemory.Measure),
    (nameof(LongestFrames), LongestFrames.Measure),
    (nameof(SlotFrames), SlotFrames.Measure),
    (nameof(SlotOpening), SlotOpening.Measure),
    (nameof(SolidFrames), SolidFrames.Measure),
    (nameof(SlotReturn), SlotReturn.Measure),
    (nameof(FishFrames), FishFrames.Measure),
    (nameof(FishRooms), FishRooms.Measure),
    (nameof(MiniFrames), MiniFrames.Measure),
    (nameof(DiceFrames), DiceFrames.Measure),
    (nameof(MiniReturn), MiniReturn.Measure),
    (nameof(LinkRequests), LinkRequests.Measure),
    (nameof(StoredSpins), StoredSpins.Measure),
    (nameof(ReplyDelay), ReplyDelay.Measure),
];
if (args.FirstOrDefault(arg => !all.Any(figure => figure.Name == arg)) is { } unknown)
{
    Console.Error.WriteLine($"Nothing here is called \"{unknown}\". There are {string.Join(", ", all.Select(figure => figure.Name))}.");
    return 2;
}

foreach (var (_, measure) in all.Where(figure => args.Length == 0 || args.Contains(figure.Name)))
{
    foreach (var figure in measure())
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{figure.Name} {figure.Value:0.#####} {figure.Unit}"));
}

return 0;
