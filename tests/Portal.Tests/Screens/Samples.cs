/*
 * Builds arguments by reflection so that a view can be shown without a test knowing its
 * parameters. WaysToShow finds the Show methods and yields one action for each call to make; Make
 * picks a value by type and name and, through Many and Record, calls itself for the parts of lists
 * and records. Fill does the like for an account on the server. The areLong flag decides
 * throughout between the shortest and the longest contents.
 */
using System.Collections;
using System.Reflection;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;

namespace HoaDang.Portal.Tests.Screens;

/// <summary>Makes values of any type for a view to show: as short or as long as players come to see them.</summary>
internal sealed class Samples(bool areLong)
{
    private const long GreatestSum = 999_999_999_999;
    private const long GreatestBet = 9_999_999_999;
    private const long GreatestId = 999_999_999;

    private const string Dice = "6-6-6: 18";

    /// <summary>
    /// Month, day, hour, minute and second all have two digits, so the time is as wide as it gets
    /// even in formats without leading zeros.
    /// </summary>
    private static readonly DateTime Time = new(2026, 12, 28, 20, 48, 58, DateTimeKind.Utc);

    /// <summary>The longest that can be chosen, of the widest letter.</summary>
    private string Name => areLong ? new('W', 19) : "lan88";

    public string Sentence => areLong ? "Máy chủ sẽ bảo trì từ 3 giờ đến 5 giờ sáng mai. Mời bạn nhận quà trước lúc đó nhé!" : "Mời!";

    /// <summary>Makes an account one of a player who has just begun, or who has everything.</summary>
    public void Fill(Account account)
    {
        account.ChooseName(Name);
        if (!areLong)
            return;
        account.ConfirmPhoneNumber("0984512345");
        // Books just what is missing, so that the balance comes to GreatestSum: an account with
        // 1,000 gets 999,999,998,999.
        account.Book(Time, GAME_CODE.COW_BOY, TRANSACTION_TYPE.WIN_JACPOT, GreatestSum - account.Gold);
        foreach (var game in Enum.GetValues<GAME_CODE>())
        {
            // The bet and the reward cancel out, so the history grows by two entries for each game
            // and the balance stays.
            account.Book(Time, game, TRANSACTION_TYPE.BET, -GreatestBet);
            account.Book(Time, game, TRANSACTION_TYPE.WIN_REWARD, GreatestBet);
        }

        foreach (var reason in Enum.GetValues<TRANSACTION_TYPE>())
        {
            account.Book(Time, GAME_CODE.NONE, reason, -GreatestBet);
            account.Book(Time, GAME_CODE.NONE, reason, GreatestBet, Sentence);
            account.AddMail(Time, Name, Sentence, string.Join('\n', Enumerable.Repeat(Sentence, 10)));
        }

        // Puts the whole balance into the safe; the booking after it fills the account again, so
        // both show the greatest sum.
        account.MoveToSafe(Time, GreatestSum);
        account.Book(Time, GAME_CODE.NONE, TRANSACTION_TYPE.GIFT_CODE, GreatestSum);
    }

    /// <summary>Calls each "Show" of a view; if it takes a member of an enumeration, such as a tab, once for each of them.</summary>
    public IEnumerable<Action> WaysToShow(object view)
    {
        MethodInfo[] shows = [.. view.GetType().GetMethods().Where(static method => method.Name == "Show")];
        if (shows.Length == 0)
            yield return static () => { }; // It is there from the start.
        foreach (var show in shows)
        {
            var parameters = show.GetParameters();
            var choice = Array.FindIndex(parameters, static parameter => parameter.ParameterType.IsEnum);
            // Without an enumeration there is a single round, whose null is never put into the
            // arguments.
            var members = choice < 0 ? [null] : Enum.GetValues(parameters[choice].ParameterType).Cast<object?>();
            foreach (var member in members)
            {
                // Each action keeps its own array. With a shared one, actions run after the loop
                // would all show the last member.
                var arguments = Make(parameters);
                if (choice >= 0)
                    arguments[choice] = member;
                yield return () => show.Invoke(view, arguments);
            }
        }
    }

    /// <summary>
    /// A default value is used as declared; only the other parameters get a sample.
    /// </summary>
    private object?[] Make(ParameterInfo[] parameters) =>
        [.. parameters.Select(parameter => parameter.HasDefaultValue ? parameter.DefaultValue : Make(parameter.ParameterType, parameter.Name!))];

    private object? Make(Type type, string name)
    {
        // A nullable type gets a value like its plain type, so that optional contents are shown,
        // too.
        type = Nullable.GetUnderlyingType(type) ?? type;
        // The name decides between strings: "AgentName" gets the player name, exactly "Result"
        // gets the dice and others get the sentence.
        if (type == typeof(string))
            return name.Contains("name", StringComparison.OrdinalIgnoreCase) ? Name : name == "Result" ? Dice : Sentence;
        if (type == typeof(long))
            return !areLong ? 0 : name.EndsWith("Id", StringComparison.OrdinalIgnoreCase) ? GreatestId : GreatestSum;
        if (type == typeof(int))
            return areLong ? 10 : 1;
        if (type == typeof(DateTime))
            return Time;
        // Must come before Record, which would otherwise try to construct the delegate.
        if (type.IsAssignableTo(typeof(Delegate)))
            return null;
        // Enum.GetValues sorts by unsigned value, so this is the member with the greatest one.
        if (type.IsEnum)
            return Enum.GetValues(type).Cast<object>().Last();
        if (type.IsValueType)
            return Activator.CreateInstance(type);
        // Only the first type argument is used and a List is made of it, so this suits types a
        // List can be assigned to, not a dictionary. Strings were answered above.
        if (type.IsGenericType && type.IsAssignableTo(typeof(IEnumerable)))
            return Many(type.GetGenericArguments()[0], name);
        return Record(type);
    }

    private object Many(Type element, string name)
    {
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(element))!;
        for (var i = areLong ? 20 : 1; i > 0; i--)
            list.Add(Make(element, name));
        return list;
    }

    /// <summary>
    /// Takes the public constructor with the fewest parameters, then sets each writable property as
    /// well, as reflection may do even for init-only ones. A class that contains its own type would
    /// make this recurse without end.
    /// </summary>
    private object Record(Type type)
    {
        var constructor = type.GetConstructors().MinBy(static constructor => constructor.GetParameters().Length)!;
        var record = constructor.Invoke(Make(constructor.GetParameters()));
        foreach (var property in type.GetProperties().Where(static property => property.CanWrite))
            property.SetValue(record, Make(property.PropertyType, property.Name));
        return record;
    }
}
