using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>The twenty lines beside the reels: which are played, and the way of each over the symbols.</summary>
internal sealed class MiniSlotLines(Node root) : View(root)
{
    private readonly Toggle[] toggles = [.. Numbers.Select(line => root.Get<Toggle>($"{line}"))];
    private readonly Node[] ways = [.. Numbers.Select(line => root.Get($"{line}/{line}"))];
    private readonly List<int> chosen = [.. Numbers];

    public event Action? Changed;

    public static IEnumerable<int> Numbers => Enumerable.Range(1, MiniSlotRules.Lines.Count);

    /// <summary>The played lines, in the order in which they were chosen.</summary>
    public IReadOnlyList<int> Chosen => chosen;

    public void Choose(int line, bool on) => toggles[line - 1].IsOn = on;

    /// <summary>Shows the ways of these lines and of no others.</summary>
    public void ShowWays(params IReadOnlyCollection<int> lines)
    {
        foreach (var line in Numbers)
            ways[line - 1].Active = lines.Contains(line);
    }

    protected override void OnCreated()
    {
        foreach (var line in Numbers)
        {
            var toggle = toggles[line - 1];
            toggle.Changed += on => Take(line, on);
            toggle.Entered += () => ways[line - 1].Active = true;
            toggle.Left += () => ways[line - 1].Active = false;
        }
    }

    private void Take(int line, bool on)
    {
        chosen.Remove(line);
        if (on)
            chosen.Add(line);
        Changed?.Invoke();
    }
}
