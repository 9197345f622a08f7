using System.Globalization;
using System.IO.Compression;
using System.Text;
using Town.Engine;

namespace Town.Pack;

/// <summary>Something that the packer turns into files.</summary>
interface IStep
{
    IEnumerable<Job> Plan(Source source);
}

/// <summary>One file of the packed content. It is made again only when its mark changes: the mark names everything it is made from.</summary>
/// <param name="Needs">For bundles: those that must be open before this one is of use.</param>
sealed record Job(string Output, string Mark, Func<byte[]> Make, string Needs = "")
{
    public const string Bundles = "assetbundles/android/assets/";

    public static Job Bundle(string name, string mark, Action<BundleWriter> fill, string needs = "") => new(Bundles + name, mark, () =>
    {
        var bundle = new BundleWriter();
        fill(bundle);
        return bundle.Finish();
    }, needs);
}

/// <summary>Mistakes in what is packed, a line for each, with file and place.</summary>
sealed class ContentException(IEnumerable<string> problems) : Exception(string.Join('\n', problems));

/// <summary>Writes a bundle: a plain ZIP with a table of contents. The same content always gives the same bytes.</summary>
sealed class BundleWriter
{
    static readonly DateTimeOffset Always = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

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
        File(AssetEntry.Index, Encoding.UTF8.GetBytes(string.Join('\n', _entries.OrderBy(entry => entry.Name, StringComparer.Ordinal).ThenBy(entry => entry.Kind, StringComparer.Ordinal))));
        using var stream = new MemoryStream();
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, content) in _files)
            {
                bool packed = Path.GetExtension(name) is ".png" or ".webp" or ".ogg";
                var entry = archive.CreateEntry(name, packed ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = Always;
                using var file = entry.Open();
                file.Write(content);
            }
        return stream.ToArray();
    }

    public static string Text(params IEnumerable<float> numbers) => string.Join(' ', numbers.Select(number => MathF.Round(number, 4).ToString(CultureInfo.InvariantCulture)));
}
