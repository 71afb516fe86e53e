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
        var clock = new ManualClock();
        using var http = new HttpClient();
        var store = new PackageStore(new PackageSource(http, clock), new PackageCache(""));
        foreach (var package in packages)
            store.Add(package);

        var stage = Stage.Headless(clock);
        stage.Sprites = store;
        stage.Texts = new TextTable(assets);
        var problems = new List<TemplateException>();
        var templates = new TemplateStore(store) { Problem = problems.Add };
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
                problems.Add(e);
            }
        }

        if (problems.Count > 0)
            throw new PackException(string.Join('\n', Tell(problems)));
    }

    /// <summary>Each mistake once: one in a shared piece is met wherever that is used.</summary>
    private IEnumerable<string> Tell(IEnumerable<TemplateException> problems) =>
        from problem in problems.DistinctBy(problem => (problem.File, problem.Line, problem.Problem))
        orderby problem.File, problem.Line
        let user = problem.UsedBy is { } place && !place.StartsWith(problem.File, StringComparison.Ordinal) ? $" Used by {Place(place)}." : ""
        select $"{Place(problem.File)}({problem.Line}): {problem.Problem}{user}";

    /// <summary>A template's file as this system writes it, so that editors open it from the message.</summary>
    private string Place(string file) => Path.GetFullPath(Path.Combine(assets, file));
}
