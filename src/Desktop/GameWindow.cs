using HoaDang.Portal.Core;
using HoaDang.Stages;
using HoaDang.Stages.Packages;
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
        var stage = new Stage(TimeProvider.System)
        {
            ErrorHandler = static (problem, source) => Log.Warn($"{source?.Node}", $"{problem}"),
            TargetFrameRate = FrameRate,
        };

        // A window takes its time to open. Everything else is made meanwhile; if it isn't ready then, the river is shown.
        StageWindow? window = null;
        var packages = Task.Run(ReadPackages);
        var making = Task.Run(() =>
        {
            var client = new PlayersClient(options, packages, stage, () => window!);
            stage.Step();
            return client;
        });
        using (window = new(stage, Title, options.Size.Width, options.Size.Height, () => TellNoDriver(making)))
        {
            try
            {
                var builtIn = packages.GetAwaiter().GetResult().BuiltIn;
                window.Bring(builtIn.Sheets);
                window.ShowWhile(making, builtIn.Sprite("bg_lobby"));
            }
            catch (Exception problem) when (problem is IOException or InvalidDataException && options.Steps is null)
            {
                TroubleScreen.Show(window, stage, problem.Message);
                throw;
            }

            using var client = making.GetAwaiter().GetResult();
            window.SystemEnds += client.SaveSettings;
            ScreenKeeper? awake = null;
            stage.After(TimeSpan.FromSeconds(1), () => awake = new(Title));
            stage.After(TimeSpan.Zero, SetIcon);
            Run(window, stage, options);
            awake?.Dispose();
        }
    }

    /// <summary>Shows one template by itself, without players and servers.</summary>
    /// <exception cref="TemplateException">There is no such template.</exception>
    public static void ShowTemplate(string template, Options options)
    {
        var store = new PackageStore(new(new HttpClient(), TimeProvider.System), new(""));
        PackageFolder.AddAll(PackageFolder.Find(), store);
        var texts = new TextLookup();
        options.ChooseLanguage(texts);
        using var view = new TemplateWindow(template, TimeProvider.System, store, texts, options.Size.Width, options.Size.Height);
        view.Refresh();
        Run(view.Window, view.Stage, options);
    }

    private static void Run(StageWindow window, Stage stage, Options options)
    {
        if (options.Steps is { } steps)
            Steps.Play(steps, new(stage, window.Step) { Patience = TimeSpan.FromSeconds(20) }, window);
        else
            window.Run();
    }

    private static void TellNoDriver(Task<PlayersClient> making)
    {
        // It knows the player's language, and its server may be writing.
        ((IAsyncResult)making).AsyncWaitHandle.WaitOne();
        using var client = making.IsCompletedSuccessfully ? making.Result : null;
        SystemMessage.Show(Title, (client?.Texts ?? new()).Get("NO_GRAPHICS"));
    }

    private static (string Folder, Package BuiltIn) ReadPackages()
    {
        var folder = PackageFolder.Find();
        if (!PackageFolder.Mend(folder, PackageNames.File(PackageNames.BuiltIn)))
            throw new InvalidDataException($"The package {PackageNames.BuiltIn} in {folder} is damaged.");
        return (folder, PackageFolder.Read(folder, PackageNames.BuiltIn).Prepare());
    }

    private static void SetIcon()
    {
        using var icon = typeof(GameWindow).Assembly.GetManifestResourceStream("icon.ico")!;
        StageWindow.SetIcon(icon);
    }
}
