using HoaDang.Portal.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>Celebrates a player who has won, or lost, many rounds in a row. A click ends it.</summary>
public sealed class EffectWinChain(Node root, UserSession session, TextLookup texts) : View(root)
{
    private static readonly TimeSpan CountTime = TimeSpan.FromSeconds(3);

    private readonly Animator animator = root.Get<Animator>();
    private readonly Label name = root.Get<Label>("Info/Name");
    private readonly RollingNumber value = root.Get("Info/valueWin").GetOrAdd<RollingNumber>();

    /// <param name="won">Whether the rounds were won.</param>
    public void ShowEffectWinChain(long accountId, string nickname, bool won, long amount)
    {
        Node.Active = true;
        foreach (var part in (string[])["BoxChain", "iconChain"])
        {
            Node.Get($"Info/{part}Win").Active = won;
            Node.Get($"Info/{part}Lose").Active = !won;
        }

        name.Markup = accountId == session.AccountId
            ? texts.Get("<color=#FDFF38>CHÚC MỪNG BẠN</color>")
            : $"{texts.Get("CHÚC MỪNG NGƯỜI CHƠI: <color=#FDFF38><size=50>")}{Markup.Escape(nickname)}</size> </color>";
        value.IncreaseFromTo(0, amount, CountTime);
        animator.Trigger("PlayEffect");
    }

    public void Hide()
    {
        value.SetToNull();
        Node.Active = false;
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("Info").Clicked += () => animator.Trigger("HideEffect");
        animator.On("Hidden", Hide);
    }
}
