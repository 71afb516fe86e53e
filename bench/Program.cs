using HoaDang.Bench;
using HoaDang.Bench.Link;
using HoaDang.Bench.Slots;

// Prints the figures named on the command line, or all of them.
IFigure[] figures = [new LinkRequests(), new ReplyDelay(), new SlotReturn()];

foreach (var figure in figures.Where(figure => args.Length == 0 || args.Contains(figure.Name)))
    Console.WriteLine($"{figure.Name,-24}{await figure.Measure()}");
