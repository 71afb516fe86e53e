using System.Diagnostics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Shop;
using HoaDang.Portal.Startup;
using HoaDang.PracticeServers;
using HoaDang.Stages;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Sound;
using HoaDang.Stages.Storage;
using HoaDang.Stages.Windows;

namespace HoaDang.Desktop;

/// <summary>The client on a player's machine, with its settings, its sounds and the practice server: all but the window.</summary>
public sealed class PlayersClient : IDisposable
{
    /// <summary>How long the window and its sound may take to close.</summary>
    private static readonly TimeSpan LongestEnd = TimeSpan.FromSeconds(3);

    private readonly Options options;
    private readonly string packageFolder;
    private readonly Preferences preferences;
    private readonly SoundPlayer sounds;
    private readonly ClientApp app;
    private Task<PracticeServer>? server;

    /// <param name="packages">The folder of packages, and the one that comes with the program; they may still be read.</param>
    /// <param name="window">Gives the window; it may still be opening.</param>
    public PlayersClient(Options options, Task<(string Folder, Package BuiltIn)> packages, Stage stage, Func<StageWindow> window)
    {
        this.options = options;
        var store = new PackageStore(new(new HttpClient(new WebHandler()), TimeProvider.System), new(Path.Combine(options.DataFolder, "cache")));
        preferences = new(Path.Combine(options.DataFolder, "settings.json"));
        sounds = new(name => store.Sound(name));
        (packageFolder, var builtIn) = packages.GetAwaiter().GetResult();
        store.Add(builtIn);

        stage.FrameBegan += sounds.Update;
        stage.Every(TimeSpan.FromSeconds(5), preferences.SaveBeside);
        // What a game leaves behind goes soon, and no frame waits for that.
        stage.Every(TimeSpan.FromSeconds(30), static () => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false));
        app = new(options.Settings, new(stage, store, preferences, static () => new WebSocketPeer())
        {
            OpenChannel = sounds.OpenChannel,
            OpenPracticeServer = OpenPracticeServer,
            Quit = () => window().Closing = true,
            IsFullScreen = () => window().FullScreen,
            SetFullScreen = on => window().FullScreen = on,
            OpenAddress = SystemPrograms.Open,
            MakeStore = options.Settings.LookupUrl is null ? static portal => new PracticeStore(portal) : null,
            SocialLogin = OperatingSystem.IsWindows() ? new SocialLoginProgram(options.Settings) : null,
        }, kind: options.Kind);
        store.Added += package => app.Portal.Templates.WarmUp(package);
        options.ChooseLanguage(app.Portal.Texts);
    }

    public TextLookup Texts => app.Portal.Texts;

    public void SaveSettings() => preferences.Save();

    public void Dispose()
    {
        // The window has to stay on the thread that made it, so nothing is awaited here.
        app.DisposeAsync().AsTask().GetAwaiter().GetResult();
        preferences.Dispose(); // Before a window that waits for the server's folder gets it.
        if (server is { IsFaulted: false })
            server.GetAwaiter().GetResult().DisposeAsync().AsTask().GetAwaiter().GetResult();
        // All is stored. The system's sound server, clipboard or input method may be frozen, and would be waited for without an end.
        if (OperatingSystem.IsLinux()) // Windows may still have to show what went wrong.
            new Thread(EndAnyway) { IsBackground = true }.Start();
        sounds.Dispose();
    }

    private static void EndAnyway()
    {
        Thread.Sleep(LongestEnd);
        using var program = Process.GetCurrentProcess();
        program.Kill();
    }

    private async Task<Uri> OpenPracticeServer()
    {
        if (server is { IsFaulted: true })
            app.Portal.Stage.FrameBegan += FollowFirstWindow;
        if (server is null or { IsFaulted: true })
            server = Task.Run(StartServer);
        var running = await server;
        running.Hub.Translate = app.Portal.Texts.Get;
        return running.LookupUrl;
    }

    /// <summary>Goes on with the settings of the window that had the practice server before.</summary>
    private void FollowFirstWindow()
    {
        if (server is not { IsCompleted: true })
            return;

        app.Portal.Stage.FrameBegan -= FollowFirstWindow;
        if (!server.IsCompletedSuccessfully)
            return;

        preferences.ReadAgain();
        app.Portal.FollowPreferences();
        options.ChooseLanguage(app.Portal.Texts);
    }

    /// <exception cref="StartException">The data folder can't be used, say because of a second window.</exception>
    private async Task<PracticeServer> StartServer()
    {
        try
        {
            return await PracticeServer.StartAsync(new()
            {
                Clock = TimeProvider.System,
                DataFolder = Path.Combine(options.DataFolder, "server"),
                PackageFolder = packageFolder,
                MendPackage = file => PackageFolder.Mend(packageFolder, file),
                PassPhrase = options.Settings.PassPhrase,
            });
        }
        catch (FolderInUseException problem)
        {
            throw new StartException("OPEN_ELSEWHERE", problem);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            throw new StartException("DATA_FOLDER_CLOSED", problem);
        }
    }
}
