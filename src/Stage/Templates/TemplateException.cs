namespace HoaDang.Stages.Templates;

/// <summary>A template is wrong; the message says where and what was expected.</summary>
public sealed class TemplateException(string file, int line, string problem) : Exception($"{file}({line}): {problem}")
{
    public string File { get; } = file;

    public int Line { get; } = line;

    public string Problem { get; } = problem;

    /// <summary>The place that uses the piece with the mistake, for the reason may lie there.</summary>
    public string? UsedBy { get; internal set; }
}
