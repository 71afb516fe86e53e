namespace HoaDang.Portal.Core;

/// <summary>A program beside the client that logs in to the social network and leaves the answer behind.</summary>
public interface ISocialLoginProgram
{
    string Path { get; }

    /// <summary>Whether the program that was started last has ended.</summary>
    bool HasExited { get; }

    /// <summary>Its answer: empty until there is one, "0" for a refusal, else a <see cref="SocialLoginResult"/> in JSON.</summary>
    string Result { get; set; }

    /// <summary>Starts it; false if it isn't there.</summary>
    bool TryStart();
}
