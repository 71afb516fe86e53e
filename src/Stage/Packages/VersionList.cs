using System.Text;
using System.Text.Json;

namespace HoaDang.Stages.Packages;

/// <summary>The package server's list of what is current: version key to content hash.</summary>
public sealed class VersionList(IReadOnlyDictionary<string, PackageHash> versions)
{
    public static VersionList Empty { get; } = new(new Dictionary<string, PackageHash>());

    /// <summary>The hash of a package; false when the server doesn't have it.</summary>
    public bool TryGet(string package, out PackageHash hash) => versions.TryGetValue(PackageNames.VersionKey(package), out hash);

    /// <summary>The same list with another version of a package.</summary>
    public VersionList With(string package, PackageHash hash) =>
        new(new Dictionary<string, PackageHash>(versions) { [PackageNames.VersionKey(package)] = hash });

    /// <exception cref="JsonException">This isn't a version list.</exception>
    public static VersionList Read(ReadOnlySpan<byte> json)
    {
        var result = new Dictionary<string, PackageHash>();
        // Some editors begin each file with a mark.
        var reader = new Utf8JsonReader(json.StartsWith(Encoding.UTF8.Preamble) ? json[Encoding.UTF8.Preamble.Length..] : json);
        using var document = JsonDocument.ParseValue(ref reader);
        if (document.RootElement.ValueKind != JsonValueKind.Object)
            throw new JsonException("The version list isn't an object.");
        foreach (var member in document.RootElement.EnumerateObject())
        {
            if (member.Value.ValueKind != JsonValueKind.String || !PackageHash.TryParse(member.Value.GetString(), out var hash))
                throw new JsonException($"\"{member.Name}\" has no hash of 32 hexadecimal digits.");
            result.TryAdd(member.Name, hash); // The first of a key holds.
        }

        return new VersionList(result);
    }

    public byte[] Write()
    {
        using var memory = new MemoryStream();
        using (var writer = new Utf8JsonWriter(memory, new JsonWriterOptions { Indented = true, NewLine = "\n" }))
        {
            writer.WriteStartObject();
            foreach (var (key, hash) in versions.OrderBy(v => v.Key, StringComparer.Ordinal))
                writer.WriteString(key, hash.ToString());
            writer.WriteEndObject();
        }

        return memory.ToArray();
    }
}
