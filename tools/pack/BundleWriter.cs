/*
 * Gathers files and entries in memory and turns them into the bytes of a ZIP. Add the content
 * first, then call Finish, which writes the sorted entries as one more file, the index, and packs
 * everything. Sorted names, a fixed time and numbers in the invariant culture keep the bytes the
 * same.
 */
using System.Globalization;
using System.IO.Compression;
using System.Text;
using Town.Engine;

namespace Town.Pack;

/// <summary>Writes a bundle: a plain ZIP with a table of contents. The same content always gives the same bytes.</summary>
sealed class BundleWriter
{
    /// <summary>
    /// ZIP stores a time for each file; the current one would change the bytes with each run.
    /// </summary>
    static readonly DateTimeOffset Always = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// A second file of the same name replaces the first.
    /// </summary>
    readonly SortedDictionary<string, byte[]> _files = new(StringComparer.Ordinal);
    readonly List<AssetEntry> _entries = [];

    public void File(string name, byte[] content) => _files[name] = content;

    public void Add(AssetEntry entry) => _entries.Add(entry);

    public void Add(AssetEntry entry, byte[] content)
    {
        File(entry.File, content);
        Add(entry);
    }

    public void Add(AssetEntry entry, string content) => Add(entry, Encoding.UTF8.GetBytes(content));

    public byte[] Finish()
    {
        File(AssetEntry.Index, Encoding.UTF8.GetBytes(string.Join('\n',
            _entries.OrderBy(entry => entry.Name, StringComparer.Ordinal).ThenBy(entry => entry.Kind, StringComparer.Ordinal))));
        using var stream = new MemoryStream();
        // The archive writes its directory when it is disposed, so that has to happen before the
        // stream is read.
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, content) in _files)
            {
                // These formats are compressed already.
                bool packed = Path.GetExtension(name) is ".png" or ".webp" or ".ogg";
                var entry = archive.CreateEntry(name, packed ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = Always;
                using var file = entry.Open();
                file.Write(content);
            }
        return stream.ToArray();
    }

    /// <summary>
    /// Four decimals at most: 0.123456 becomes "0.1235".
    /// </summary>
    public static string Text(params IEnumerable<float> numbers) =>
        string.Join(' ', numbers.Select(number => MathF.Round(number, 4).ToString(CultureInfo.InvariantCulture)));
}
