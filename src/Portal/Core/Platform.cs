using HoaDang.Portal.Net;
using HoaDang.Portal.Startup;
using HoaDang.Stages;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Sound;
using HoaDang.Stages.Storage;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Core;

/// <summary>What the portal runs on: a window and real servers, or a test's stand-ins.</summary>
public sealed record Platform(Stage Stage, PackageStore Packages, IPreferenceStore Preferences, Func<ILinkPeer> MakePeer)
{
    public TimeProvider Clock => Stage.Clock.Source;

    public Func<ISoundChannel> OpenChannel { get; init; } = new SilentSounds().OpenChannel;

    public Random Random { get; init; } = new();

    /// <summary>Answers the client's HTTP calls in place of the network.</summary>
    public HttpMessageHandler? Web { get; init; }

    /// <summary>Finds the address lookup of the practice server, which it starts if need be. It may fail with a <see cref="StartException"/>.</summary>
    public Func<Task<Uri>> OpenPracticeServer { get; init; } =
        static () => throw new InvalidOperationException("This platform has no practice server.");

    /// <summary>Ends the program.</summary>
    public Action Quit { get; init; } = static () => { };

    public Func<bool> IsFullScreen { get; init; } = static () => false;

    public Action<bool> SetFullScreen { get; init; } = static _ => { };

    /// <summary>Calls a function of the page or program that hosts the client, if one does.</summary>
    public Action<string> CallHost { get; init; } = static _ => { };

    /// <summary>Opens a web page or a phone number outside the program; false if the system has nothing for it.</summary>
    public Func<Uri, bool> OpenAddress { get; init; } = static _ => true;

    /// <summary>Makes the store that sells coin packs, if there is one.</summary>
    public Func<PortalContext, IPurchaseStore>? MakeStore { get; init; }

    /// <summary>Logs in to the social network; none where the client has no program for that.</summary>
    public ISocialLoginProgram? SocialLogin { get; init; }

    /// <summary>Neither window nor sound nor network, and a clock that is moved by hand.</summary>
    public static Platform Headless(ManualClock clock, Func<ILinkPeer>? makePeer = null, HttpMessageHandler? web = null) => new(
        Stage.Headless(clock),
        new(new(web is null ? new() : new(web, disposeHandler: false), clock), new("")),
        new MemoryPreferences(),
        makePeer ?? (static () => throw new InvalidOperationException("This platform has no servers to connect to.")))
    {
        Web = web,
        Random = new(1),
    };
}
