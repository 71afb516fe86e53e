using HoaDang.Stages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;
using HoaDang.Stages.Windows;

namespace HoaDang.Packer;

/// <summary>Shows a template in a window, and again whenever a file of the assets changes; or saves it as a picture.</summary>
internal sealed class Viewer(string assets, string output, string cache)
{
    private const int SampleRows = 12;

    public void Show(string template, string? picture)
    {
        var stage = new Stage(TimeProvider.System) { Texts = new TextTable(assets) };
        using var http = new HttpClient();
        var packages = new PackageStore(new PackageSource(http, TimeProvider.System), new PackageCache(""));
        stage.Sprites = packages;
        var templates = new TemplateStore(packages);
        using var window = new StageWindow(stage, template);
        Node? shown = null;
        Refresh();
        if (picture is not null)
        {
            // The first frames ask for the sheets and arrange what they show.
            for (var frame = 0; frame < 10 || packages.Decoding; frame++)
            {
                window.Step();
                Thread.Sleep(10);
            }

            window.SavePicture(picture);
            return;
        }

        var changed = false;
        using var watcher = new FileSystemWatcher(assets) { IncludeSubdirectories = true, EnableRaisingEvents = true };
        watcher.Changed += (_, _) => Volatile.Write(ref changed, true);
        stage.Every(TimeSpan.FromSeconds(0.3), () =>
        {
            if (Volatile.Read(ref changed))
            {
                Volatile.Write(ref changed, false);
                Refresh();
            }
        });
        window.Run();

        void Refresh()
        {
            try
            {
                foreach (var (name, content) in new Packing(assets, output, cache, _ => { }).Run())
                    packages.Add(new Package(name, content));
                shown?.DestroyNow();
                shown = templates.Build(template, stage.Root);
                FillLists(shown);
            }
            catch (Exception e) when (e is PackException or TemplateException)
            {
                Console.Error.WriteLine(e.Message);
            }
        }
    }

    /// <summary>Shows the pattern of each list as often as a screen would.</summary>
    private static void FillLists(Node node)
    {
        foreach (var child in node.Children)
            FillLists(child);
        if (node.Find<ListView>() is { } list)
        {
            list.SetRows(static row => row, static (_, _) => { });
            list.Reload(SampleRows);
        }
    }
}
