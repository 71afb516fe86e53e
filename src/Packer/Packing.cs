using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO.Compression;
using HoaDang.Packer.Pictures;
using HoaDang.Stages.Packages;

namespace HoaDang.Packer;

/// <summary>Turns the folders of the assets into packages: one file each, and the list of their versions.</summary>
public sealed class Packing(string assets, string output, string cache, Action<string> report)
{
    /// <summary>Files are dated alike, so that equal content makes an equal package.</summary>
    private static readonly DateTimeOffset Date = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly PictureDrawer drawer = new(cache);
    private readonly SheetBuilder sheets = new(cache);

    /// <summary>Makes the packages and returns their contents by name.</summary>
    /// <exception cref="PackException">Something in the assets is wrong; the packages stay as they were.</exception>
    public IReadOnlyDictionary<string, byte[]> Run()
    {
        var watch = Stopwatch.StartNew();
        var folders = Directory.GetDirectories(assets).Order(StringComparer.Ordinal)
            .Where(folder => Path.GetFileName(folder) != "Texts").ToList();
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
            if (!File.Exists(file) || PackageHash.Of(File.ReadAllBytes(file)) != versions[name])
            {
                CacheFile.Write(file, stream => stream.Write(content));
                report($"{name}: {content.Length / 1024:N0} KB");
            }
        }

        var list = new VersionList(versions.Where(v => v.Key != PackageNames.BuiltIn).ToDictionary(v => PackageNames.VersionKey(v.Key), v => v.Value)).Write();
        CacheFile.Write(Path.Combine(output, PackageNames.VersionListFile), stream => stream.Write(list));
        RemoveOld(versions.Keys);
        report($"{versions.Count} packages, {new DirectoryInfo(output).GetFiles().Sum(f => f.Length) / 1e6:0.0} MB, in {watch.Elapsed.TotalSeconds:0.0} s");
        return made;
    }

    private Dictionary<string, List<SheetBuilder.Picture>> DrawAll(List<string> folders)
    {
        var result = new Dictionary<string, List<SheetBuilder.Picture>>();
        var jobs = new List<(string Folder, string Name, string File, PictureRule Rule)>();
        foreach (var folder in folders)
        {
            var root = Path.Combine(folder, "Sprites");
            var files = Directory.Exists(root) ? Directory.GetFiles(root, "*.svg", SearchOption.AllDirectories) : [];
            var names = files.ToDictionary(f => Path.GetRelativePath(root, f)[..^4].Replace('\\', '/'), StringComparer.Ordinal);
            var rules = PictureRules.Load(Path.Combine(folder, PictureRules.FileName));
            jobs.AddRange(rules.Apply(names.Keys).OrderBy(p => p.Name, StringComparer.Ordinal)
                .Select(p => (folder, p.Name, names[p.Picture], p.Rule)));
            result[folder] = [];
        }

        var drawn = new DrawnPicture[jobs.Count];
        var done = 0;
        var step = TimeSpan.FromSeconds(2);
        var next = step;
        var watch = Stopwatch.StartNew();
        // Large pictures take longest and come first, so that no core is left waiting for one at the end.
        var order = Enumerable.Range(0, jobs.Count).OrderByDescending(i => new FileInfo(jobs[i].File).Length).ToArray();
        Parallel.ForEach(Partitioner.Create(order, EnumerablePartitionerOptions.NoBuffering), i =>
        {
            drawn[i] = drawer.Draw(jobs[i].File, jobs[i].Rule);
            var count = Interlocked.Increment(ref done);
            lock (jobs)
            {
                if (watch.Elapsed < next)
                    return;
                next = watch.Elapsed + step;
                report($"{count} of {jobs.Count} pictures drawn");
            }
        });

        for (var i = 0; i < jobs.Count; i++)
            result[jobs[i].Folder].Add(new SheetBuilder.Picture(jobs[i].Name, drawn[i], jobs[i].Rule));
        return result;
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

        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var path = Path.GetRelativePath(folder, file).Replace('\\', '/');
            if (path != PictureRules.FileName && Path.GetExtension(path) != ".svg" && !Path.GetFileName(path).StartsWith('.'))
                yield return (path, File.ReadAllBytes(file));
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
                File.Delete(file);
        }
    }
}
