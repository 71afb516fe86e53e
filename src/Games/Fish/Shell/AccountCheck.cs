using System.Globalization;
using HoaDang.Protocol.Records;

namespace HoaDang.Games.Fish.Shell;

/// <summary>
/// Lets a player take coins back who has answered one of the service's questions, once for each account. The second wrong answer
/// closes the way until the next login. Where there are no questions, nothing is asked.
/// </summary>
internal sealed class AccountCheck(FishVisit visit)
{
    private const string AnsweredKey = "TESSAVRIN_CHECKSHOP";
    private const int MostWrong = 2;

    private string Key => string.Create(CultureInfo.InvariantCulture, $"{AnsweredKey}_{visit.Portal.Session.AccountId}");

    /// <param name="passed">Goes on, now or after the right answer.</param>
    public void Ask(Action passed)
    {
        var portal = visit.Portal;
        if (portal.Prefs.GetInt(Key) == 1)
        {
            passed();
            return;
        }

        if (portal.Session.Counters.WrongAnswers >= MostWrong)
        {
            portal.Tell("CHECK_CLOSED");
            return;
        }

        if (portal.GameService.Config.Value is null)
            portal.Covers.ShowMiniLoading();
        portal.GameService.WithConfig(config => GoOn(config.ListQuestionConfirm), _ => GoOn([])); // Nobody's coins are held back by a silent service.

        void GoOn(IReadOnlyList<ConfirmQuestion> questions)
        {
            portal.Covers.HideMiniLoading();
            if (visit.Destroyed)
                return;
            questions = [.. questions.Where(static question => question is { Question.Length: > 0, Answer.Length: > 0 })]; // Nobody could answer the others.
            if (questions.Count == 0)
                passed();
            else
                visit.Windows.ShowQuestion(questions[portal.Random.Next(questions.Count)], isRight => Take(isRight, passed));
        }
    }

    private void Take(bool isRight, Action passed)
    {
        var portal = visit.Portal;
        if (isRight)
        {
            portal.Prefs.SetInt(Key, 1);
            passed();
            return;
        }

        portal.Tell(++portal.Session.Counters.WrongAnswers >= MostWrong ? "CHECK_CLOSED" : "CHECK_WRONG");
    }
}
