using HoaDang.Packer;
using HoaDang.Stages.Templates;

const string Use = """
    packer                            make packages of the folder "assets"
    packer ASSETS OUTPUT              the same for other folders
    packer show TEMPLATE [PICTURE]    show a template such as Common/Controls, or save it as a PNG picture
    packer elements                   list the elements of templates with their attributes
    """;

var home = Directory.GetCurrentDirectory();
while (!Directory.Exists(Path.Combine(home, "assets")) && Path.GetDirectoryName(home) is { } above)
    home = above;
var assets = Path.Combine(home, "assets");
var output = Path.Combine(home, "packages");
var cache = Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "HoaDang", "packer");

try
{
    switch (args)
    {
        case []:
            new Packing(assets, output, cache, Console.WriteLine).Run();
            return 0;
        case ["show", var template, .. var picture] when picture.Length < 2:
            new Viewer(assets, output, cache).Show(template, picture.FirstOrDefault());
            return 0;
        case ["elements"]:
            ListElements();
            return 0;
        case [var from, var to]:
            new Packing(from, to, cache, Console.WriteLine).Run();
            return 0;
        default:
            Console.Error.WriteLine(Use);
            return 2;
    }
}
catch (Exception e) when (e is PackException or DirectoryNotFoundException or FileNotFoundException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

static void ListElements()
{
    foreach (var kind in ElementKind.In(typeof(ElementKind).Assembly).Values.OrderBy(kind => kind.Name))
    {
        Console.WriteLine($"<{kind.Name}>");
        foreach (var attribute in kind.Attributes.Values.OrderBy(a => a.Name))
            Console.WriteLine($"    {attribute.Name}: {TypeOf(attribute.Property.PropertyType)}");
    }
}

static string TypeOf(Type type) => Nullable.GetUnderlyingType(type) is { } inner ? TypeOf(inner)
    : type.IsEnum ? string.Join(", ", Enum.GetNames(type).Select(n => char.ToLowerInvariant(n[0]) + n[1..]))
    : type.Name switch
    {
        "Single" or "Int32" or "Int64" or "Double" => "number",
        "TimeSpan" => "seconds",
        "Boolean" => "true, false",
        "Vector2" => "x,y",
        "String" => "text",
        "Tint" => "colour, or two from top to bottom",
        "Color" => "colour",
        var name when type.IsAssignableTo(typeof(HoaDang.Stages.Nodes.Component)) => $"path of a node with {name}",
        "Node" => "path of a node",
        var name => name,
    };
