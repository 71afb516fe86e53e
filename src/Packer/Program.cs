using HoaDang.Packer;
using HoaDang.Stages.Templates;

// packer elements: list what templates can use.
if (args is ["elements"])
{
    foreach (var kind in ElementKind.In(typeof(ElementKind).Assembly).Values.OrderBy(kind => kind.Name))
        Console.WriteLine($"<{kind.Name}> {string.Join(", ", kind.Attributes.Values.OrderBy(a => a.Name).Select(a => $"{a.Name}: {TypeOf(a.Property.PropertyType)}"))}");
    return 0;
}

// packer [ASSETS [OUTPUT]]: make packages of the assets. Both are found from the solution's folder if they aren't given.
if (args.Length > 2 || args.Any(a => a.StartsWith('-')))
{
    Console.Error.WriteLine("use: packer [ASSETS [OUTPUT]]");
    return 2;
}

var home = Directory.GetCurrentDirectory();
while (args.Length == 0 && !Directory.Exists(Path.Combine(home, "assets")))
{
    home = Path.GetDirectoryName(home) ?? throw new DirectoryNotFoundException("There is no folder \"assets\" here or above.");
}

var assets = args.Length > 0 ? args[0] : Path.Combine(home, "assets");
var output = args.Length > 1 ? args[1] : Path.Combine(home, "packages");
var cache = Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "HoaDang", "packer");
try
{
    new Packing(assets, output, cache, Console.WriteLine).Run();
    return 0;
}
catch (Exception e) when (Unwrap(e) is PackException)
{
    Console.Error.WriteLine(Unwrap(e).Message);
    return 1;
}

static string TypeOf(Type type) => Nullable.GetUnderlyingType(type) is { } inner ? TypeOf(inner)
    : type.IsEnum ? string.Join('|', Enum.GetNames(type).Select(n => char.ToLowerInvariant(n[0]) + n[1..]))
    : type.Name switch { "Single" or "Int32" or "Int64" or "Double" => "number", "TimeSpan" => "seconds", "Boolean" => "true|false", var name => name };

static Exception Unwrap(Exception e) => e is AggregateException { InnerException: { } inner } ? Unwrap(inner) : e;
