using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Windows;

namespace HoaDang.Packer;

/// <summary>Shows a template in a window, and again whenever a file of the assets changes; or saves it as a picture.</summary>
internal sealed class Viewer(string assets, string output, string cache)
{
    public void Show(string template, string? picture)
    {
        using var http = new HttpClient();
        var packages = new PackageStore(new PackageSource(http, TimeProvider.System), new PackageCache(""));
        using var view = new TemplateWindow(template, TimeProvider.System, packages, new TextTable(assets));
        if (picture is not null)
        {
            Refresh();
            view.SavePicture(picture);
            return;
        }

        var changed = true;
        using var watcher = new FileSystemWatcher(assets) { IncludeSubdirectories = true, EnableRaisingEvents = true };
        watcher.Changed += (_, _) => Volatile.Write(ref changed, true);
        watcher.Renamed += (_, _) => Volatile.Write(ref changed, true); // So do editors save that write beside the old file.
        watcher.Deleted += (_, _) => Volatile.Write(ref changed, true);
        FollowChanges();
        view.Stage.Every(TimeSpan.FromSeconds(0.3), FollowChanges);
        view.Window.Run();

        void FollowChanges()
        {
            if (!Volatile.Read(ref changed))
                return;

            Volatile.Write(ref changed, false);
            try
            {
                Refresh();
            }
            catch (Exception e) when (e is PackException or TemplateException or IOException)
            {
                CommandLine.Note(e.Message); // The next change may mend it.
            }
        }

        void Refresh()
        {
            foreach (var (name, content) in new Packing(assets, output, cache, _ => { }).Run())
                packages.Add(new Package(name, content));
            view.Stage.Texts = new TextTable(assets);
            view.Refresh();
        }
    }
}
