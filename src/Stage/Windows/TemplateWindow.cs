using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;

namespace HoaDang.Stages.Windows;

/// <summary>Shows one template by itself, for people who build screens.</summary>
public sealed class TemplateWindow : IDisposable
{
    private const int SampleRows = 12;

    private readonly string template;
    private readonly TemplateStore templates;
    private Node? shown;

    public TemplateWindow(string template, TimeProvider clock, PackageStore packages, ITextSource texts, int width = 1280, int height = 720)
    {
        this.template = template;
        templates = new(packages);
        Stage = new(clock) { Texts = texts, Sprites = packages };
        Window = new(Stage, template, width, height);
    }

    public Stage Stage { get; }

    public StageWindow Window { get; }

    /// <summary>Builds the template, again if it has changed.</summary>
    /// <exception cref="TemplateException">There is no such template, or it is wrong.</exception>
    public void Refresh()
    {
        shown?.DestroyNow();
        shown = templates.Build(template, Stage.Root);
        FillLists(shown);
    }

    /// <summary>Saves the template as a PNG file, when all has found its place.</summary>
    public void SavePicture(string file)
    {
        for (var frame = 0; frame < 10; frame++)
            Window.Step();
        Window.SavePicture(file);
    }

    public void Dispose() => Window.Dispose();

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
