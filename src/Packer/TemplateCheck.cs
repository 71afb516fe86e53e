using HoaDang.Stages;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Timing;

namespace HoaDang.Packer;

/// <summary>Builds every template once, to find what is wrong in any of them before somebody plays.</summary>
internal sealed class TemplateCheck(string assets)
{
    /// <exception cref="PackException">Lists every mistake with its file and line.</exception>
    public void Run(IReadOnlyList<Package> packages)
    {
        using var http = new HttpClient();
        var store = new PackageStore(new PackageSource(http, TimeProvider.System), new PackageCache(""));
        foreach (var package in packages)
            store.Add(package);

        var stage = Stage.Headless(new ManualClock());
        stage.Sprites = store;
        stage.Texts = new TextTable(assets);
        var problems = new SortedSet<string>(StringComparer.Ordinal);
        var templates = new TemplateStore(store) { Problem = e => problems.Add(Where(e)) };
        foreach (var file in packages.SelectMany(package => package.Files.Select(file => $"{package.Name}/{file}")))
        {
            if (Path.GetExtension(file) != ".xml" || file.Split('/')[1] == "Look")
                continue;
            try
            {
                templates.Build(file[..^4], stage.Root).DestroyNow();
            }
            catch (TemplateException e)
            {
                problems.Add(Where(e));
            }
        }

        if (problems.Count > 0)
            throw new PackException(string.Join('\n', problems));
    }

    private string Where(TemplateException e) => $"{Path.Combine(assets, e.File)}({e.Line}): {e.Problem}";
}
