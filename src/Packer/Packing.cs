using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO.Compression;
using System.IO.Enumeration;
using HoaDang.Packer.Pictures;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Storage;

namespace HoaDang.Packer;

/// <summary>Turns the folders of the assets into packages: one file each, and the list of their versions.</summary>
public sealed class Packing(string assets, string output, string cache, Action<string> report)
{
    /// <summary>Files are dated alike, so that equal content makes an equal package.</summary>
    private static readonly DateTimeOffset Date = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.1);

    private const string SoundNames = "sounds.txt";

    private const string SharedTemplates = "templates.txt";

    private readonly PictureDrawer drawer = new(cache);
    private readonly SheetBuilder sheets = new(cache);

    /// <summary>Makes the packages and returns their contents by name.</summary>
    /// <exception cref="PackException">Something in the assets is wrong; the packages stay as they were.</exception>
    public IReadOnlyDictionary<string, byte[]> Run()
    {
        using var turn = WaitForTurn();
        try
        {
            return Pack();
        }
        catch (AggregateException e) when (e.Flatten().InnerExceptions.OfType<PackException>().ToList() is { Count: > 0 } mistakes)
        {
            throw new PackException(string.Join('\n', mistakes.Select(mistake => mistake.Message).Distinct())); // From several cores at once.
        }
    }

    /// <summary>Several packers at once would draw the same pictures, and take each other's new files for old ones.</summary>
    private FileStream WaitForTurn()
    {
        Directory.CreateDirectory(cache);
        for (var waits = false; ; waits = true)
        {
            if (FileClaim.TryTake(Path.Combine(cache, "turn")) is { } turn)
                return turn;
            if (!waits)
                report("Waiting for another packer");
            Thread.Sleep(Pause);
        }
    }

    private ConcurrentDictionary<string, byte[]> Pack()
    {
        var watch = Stopwatch.StartNew();
        var folders = Directory.GetDirectories(assets).Order(StringComparer.Ordinal)
            .Where(folder => Path.GetFileName(folder) is not ("Texts" or ['.', ..])).ToList();
        if (folders.Find(folder => !PackageNames.IsName(Path.GetFileName(folder))) is { } wrong)
            throw new PackException($"{wrong}: packages are called by letters and digits only.");
        var pictures = DrawAll(folders);

        var made = new ConcurrentDictionary<string, byte[]>();
        Parallel.ForEach(folders, folder =>
        {
            var name = Path.GetFileName(folder);
            made[name] = Write(name, Contents(folder, pictures[folder]));
        });

        new TemplateCheck(assets).Run([.. made.OrderBy(p => p.Key, StringComparer.Ordinal).Select(p => new Package(p.Key, p.Value))]);

        var versions = new Dictionary<string, PackageHash>();
        foreach (var (name, content) in made.OrderBy(p => p.Key, StringComparer.Ordinal))
        {
            versions[name] = PackageHash.Of(content);
            var file = Path.Combine(output, PackageNames.File(name));
            if (!File.Exists(file) || PackageHash.Of(SharedFile.Read(file)) != versions[name])
            {
                CacheFile.Write(file, stream => stream.Write(content));
                report(Measure(name, content));
            }
        }

        var list = new VersionList(versions.ToDictionary(v => PackageNames.VersionKey(v.Key), v => v.Value)).Write();
        CacheFile.Write(Path.Combine(output, PackageNames.VersionListFile), stream => stream.Write(list));
        RemoveOld(versions.Keys);
        report($"{versions.Count} packages, {new DirectoryInfo(output).GetFiles().Sum(f => f.Length) / 1e6:0.0} MB, in {watch.Elapsed.TotalSeconds:0.0} s");
        return made;
    }

    /// <summary>What a package costs its players: the download, the memory of its pictures, and the time until all is there.</summary>
    private static string Measure(string name, byte[] content)
    {
        var watch = Stopwatch.StartNew();
        _ = PackageHash.Of(content);
        var package = new Package(name, content);
        Task.WaitAll([.. package.Sheets.Select(sheet => sheet.Prepare())]);
        var seconds = watch.Elapsed.TotalSeconds;
        var textures = package.Sheets.Sum(sheet => sheet.Width * sheet.Height * 4 * 4 / 3); // With their smaller copies.
        return $"{name}: {content.Length / 1e6:0.0} MB, {textures / 1e6:0} MB of pictures in memory, ready in {seconds:0.00} s";
    }

    private Dictionary<string, List<SheetBuilder.Picture>> DrawAll(List<string> folders)
    {
        var rules = folders.ToDictionary(folder => Path.GetFileName(folder), PictureRules.Load);
        var pictures = folders.ToDictionary(folder => folder, folder => rules[Path.GetFileName(folder)].Apply(rules));

        // Large pictures take longest and come first, so that no core is left waiting for one at the end.
        var jobs = pictures.Values.SelectMany(all => all.Select(picture => (picture.File, picture.Rule))).Distinct()
            .OrderByDescending(job => new FileInfo(job.File).Length).ToList();
        var drawn = new ConcurrentDictionary<(string, PictureRule), DrawnPicture>();
        var step = TimeSpan.FromSeconds(2);
        var next = step;
        var watch = Stopwatch.StartNew();
        Parallel.ForEach(Partitioner.Create(jobs, EnumerablePartitionerOptions.NoBuffering), job =>
        {
            drawn[job] = drawer.Draw(job.File, job.Rule);
            lock (jobs)
            {
                if (watch.Elapsed < next)
                    return;
                next = watch.Elapsed + step;
                report($"{drawn.Count} of {jobs.Count} pictures drawn");
            }
        });

        return pictures.ToDictionary(p => p.Key, p => p.Value
            .Select(picture => new SheetBuilder.Picture(picture.Name, drawn[(picture.File, picture.Rule)], picture.Rule)).ToList());
    }

    private IEnumerable<(string File, byte[] Content)> Contents(string folder, List<SheetBuilder.Picture> pictures)
    {
        if (pictures.Count > 0)
        {
            var built = sheets.Build(pictures);
            yield return (SpriteTable.FileName, built.Table.Write());
            foreach (var file in built.Files)
                yield return file;
        }

        foreach (var (path, file) in Files(folder))
        {
            if (path is not (PictureRules.FileName or SoundNames or SharedTemplates) && Path.GetExtension(path) != ".svg" && !Path.GetFileName(path).StartsWith('.'))
                yield return (path, File.ReadAllBytes(file));
        }

        foreach (var template in TemplatesOfOthers(folder))
            yield return template;
        foreach (var sound in SecondNames(folder))
            yield return sound;
    }

    private static IEnumerable<(string Path, string File)> Files(string folder) =>
        Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(file => (Path.GetRelativePath(folder, file).Replace('\\', '/'), file));

    /// <summary>
    /// The file "templates.txt": lines as "Fish2D:Popup/*" name templates and pieces of another package. They find the pictures and
    /// pieces of this one; a file that this one has itself takes the place of the other.
    /// </summary>
    private IEnumerable<(string File, byte[] Content)> TemplatesOfOthers(string folder)
    {
        var list = Path.Combine(folder, SharedTemplates);
        foreach (var (words, line) in AssetList.Read(AssetList.Load(list)))
        {
            if (words is not [var word] || word.Split(':') is not [var package, var pattern] || !Directory.Exists(Path.Combine(assets, package)))
                throw new PackException(list, line, "expected \"Package:name\", where the name may hold *.");
            var found = Files(Path.Combine(assets, package))
                .Where(file => Path.GetExtension(file.Path) == ".xml" && FileSystemName.MatchesSimpleExpression(pattern, file.Path.AsSpan()[..^4], ignoreCase: false)).ToList();
            if (found.Count == 0)
                throw new PackException(list, line, $"no template is called \"{word}\".");
            foreach (var (path, file) in found.Where(file => !File.Exists(Path.Combine(folder, file.Path))))
                yield return (path, File.ReadAllBytes(file));
        }
    }

    /// <summary>The file "sounds.txt": lines of "other = name", where "Slot:name" is a sound of another package.</summary>
    private IEnumerable<(string File, byte[] Content)> SecondNames(string folder)
    {
        var list = Path.Combine(folder, SoundNames);
        foreach (var (words, line) in AssetList.Read(AssetList.Load(list)))
        {
            if (words is not [var name, "=", var target])
                throw new PackException(list, line, "expected \"other = name\".");
            var (home, sound) = target.Split(':') is [var package, var rest] ? (Path.Combine(assets, package), rest) : (folder, target);
            var file = Path.Combine(home, "Sound", sound + ".ogg");
            yield return File.Exists(file)
                ? ($"Sound/{name}.ogg", File.ReadAllBytes(file))
                : throw new PackException(list, line, $"no sound is called \"{target}\".");
        }
    }

    private static byte[] Write(string name, IEnumerable<(string File, byte[] Content)> files)
    {
        var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        var memory = new MemoryStream();
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (file, content) in files)
            {
                if (!names.Add(file))
                    throw new PackException(name, 1, $"the package holds \"{file}\" twice.");
                var packed = Path.GetExtension(file) is ".webp" or ".ogg";
                var entry = zip.CreateEntry(file, packed ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = Date;
                using var stream = entry.Open();
                stream.Write(content);
            }
        }

        return memory.ToArray();
    }

    private void RemoveOld(IEnumerable<string> packages)
    {
        var keep = packages.Select(PackageNames.File).Append(PackageNames.VersionListFile).ToHashSet();
        foreach (var file in Directory.GetFiles(output))
        {
            if (!keep.Contains(Path.GetFileName(file)))
                SharedFile.Delete(file);
        }
    }
}
