/*
 * Replaces each {…} in an attribute's text with its value and leaves the rest as it is. Fill finds
 * the braces and asks Value, which tries three readings in order: the name of a parameter, a
 * comparison of texts, then arithmetic. Arithmetic is done by Reader, a recursive descent parser
 * whose methods call each other from the loosest sign to the tightest and share one position in
 * the text. Mistakes come out as FormatException, which TemplateBuilder ties to the attribute.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace HoaDang.Stages.Templates;

/// <summary>Fills in the braces of an attribute: a parameter, or arithmetic with parameters.</summary>
internal static partial class Expression
{
    /// <exception cref="FormatException">The message says what is wrong with the text.</exception>
    public static string Fill(string text, IReadOnlyDictionary<string, string> variables)
    {
        var open = text.IndexOf('{', StringComparison.Ordinal);
        if (open < 0)
            return text;

        var result = new StringBuilder();
        var done = 0;
        while (open >= 0)
        {
            // Braces don't nest: the first closing one ends the expression.
            var close = text.IndexOf('}', open);
            if (close < 0)
                throw new FormatException($"a brace in \"{text}\" isn't closed.");
            // With i as 3, "x{i}y" adds "x" and "3" here and sets done to 4, so that the "y"
            // follows after the loop.
            result.Append(text, done, open - done).Append(Value(text[(open + 1)..close], variables));
            done = close + 1;
            open = text.IndexOf('{', done);
        }

        return result.Append(text, done, text.Length - done).ToString();
    }

    private static string Value(string expression, IReadOnlyDictionary<string, string> variables)
    {
        // A lone parameter is returned as it stands, without a detour through numbers, so "007" or
        // a whole sentence survives.
        if (variables.TryGetValue(expression.Trim(), out var value))
            return value;
        // Texts are compared, not numbers, so "1.0" differs from "1". The left side must be a
        // known parameter; the right one is looked up too, and stands for itself if unknown. What
        // doesn't fit the pattern, such as "i=1+1", goes on to the Reader, which has no "!=".
        if (Comparison().Match(expression) is { Success: true } words && variables.TryGetValue(words.Groups[1].Value, out var left))
        {
            var right = variables.GetValueOrDefault(words.Groups[3].Value, words.Groups[3].Value);
            // Read as (left == right) == (sign is "="): for "kind!=gold" with kind as gold, true
            // == false gives "0".
            return left == right == (words.Groups[2].Value == "=") ? "1" : "0";
        }

        var reader = new Reader(expression, variables);
        // Rounds to three places and drops trailing zeros: 1/3 becomes "0.333" and 10/4 becomes
        // "2.5".
        return reader.ReadAll().ToString("0.###", CultureInfo.InvariantCulture);
    }

    /// <summary>A parameter compared with a word, such as "kind=gold".</summary>
    [GeneratedRegex(@"^\s*(\w+)\s*(!?=)\s*([\w.-]*)\s*$")]
    private static partial Regex Comparison();

    private ref struct Reader(string text, IReadOnlyDictionary<string, string> variables)
    {
        /// <summary>
        /// The first character that isn't read yet. Methods that take a sign must step over it
        /// themselves, since Next just looks.
        /// </summary>
        private int at;

        public double ReadAll()
        {
            var result = ReadComparison();
            // Whatever is left after a complete expression is a mistake: "2 3" stops at the 3.
            return Next() == '\0' ? result : throw Wrong($"\"{text[at..]}\" is too much");
        }

        private double ReadComparison()
        {
            var left = ReadSum();
            while (Next() is '=' or '<' or '>')
            {
                var sign = text[at++];
                var right = ReadSum();
                // The result is 1 or 0 and can be reckoned with, as in "(i>3)*10". Chains go from
                // the left: "3>2>1" compares 1 with 1 and gives 0.
                left = (sign == '=' ? left == right : sign == '<' ? left < right : left > right) ? 1 : 0;
            }

            return left;
        }

        private double ReadSum()
        {
            var left = ReadProduct();
            // Adding up in a loop keeps subtraction going from the left: "10-2-3" is 5, not 11.
            while (Next() is '+' or '-')
                left += text[at++] == '+' ? ReadProduct() : -ReadProduct();
            return left;
        }

        private double ReadProduct()
        {
            var left = ReadValue();
            while (Next() is '*' or '/' or '%')
            {
                var sign = text[at++];
                var right = ReadValue();
                left = sign == '*' ? left * right : right == 0 ? throw Wrong("it divides by 0") : sign == '/' ? left / right : left % right;
            }

            return left;
        }

        private double ReadValue()
        {
            switch (Next())
            {
                case '-':
                    at++;
                    return -ReadValue();
                case '(':
                    at++;
                    var inner = ReadComparison();
                    if (Next() != ')')
                        throw Wrong("a bracket isn't closed");
                    at++;
                    return inner;
                default:
                    return ReadWord();
            }
        }

        private double ReadWord()
        {
            var start = at;
            // A sign ends the word, so "1e3" is one number, but "1e-3" breaks off at "1e" and
            // fails.
            while (at < text.Length && (char.IsLetterOrDigit(text[at]) || text[at] is '.' or '_'))
                at++;
            var word = text[start..at];
            if (word.Length == 0)
                throw Wrong("a value is missing");
            var known = variables.TryGetValue(word, out var value);
            // A parameter used in arithmetic must hold a number, and that may have a sign, though
            // a word in the expression can't.
            if (double.TryParse(known ? value : word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
                return number;
            throw Wrong(known
                ? $"{word} is \"{value}\" and no number"
                : $"there is no \"{word}\", only {(variables.Count > 0 ? string.Join(", ", variables.Keys.Order()) : "numbers")}");
        }

        private char Next()
        {
            while (at < text.Length && text[at] == ' ')
                at++;
            return at < text.Length ? text[at] : '\0';
        }

        private readonly FormatException Wrong(string why) => new($"\"{{{text}}}\" can't be worked out: {why}.");
    }
}
