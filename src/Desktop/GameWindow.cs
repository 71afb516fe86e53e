using System.Diagnostics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Startup;
using HoaDang.PracticeServers;
using HoaDang.Stages;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Sound;
using HoaDang.Stages.Storage;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Windows;

namespace HoaDang.Desktop;

/// <summary>Runs the client in a window until the player closes it.</summary>
public static class GameWindow
{
    public const string Title = "Hoa Đăng";

    private const int FrameRate = 40;

    public static void Run(Options options)
    {
        var settings = options.Settings;
        Task<PracticeServer>? server = null;
        ClientApp? app = null;

        var packages = Task.Run(static () =>
        {
            var folder = PackageFolder.Find();
            if (!PackageFolder.Mend(folder, PackageNames.File(PackageNames.BuiltIn)))
                throw new InvalidDataException($"The package {PackageNames.BuiltIn} in {folder} is damaged.");
            return (Folder: folder, BuiltIn: PackageFolder.Read(folder, PackageNames.BuiltIn).Prepare());
        });

        var stage = new Stage(TimeProvider.System)
        {
            ErrorHandler = static (problem, source) => Log.Warn($"{source?.Node}", $"{problem}"),
            TargetFrameRate = FrameRate,
        };
        using var window = new StageWindow(stage, Title, options.Size.Width, options.Size.Height);
        using (var icon = typeof(GameWindow).Assembly.GetManifestResourceStream("icon.ico")!)
            StageWindow.SetIcon(icon);
        var store = new PackageStore(
            new(new HttpClient(), TimeProvider.System), new(Path.Combine(options.DataFolder, "cache")));
        try
        {
            store.Add(packages.GetAwaiter().GetResult().BuiltIn);
        }
        catch (Exception problem) when (problem is IOException or InvalidDataException && options.Steps is null)
        {
            TroubleScreen.Show(window, stage, problem.Message);
            throw;
        }

        using var preferences = new Preferences(Path.Combine(options.DataFolder, "settings.json"));
        using var sounds = new SoundPlayer(name => store.Sound(name));
        stage.FrameBegan += sounds.Update;
        stage.Every(TimeSpan.FromSeconds(5), preferences.Save);
        // What a game leaves behind goes soon, and no frame waits for that.
        stage.Every(TimeSpan.FromSeconds(30), static () => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false));
        using var awake = new ScreenKeeper(Title);

        var platform = new Platform(stage, store, preferences, static () => new WebSocketPeer())
        {
            OpenChannel = sounds.OpenChannel,
            OpenPracticeServer = OpenPracticeServer,
            Quit = () => window.Closing = true,
            IsFullScreen = () => window.FullScreen,
            SetFullScreen = on => window.FullScreen = on,
            OpenAddress = static address => Process.Start(CallFor(address))?.Dispose(),
            SocialLogin = OperatingSystem.IsWindows() ? new SocialLoginProgram(settings) : null,
        };
        app = new ClientApp(settings, platform, secondClient: options.SecondClient);
        preferences.Save(); // On the first start the device got the id that opens its account.
        SetLanguage(app.Portal.Texts, options);
        Run(window, stage, options);

        // The window has to stay on the thread that made it, so nothing is awaited here.
        app.DisposeAsync().AsTask().GetAwaiter().GetResult();
        if (server is { IsFaulted: false })
            server.GetAwaiter().GetResult().DisposeAsync().AsTask().GetAwaiter().GetResult();

        async Task<Uri> OpenPracticeServer()
        {
            if (server is null or { IsFaulted: true })
                server = StartServer(settings, options.DataFolder, packages.Result.Folder);
            var running = await server;
            running.Hub.Translate = app!.Portal.Texts.Get;
            return running.LookupUrl;
        }
    }

    /// <summary>Asks the system for its program for an address, which stays escaped: what it holds may mean something to a shell.</summary>
    public static ProcessStartInfo CallFor(Uri address) => new(address.AbsoluteUri) { UseShellExecute = true };

    /// <summary>Shows one template by itself, without players and servers.</summary>
    /// <exception cref="TemplateException">There is no such template.</exception>
    public static void ShowTemplate(string template, Options options)
    {
        var store = new PackageStore(new(new HttpClient(), TimeProvider.System), new(""));
        PackageFolder.AddAll(PackageFolder.Find(), store);
        var texts = new TextLookup();
        SetLanguage(texts, options);
        using var view = new TemplateWindow(template, TimeProvider.System, store, texts, options.Size.Width, options.Size.Height);
        view.Refresh();
        Run(view.Window, view.Stage, options);
    }

    private static void SetLanguage(TextLookup texts, Options options)
    {
        if (options.Language is { } language)
            texts.SetupLanguage(language == "en" ? LANGUAGE_TYPE.Eng : LANGUAGE_TYPE.Vni);
    }

    private static void Run(StageWindow window, Stage stage, Options options)
    {
        if (options.Steps is { } steps)
            Steps.Play(steps, new(stage, window.Step) { Patience = TimeSpan.FromSeconds(20) }, window);
        else
            window.Run();
    }

    /// <exception cref="StartException">The data folder can't be used, say because of a second window.</exception>
    private static Task<PracticeServer> StartServer(ClientSettings settings, string dataFolder, string packageFolder) =>
        Task.Run(async () =>
        {
            try
            {
                return await PracticeServer.StartAsync(new()
                {
                    Clock = TimeProvider.System,
                    DataFolder = Path.Combine(dataFolder, "server"),
                    PackageFolder = packageFolder,
                    MendPackage = file => PackageFolder.Mend(packageFolder, file),
                    PassPhrase = settings.PassPhrase,
                });
            }
            catch (FolderInUseException problem)
            {
                throw new StartException("NO_PRACTICE_SERVER", problem);
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                throw new StartException("DATA_FOLDER_CLOSED", problem);
            }
        });
}
