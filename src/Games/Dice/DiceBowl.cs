using System.Numerics;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>The plate on which the dice are thrown, and the bowl that can lie over them until the player drags it away.</summary>
/// <param name="root">The node "Game" of the window.</param>
internal sealed class DiceBowl(Node root, DiceProfile profile) : View(root)
{
    private static readonly TimeSpan OpeningTime = 0.6.Seconds();

    private readonly Node plate = root.Get("BG/PanelDice");
    private readonly Image[] dice = [root.Get<Image>("BG/PanelDice/Dice1"), root.Get<Image>("BG/PanelDice/Dice2"), root.Get<Image>("BG/PanelDice/Dice3")];
    private readonly Animator thrown = root.Get<Animator>("BG/animationDice");
    private readonly Node lid = root.Get("Open");
    private readonly Draggable drag = root.Get<Draggable>("Open");
    private readonly Vector2 lidPlace = root.Get("Open").Position;
    private readonly Sprite[] faces = [.. Enumerable.Range(1, 6).Select(face => root.Stage.Sprites.Get($"die_{face}"))];

    /// <summary>Whether the bowl still hides the dice.</summary>
    public bool IsCovered
    {
        get;
        private set
        {
            field = value;
            lid.Get("Invitation").Active = value;
        }
    }

    /// <summary>Throws the dice, unless there is no time for it, and waits until they can be seen.</summary>
    /// <param name="opensNow">Tells when a closed bowl has to open by itself.</param>
    public IEnumerable<Wait> Throw(Dice_CurrentResult result, bool atOnce, bool covered, Func<bool> opensNow)
    {
        ShowFaces(result);
        if (!atOnce)
        {
            thrown.Node.Active = true;
            thrown.Trigger("dice");
            yield return Wait.For(profile.ThrowTime);
            thrown.Node.Active = false;
        }

        plate.Active = true;
        if (!covered)
            yield break;
        IsCovered = true;
        lid.Position = lidPlace;
        lid.Active = true;
        yield return Wait.Until(() => !IsCovered || opensNow());
        if (!IsCovered)
            yield break;
        drag.Enabled = false;
        yield return Wait.For(lid.TweenPosition(profile.LidEnd, OpeningTime).InRealTime());
        drag.Enabled = true;
        IsCovered = false;
    }

    /// <summary>Opens a closed bowl, as when the player no longer wants to do it.</summary>
    public void Uncover()
    {
        IsCovered = false;
        lid.Active = false;
    }

    /// <summary>Clears the table for the next round.</summary>
    public void Clear()
    {
        IsCovered = false;
        lid.StopTweens();
        drag.Enabled = true;
        plate.Active = thrown.Node.Active = lid.Active = false;
    }

    protected override void OnCreated() => drag.Ended += () =>
    {
        if (Vector2.Distance(lid.Position, lidPlace) > profile.LidDrag)
            IsCovered = false;
    };

    private void ShowFaces(Dice_CurrentResult result)
    {
        ReadOnlySpan<int> values = [result.Dice1, result.Dice2, result.Dice3];
        for (var i = 0; i < dice.Length; i++)
            dice[i].Sprite = faces[values[i] is >= 1 and <= 6 ? values[i] - 1 : 0];
    }
}
