using System.Numerics;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>The last rounds: the dice and their sums as lines, and the winners as beads.</summary>
internal sealed class DiceTrend(Node root, DiceProfile profile) : TablePage(root)
{
    private const float DieStep = 33;
    private const float SumHeight = 96;
    private const int LeastSum = 3;
    private const int Sums = 15;

    private readonly BeadPictures pictures = new(root.Stage.Sprites, profile);
    private readonly Label session = root.Get<Label>("TxtSession");
    private readonly Label result = root.Get<Label>("TxtResult");
    private readonly ScrollView road = root.Get<ScrollView>("Road");
    private readonly List<DiceChartLine> lines = [];
    private BeadGrid? results;
    private BeadGrid? runs;

    /// <summary>Takes the last rounds, the newest first.</summary>
    public void Take(IReadOnlyList<Dice_GameHistory> rounds)
    {
        foreach (var line in lines)
            line.Show(rounds);
        results!.ShowInOrder(rounds);
        runs!.ShowRuns(rounds);
        road.Content!.Width = MathF.Max(road.Node.Width, runs.NeededWidth);
        road.Offset = road.Reach;

        var (small, big) = (rounds.Count(static round => round.Winner == DiceRules.Small), rounds.Count(static round => round.Winner == DiceRules.Big));
        foreach (var kind in (string[])["Simple", "Detail"])
        {
            Node.Get<Label>($"TxtTotalXiu{kind}").Write(small);
            Node.Get<Label>($"TxtTotalTai{kind}").Write(big);
        }

        if (rounds.Count == 0)
            return;
        var newest = rounds[0];
        session.Text = $"(#{newest.GameSessionID})";
        result.Text = $"{DiceRules.NameOf(newest.Winner)} {newest.DiceSum}({newest.Dice1}-{newest.Dice2}-{newest.Dice3})";
        result.Color = newest.Winner == DiceRules.Small ? Color.White : new Color(128, 128, 128);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        AddLine("ToggleLineDice1", "panelDice1", "#2EFF00", static round => DieStep * round.Dice1, pictures.DrawDot);
        AddLine("ToggleLineDice2", "panelDice2", "#FF9924", static round => DieStep * round.Dice2, pictures.DrawDot);
        AddLine("ToggleLineDice3", "panelDice3", "#00FFFF", static round => DieStep * round.Dice3, pictures.DrawDot);
        AddLine("ToggleLineResult", "panelDiceResult", "#FFFF00", static round => SumHeight / Sums * (round.DiceSum - LeastSum), (canvas, point, _, round) => pictures.DrawPoint(canvas, point, round));
        results = Node.Get("Results").Add(new BeadGrid(pictures, withSums: false));
        runs = Node.Get("Road/transContent").Add(new BeadGrid(pictures, withSums: true));
    }

    private void AddLine(string toggle, string panel, string color, Func<Dice_GameHistory, float> heightOf, Action<Canvas, Vector2, Color, Dice_GameHistory> drawPoint)
    {
        var line = Node.Get($"Chart/{panel}").Add(new DiceChartLine(Color.Parse(color), heightOf, drawPoint));
        lines.Add(line);
        Node.Get<Toggle>(toggle).Changed += on => line.Node.Active = on;
    }
}
