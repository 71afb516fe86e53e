using System.Drawing;
using System.Numerics;
using System.Text;
using System.Text.Json;

namespace HoaDang.Stages.Packages;

/// <summary>
/// The packages of the running program, and what is in them. Ask for a sprite at any time: it fills itself when its
/// package arrives. All calls belong to the stage's thread; only the work behind them runs beside it.
/// </summary>
public sealed class PackageStore(PackageSource source, PackageCache cache) : ISpriteSource
{
    /// <summary>The program's own package says which ones all others share: a name on each line, the general ones first.</summary>
    private const string SharedList = "shared.txt";

    private static readonly SpriteSheet Placeholder = new("placeholder", 32, 32, DrawPlaceholder);

    private readonly Dictionary<string, Package> packages = [];
    private readonly Dictionary<(string Package, string Name), Sprite> sprites = [];
    private readonly Dictionary<string, Sprite> asked = [];
    private readonly Dictionary<(Sprite Like, string Name), Sprite?> siblings = [];
    private readonly List<PackageLoad> loads = [];
    private readonly Dictionary<string, PackageHash> brought = [];
    private VersionList versions = VersionList.Empty;

    /// <summary>A package can be used from now on.</summary>
    public event Action<string>? Added;

    public PackageSource Source { get; } = source;

    /// <summary>Where a name is looked for after the asker's own package.</summary>
    public IReadOnlyList<string> Shared { get; private set; } = [PackageNames.BuiltIn];

    public IReadOnlyCollection<string> Loaded => packages.Keys;

    public bool IsLoaded(string package) => packages.ContainsKey(package);

    /// <summary>The package is in use, in the version that the server has.</summary>
    public bool IsCurrent(string package) => IsLoaded(package)
        && (!versions.TryGet(package, out var hash) || (brought.TryGetValue(package, out var present) && present == hash));

    /// <summary>The server has a version of the package that isn't on this machine.</summary>
    public bool NeedsDownload(string package) =>
        !Source.IsHere && versions.TryGet(package, out var hash) && !IsCurrent(package) && !cache.Has(package, hash);

    /// <summary>The package's load that is under way, if there is one.</summary>
    public PackageLoad? FindLoad(string package)
    {
        // Buttons ask this every frame, so it makes no garbage.
        foreach (var load in loads)
        {
            if (load.Name == package && !load.IsDone)
                return load;
        }

        return null;
    }

    /// <summary>Another store with the same packages, for work on another thread.</summary>
    public PackageStore Copy()
    {
        var copy = new PackageStore(Source, cache);
        foreach (var package in packages.Values)
            copy.Add(package);
        return copy;
    }

    /// <summary>Fetches the list of the current packages; without it none can be loaded.</summary>
    public async Task LoadVersions(CancellationToken stop = default) =>
        versions = await Source.Fetch(PackageNames.VersionListFile, ReadVersions, progress: null, stop);

    /// <summary>Takes in a package that comes with the program.</summary>
    public void Add(Package package)
    {
        Remove(package.Name);
        packages.Add(package.Name, package);
        siblings.Clear();
        if (package.Name == PackageNames.BuiltIn && package.Has(SharedList))
            Shared = Encoding.UTF8.GetString(package.Read(SharedList)).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        foreach (var ((asker, name), sprite) in sprites)
        {
            // A shared package may have lent its picture while the asker's own wasn't there.
            if (sprite.Sheet is null || sprite.Sheet == Placeholder || asker == package.Name)
                Fill(sprite, asker, name);
        }

        Added?.Invoke(package.Name);
    }

    /// <summary>
    /// Brings a package in from the cache or the server. Asking again joins the load that is under way; after a failure it
    /// begins anew.
    /// </summary>
    public PackageLoad Load(string package)
    {
        if (FindLoad(package) is { } running)
            return running;

        var started = new PackageLoad(package);
        if (!versions.TryGet(package, out var hash))
        {
            started.Finish(new InvalidDataException($"The package server has no package {package}."));
            return started;
        }

        started.Hash = hash;
        started.Work = Task.Run(() => Bring(started));
        loads.Add(started);
        return started;
    }

    /// <summary>Takes in what has arrived; to be called once a frame.</summary>
    public void Step()
    {
        for (var i = loads.Count - 1; i >= 0; i--)
        {
            var load = loads[i];
            if (load.IsDone)
            {
                loads.RemoveAt(i);
            }
            else if (load.Work is { IsCompleted: true } work)
            {
                loads.RemoveAt(i);
                if (work.IsCompletedSuccessfully)
                {
                    Add(work.Result);
                    brought[load.Name] = load.Hash;
                    versions = versions.With(load.Name, load.Hash);
                }
                else
                {
                    Log.Warn("Packages", $"{load.Name} can't be loaded: {work.Exception?.InnerException?.Message}");
                }

                load.Finish(work.Exception?.InnerException);
            }
        }
    }

    /// <summary>Drops a package with its textures. Its sprites stay valid and fill themselves when it comes again.</summary>
    public void Remove(string package)
    {
        if (!packages.Remove(package, out var old))
            return;
        siblings.Clear();
        foreach (var sprite in sprites.Values)
        {
            if (sprite.Sheet is { } sheet && old.Sheets.Contains(sheet))
                sprite.Clear();
        }

        foreach (var sheet in old.Sheets)
            sheet.Texture = null;
    }

    /// <summary>
    /// A sprite by its name, looked for in the asker's package and then in the shared ones; "Cowboy:symbols/1" names the
    /// package itself.
    /// </summary>
    public Sprite Sprite(string name, string asker = "")
    {
        if (name.Split(':') is [var package, var rest])
            (asker, name) = (package + ":", rest);
        if (sprites.TryGetValue((asker, name), out var known))
            return known;

        var sprite = new Sprite(name);
        sprites.Add((asker, name), sprite);
        Fill(sprite, asker, name);
        return sprite;
    }

    // Clips ask many times a second, so what they have asked before makes no garbage.
    public Sprite Get(string name) => asked.TryGetValue(name, out var known) ? known : asked[name] = Sprite(name);

    public Sprite? Sibling(Sprite like, string name) => siblings.TryGetValue((like, name), out var known) ? known : FindSibling(like, name);

    /// <summary>The sprite's name with its package, so that it is found whoever asks.</summary>
    public string FullName(string name, string asker) =>
        !name.Contains(':') && packages.TryGetValue(asker, out var own) && own.Sprites.Contains(name) ? $"{asker}:{name}" : name;

    /// <summary>All names that the asker could give, of packages that are there.</summary>
    public IEnumerable<string> SpriteNames(string asker) => Places(asker).SelectMany(place => packages.GetValueOrDefault(place)?.Sprites ?? []);

    /// <summary>Whether the sprite is in a package that is there; asking changes nothing.</summary>
    public bool HasSprite(string name, string asker = "")
    {
        var probe = new Sprite(name);
        return name.Split(':') is [var package, var rest]
            ? packages.GetValueOrDefault(package)?.TryFill(probe, rest) == true
            : Places(asker).Any(place => packages.GetValueOrDefault(place)?.TryFill(probe, name) == true);
    }

    /// <summary>
    /// The bytes of a sound (Ogg Vorbis). "Cowboy:Music" is looked for in that package first, then in the shared ones. Null while
    /// no package that is there has it, so ask again the next time.
    /// </summary>
    public byte[]? Sound(string name)
    {
        var (asker, sound) = name.Split(':') is [var package, var rest] ? (package, rest) : ("", name);
        return Places(asker).Select(packages.GetValueOrDefault).FirstOrDefault(place => place?.Has($"Sound/{sound}.ogg") == true)
            ?.Read($"Sound/{sound}.ogg");
    }

    /// <summary>A file by its package and path, such as "Common/Popup/ShopPopup.xml"; null while its package isn't there.</summary>
    public byte[]? File(string path)
    {
        var (package, file) = AssetPath.Of(path);
        return packages.TryGetValue(package, out var home) && home.Has(file) ? home.Read(file) : null;
    }

    /// <summary>The paths of all files in a folder such as "Common/Look", of packages that are there.</summary>
    public IEnumerable<string> Files(string folder) =>
        from package in packages.Values
        from file in package.Files
        let path = $"{package.Name}/{file}"
        where path.StartsWith(folder + "/", StringComparison.Ordinal)
        orderby path
        select path;

    private static VersionList ReadVersions(byte[] content)
    {
        try
        {
            return VersionList.Read(content);
        }
        catch (JsonException e)
        {
            throw new InvalidDataException("The version list is broken.", e);
        }
    }

    private Sprite? FindSibling(Sprite like, string name)
    {
        if (packages.Values.FirstOrDefault(package => like.Sheet is { } sheet && package.Sheets.Contains(sheet)) is not { } home)
            return null;
        var full = $"{home.Name}:{like.Name[..(like.Name.LastIndexOf('/') + 1)]}{name}";
        return siblings[(like, name)] = HasSprite(full) ? Sprite(full) : null;
    }

    private IEnumerable<string> Places(string asker) => asker.EndsWith(':') ? [asker[..^1]] : Shared.Prepend(asker).Distinct();

    private async Task<Package> Bring(PackageLoad load)
    {
        if (await cache.Read(load.Name, load.Hash, load.Stopped) is not { } content)
        {
            Log.Write("Packages", $"{load.Name} is fetched");
            content = await Fetch(load);
            try
            {
                await cache.Write(load.Name, load.Hash, content, load.Stopped);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn("Packages", $"{load.Name} can't be kept: {e.Message}");
            }
        }

        load.Progress = 1;
        return new Package(load.Name, content);
    }

    private async Task<byte[]> Fetch(PackageLoad load)
    {
        while (true)
        {
            try
            {
                return await Source.Fetch(PackageNames.File(load.Name), Checked, part => load.Progress = part, load.Stopped);
            }
            catch (InvalidDataException)
            {
                // While the player was in the lobby, the server may have got a newer one.
                var current = await Source.Fetch(PackageNames.VersionListFile, ReadVersions, progress: null, load.Stopped);
                if (!current.TryGet(load.Name, out var hash) || hash == load.Hash)
                    throw;
                load.Hash = hash;
            }
        }

        byte[] Checked(byte[] fetched) => PackageHash.Of(fetched) == load.Hash
            ? fetched
            : throw new InvalidDataException($"The package {load.Name} arrived damaged.");
    }

    private void Fill(Sprite sprite, string asker, string name)
    {
        var complete = true;
        foreach (var place in Places(asker))
        {
            if (!packages.TryGetValue(place, out var package))
                complete &= place.Length == 0;
            else if (package.TryFill(sprite, name))
                return;
        }

        if (!complete || sprite.Sheet == Placeholder)
            return;
        Log.Warn("Packages", $"There is no sprite \"{name}\" in {string.Join(", ", Places(asker).Where(p => p.Length > 0))}.");
        var area = new RectangleF(0, 0, Placeholder.Width, Placeholder.Height);
        sprite.Fill(Placeholder, area, new Vector2(area.Width, area.Height), area);
    }

    private static void DrawPlaceholder(Span<byte> pixels)
    {
        for (var i = 0; i < 32 * 32; i++)
        {
            ReadOnlySpan<byte> colour = ((i % 32 / 8) + (i / 32 / 8)) % 2 == 0 ? [232, 72, 127, 255] : [44, 63, 156, 255];
            colour.CopyTo(pixels[(i * 4)..]);
        }
    }
}
