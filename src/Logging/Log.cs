namespace HoaDang;

/// <summary>One line for whoever looks after the program.</summary>
/// <param name="Source">The part of the program that speaks, such as "link".</param>
/// <param name="IsWarning">Whether something went wrong.</param>
public readonly record struct LogLine(string Source, string Message, bool IsWarning);

/// <summary>Hands lines from every part to the program, which decides where they go.</summary>
/// <remarks>Passwords, their digests, tokens, receipts and captcha answers never belong in a line.</remarks>
public static class Log
{
    /// <summary>Whether lines are wanted that only help to find a fault.</summary>
    public static bool IsDetailed { get; set; }

    /// <summary>Raised for every line, on the thread that wrote it.</summary>
    public static event Action<LogLine>? Written;

    /// <summary>Writes a line of detail.</summary>
    public static void Write(string source, string message)
    {
        if (IsDetailed)
            Written?.Invoke(new(source, message, IsWarning: false));
    }

    public static void Warn(string source, string message) => Written?.Invoke(new(source, message, IsWarning: true));
}
