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
        using var view = new TemplateWindow(template, packages, new TextTable(assets));
        Refresh();
        if (picture is not null)
        {
            view.SavePicture(picture);
            return;
        }

        var changed = false;
        using var watcher = new FileSystemWatcher(assets) { IncludeSubdirectories = true, EnableRaisingEvents = true };
        watcher.Changed += (_, _) => Volatile.Write(ref changed, true);
        view.Stage.Every(TimeSpan.FromSeconds(0.3), () =>
        {
            if (Volatile.Read(ref changed))
            {
                Volatile.Write(ref changed, false);
                Refresh();
            }
        });
        view.Window.Run();

        void Refresh()
        {
            try
            {
                foreach (var (name, content) in new Packing(assets, output, cache, _ => { }).Run())
                    packages.Add(new Package(name, content));
                view.Refresh();
            }
            catch (Exception e) when (e is PackException or TemplateException)
            {
                Console.Error.WriteLine(e.Message);
            }
        }
    }
}
