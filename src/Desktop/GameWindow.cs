using System.Diagnostics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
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
        var packageFolder = PackageFolder.Find();
        Task<PracticeServer?>? server = null;
        ClientApp? app = null;

        var builtIn = Task.Run(() => PackageFolder.Read(packageFolder, PackageNames.BuiltIn).Prepare());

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
        store.Add(builtIn.GetAwaiter().GetResult());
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
            OpenAddress = static address => Process.Start(new ProcessStartInfo(address.ToString()) { UseShellExecute = true })?.Dispose(),
            SocialLogin = OperatingSystem.IsWindows() ? new SocialLoginProgram(settings) : null,
        };
        app = new ClientApp(settings, platform);
        preferences.Save(); // On the first start the device got the id that opens its account.
        SetLanguage(app.Portal.Texts, options);
        Run(window, stage, options);

        // The window has to stay on the thread that made it, so nothing is awaited here.
        app.DisposeAsync().AsTask().GetAwaiter().GetResult();
        server?.GetAwaiter().GetResult()?.DisposeAsync().AsTask().GetAwaiter().GetResult();

        async Task<Uri?> OpenPracticeServer()
        {
            if (server is null or { IsCompletedSuccessfully: true, Result: null })
                server = StartServer(settings, options.DataFolder, packageFolder);
            var running = await server;
            running?.Hub.Translate = app!.Portal.Texts.Get;
            return running?.LookupUrl;
        }
    }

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

    /// <returns>Nothing when the data folder can't be used, say by a second window; the client tells the player.</returns>
    private static Task<PracticeServer?> StartServer(ClientSettings settings, string dataFolder, string packageFolder) =>
        Task.Run(async () =>
        {
            try
            {
                return await PracticeServer.StartAsync(new()
                {
                    Clock = TimeProvider.System,
                    DataFolder = Path.Combine(dataFolder, "server"),
                    PackageFolder = packageFolder,
                    PassPhrase = settings.PassPhrase,
                });
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                Log.Warn("start", problem.Message);
                return null;
            }
        });
}
