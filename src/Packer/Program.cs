using HoaDang.Packer;

const string Use = """
    packer                            make packages of the folder "assets"
    packer ASSETS OUTPUT              the same for other folders
    packer show TEMPLATE [PICTURE]    show a template such as Common/Controls, or save it as a PNG picture
    packer elements [WORD]            list what templates are made of: widgets, shared pieces and styles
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
        case ["elements", .. var word] when word.Length < 2:
            foreach (var entry in new ElementList(assets).Find(word.FirstOrDefault() ?? ""))
                Console.WriteLine(entry);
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
