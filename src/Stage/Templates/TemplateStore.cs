using System.Reflection;
using System.Xml.Linq;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;

namespace HoaDang.Stages.Templates;

/// <summary>Builds screens, windows and rows from the templates of the packages.</summary>
public sealed class TemplateStore
{
    private readonly Assembly[] assemblies;
    private readonly Dictionary<string, ElementKind> kinds = [];
    private readonly Dictionary<AssetPath, (XElement Root, Look Look)> files = [];
    private readonly Dictionary<string, Look> looks = [];

    /// <param name="packages">Where templates and their sprites come from.</param>
    /// <param name="elements">Assemblies with components of their own for templates, beside the stage's.</param>
    public TemplateStore(PackageStore packages, params ReadOnlySpan<Assembly> elements)
    {
        Packages = packages;
        packages.Added += Forget;
        this.assemblies = [.. elements];
        Take(typeof(TemplateStore).Assembly);
        foreach (var assembly in elements)
            Take(assembly);
    }

    public PackageStore Packages { get; }

    /// <summary>Every element with a widget, by name.</summary>
    public IReadOnlyDictionary<string, ElementKind> Elements => kinds;

    /// <summary>Hears of each mistake instead of an exception; what is wrong is left out then.</summary>
    public Action<TemplateException>? Problem { get; set; }

    public bool Has(string template) => Packages.File(template + ".xml") is not null;

    /// <summary>
    /// Builds a template, such as "Common/Popup/CommandPopup", as the parent's last child. Nothing is shown, and no
    /// component enabled, before all of it is there; and when it comes into sight, all its pictures are.
    /// </summary>
    /// <exception cref="FileNotFoundException">The template isn't in the packages that are there.</exception>
    /// <exception cref="TemplateException">The template is wrong.</exception>
    public Node Build(string template, Node parent)
    {
        var path = AssetPath.Of(template);
        var (root, look) = Open(path);
        var builder = new TemplateBuilder(this, look, path.Package, parent.Stage);
        var node = builder.BuildTop(root, System.IO.Path.GetFileName(path.File));
        node.AppearsWhole = true;
        node.MoveTo(parent);
        return node;
    }

    /// <summary>
    /// Builds the largest template of a package on another thread and throws it away. The first time takes several times as
    /// long as any other, and no frame should wait for that.
    /// </summary>
    public Task WarmUp(string package)
    {
        var packages = Packages.Copy();
        return Task.Run(() =>
        {
            var templates = new TemplateStore(packages, assemblies) { Problem = static _ => { } };
            var stage = Stage.Headless(new ManualClock());
            stage.Sprites = packages;
            var files = packages.Files(package).Where(file => file.EndsWith(".xml", StringComparison.Ordinal) && !file.StartsWith($"{package}/Look/", StringComparison.Ordinal));
            if (files.MaxBy(file => packages.File(file)!.Length) is not { } largest)
                return;

            templates.Build(largest[..^4], stage.Root);
            stage.Step();
        });
    }

    private void Take(Assembly assembly)
    {
        foreach (var (name, kind) in ElementKind.In(assembly))
            kinds.Add(name, kind);
    }

    private (XElement Root, Look Look) Open(AssetPath template)
    {
        if (files.TryGetValue(template, out var known))
            return known;
        var file = $"{template}.xml";
        var root = Xml.Read(file, Packages.File(file) ?? throw new FileNotFoundException(
            $"There is no template \"{template}\" in the packages that are there: {string.Join(", ", Packages.Loaded.Order())}.", file));
        var look = new Look(LookOf(template.Package));
        foreach (var element in root.Elements())
            look.Add(element);
        return files[template] = (root, look);
    }

    private Look LookOf(string package)
    {
        if (looks.TryGetValue(package, out var known))
            return known;
        // Each shared package knows the looks of those before it, all others know those of every shared one.
        string[] shared = [.. Packages.Shared.TakeWhile(name => name != package)];
        var wider = shared is [.., var nearest] ? LookOf(nearest) : null;
        var look = new Look(wider);
        foreach (var file in Packages.Files($"{package}/Look").Where(file => file.EndsWith(".xml", StringComparison.Ordinal)))
        {
            foreach (var element in Xml.Read(file, Packages.File(file)!).Elements())
            {
                if (!look.Add(element))
                    throw element.Wrong($"a look holds styles and pieces, not \"{element.Name.LocalName}\".");
            }
        }

        return looks[package] = look;
    }

    private void Forget(string package)
    {
        files.Clear();
        looks.Clear();
    }
}
