namespace HoaDang.Portal.Startup;

/// <summary>The client can't start, for a reason that the player can do something about.</summary>
/// <param name="textKey">The key of the text that says so.</param>
public sealed class StartException(string textKey, Exception problem) : Exception(problem.Message, problem)
{
    public string TextKey => textKey;
}
