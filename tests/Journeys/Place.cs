using System.Net;
using HoaDang.Desktop;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Shop;
using HoaDang.PracticeServers;
using HoaDang.Stages;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Storage;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>A practice server, and what its players' devices need to reach it.</summary>
internal abstract class Place : IDisposable
{
    public abstract PracticeServer Server { get; }

    public abstract Uri LookupUrl { get; }

    public abstract Platform MakePlatform(IPreferenceStore preferences);

    /// <summary>Lets a frame's time pass and runs the frame.</summary>
    public abstract void RunFrame(Stage stage);

    /// <summary>Lets time pass while no client is open.</summary>
    public virtual void LetPass(TimeSpan time) => throw new NotSupportedException("The machine's clock can't be moved.");

    public virtual void Dispose() => Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
}

/// <summary>Everything in this thread, by a clock that is moved by hand: an hour of play takes seconds.</summary>
internal sealed class InProcess : Place
{
    private readonly ManualClock clock = new();

    public InProcess() => Server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });

    public override PracticeServer Server { get; }

    public override Uri LookupUrl => InProcessWeb.LookupUrl;

    public override Platform MakePlatform(IPreferenceStore preferences)
    {
        var platform = Platform.Headless(clock, () => ClientApp.MakePeer(Server), new InProcessWeb(Server.Hub.GameService)) with
        {
            Preferences = preferences,
            MakeStore = static portal => new PracticeStore(portal),
        };
        PackageFolder.AddAll(PackageFolder.Find(), platform.Packages);
        return platform;
    }

    public override void RunFrame(Stage stage) => stage.Run(TimeSpan.FromSeconds(1.0 / stage.TargetFrameRate));

    public override void LetPass(TimeSpan time) => clock.Advance(time);
}

/// <summary>Real sockets and files, by the machine's clock. Packages are fetched and kept as on a player's machine.</summary>
internal sealed class Online : Place
{
    private readonly string folder = Directory.CreateTempSubdirectory("journey").FullName;

    // A proxy that the system names can't reach the servers on this machine.
    static Online() => HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:9");

    public Online()
    {
        Directory.CreateDirectory(PackagesOffered);
        foreach (var file in Directory.GetFiles(PackageFolder.Find()))
            File.Copy(file, Path.Combine(PackagesOffered, Path.GetFileName(file)));
        Server = PracticeServer.StartAsync(new() { Clock = TimeProvider.System, PackageFolder = PackagesOffered }).GetAwaiter().GetResult();
    }

    public override PracticeServer Server { get; }

    public override Uri LookupUrl => Server.LookupUrl;

    /// <summary>What the server hands out.</summary>
    public string PackagesOffered => Path.Combine(folder, "offered");

    /// <summary>Where the client keeps what it has fetched.</summary>
    public string PackagesKept => Path.Combine(folder, "kept");

    public override Platform MakePlatform(IPreferenceStore preferences)
    {
        var packages = new PackageStore(new(new HttpClient(new WebHandler()), TimeProvider.System), new(PackagesKept));
        packages.Add(PackageFolder.Read(PackageFolder.Find(), PackageNames.BuiltIn));
        return new(new Stage(TimeProvider.System), packages, preferences, static () => new WebSocketPeer());
    }

    public override void RunFrame(Stage stage)
    {
        Thread.Sleep(TimeSpan.FromSeconds(1.0 / stage.TargetFrameRate));
        stage.Step();
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
