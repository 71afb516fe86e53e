using HoaDang.Stages.Text;

namespace HoaDang.PracticeServers;

/// <summary>What players write to each other.</summary>
internal static class Words
{
    /// <summary>Puts a text into one line of a certain length, so that nobody pushes away what others have said.</summary>
    public static string InOneLine(string text, int longest)
    {
        var line = string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        return line.Length > longest ? line[..Clusters.StartOf(line, longest)] : line; // One letter can have any number of signs.
    }
}
