using HoaDang.Portal.Popups;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Asks a question to which any person knows the answer.</summary>
public sealed class CheckAuthenPopup(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private readonly InputField answer = root.Get<InputField>("InputField");
    private ConfirmQuestion question = new();
    private Action<bool>? answered;

    /// <param name="answered">Hears whether the answer was right. Who closes the window gives none.</param>
    public void Show(ConfirmQuestion question, Action<bool> answered)
    {
        (this.question, this.answered) = (question, answered);
        BaseShow();
        Node.Get<Label>("content").Text = question.Question;
        answer.Text = "";
        answer.Focus();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Node.Get<Button>("btnBack").Clicked += Answer;
        answer.Submitted += _ => Answer();
    }

    private void Answer()
    {
        var given = Simplify(answer.Text);
        if (given.Length == 0)
            return;
        Hide();
        answered?.Invoke(given == Simplify(question.Answer));
    }

    /// <summary>Neither blanks nor capitals count, nor whether a number is written in Khmer digits.</summary>
    private static string Simplify(string text) => string.Concat(text
        .Where(static letter => !char.IsWhiteSpace(letter))
        .Select(static letter => char.IsDigit(letter) ? (char)('0' + (int)char.GetNumericValue(letter)) : letter)).ToLowerInvariant();
}
