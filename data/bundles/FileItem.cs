using System.Globalization;
using System.Security.Cryptography;

namespace Town;

/// <summary>A row of a list of content files: the file's name without its folder, where it lies below a root,
/// its MD5 digest and its size.</summary>
public sealed record FileItem(string name, string path, string md5, int size)
{
    /// <summary>The names of these files in every copy of the content.</summary>
    public const string VERSION_FILE = "version.txt", LIST_FILE = "update_file_list", EXTRA_FILE = "extra_file_list";

    /// <summary>The publisher's signature, beside the list of a version.</summary>
    public const string SIGNATURE_FILE = LIST_FILE + ".sig";

    /// <summary>Whether the path stays in its folder. Lists come over the network, and a row that leads out of it must
    /// never be written.</summary>
    public bool IsSafe => IsPlain(name) && !name.Contains('/') && StaysBelow(path);

    public static FileItem Of(string root, string path)
    {
        byte[] content = File.ReadAllBytes(Path.Combine(root, path));
        return new(Path.GetFileName(path), path, Digest(content), content.Length);
    }

#pragma warning disable CA5351 // whoever wants to pass off another file would have to meet a digest that is given
    public static string Digest(byte[] content) => Convert.ToHexStringLower(MD5.HashData(content));

    public static string Digest(Stream content) => Convert.ToHexStringLower(MD5.HashData(content));
#pragma warning restore CA5351

    /// <summary>The files of a list by name. A list is damaged if a name comes twice or a size isn't a number.</summary>
    /// <exception cref="FormatException"/>
    public static Dictionary<string, FileItem> ReadList(string content, Action<string>? complain = null)
    {
        var items = new Dictionary<string, FileItem>();
        foreach (string row in content.Split('\n'))
        {
            string[] parts = row.Split(' ');
            if (parts.Length < 4) continue;
            if (parts.Length > 4) complain?.Invoke($"rows data error! {row}\n");
            // A list may have other line endings.
            var item = new FileItem(parts[0], parts[1], parts[2],
                int.Parse(parts[3], NumberStyles.AllowTrailingWhite, CultureInfo.InvariantCulture));
            if (!items.TryAdd(item.name, item)) throw new FormatException($"{item.name} is listed twice");
        }
        return items;
    }

    public static string WriteList(IEnumerable<FileItem> items) =>
        string.Join('\n', items.Select(static item => $"{item.name} {item.path} {item.md5} {item.size}"));

    /// <summary>Whether a path stays below its root, wherever that is.</summary>
    public static bool StaysBelow(string path) => IsPlain(path) && !path.StartsWith('/');

    static bool IsPlain(string part) => part != "" && !part.AsSpan().ContainsAny('\\', ':') && !part.Split('/').Contains("..");
}
