using System.Security.Cryptography;
using System.Text;

namespace Town.Pack;

/// <summary>
/// Turns the packed content into what players get: packages to install, and versions on a content server. Files named as on demand
/// are left out of packages; the client fetches them when they are needed.
/// </summary>
public sealed class Publisher(string packed, string releases, params string[] onDemand)
{
    const string PublicKey = "Lua/publisher.pem";

    static readonly string[] Lists = [FileItem.VERSION_FILE, FileItem.LIST_FILE, FileItem.SIGNATURE_FILE, FileItem.EXTRA_FILE];

    /// <summary>Offers a version that installed clients will find. Its list is signed: without that its scripts would not run.</summary>
    public void Publish(string version)
    {
        string folder = Path.Combine(releases, "android", version);
        Copy(folder, static _ => true);
        WriteLists(folder, version, ReadFiles(folder), onDemand);
        using var key = OpenKey();
        File.WriteAllBytes(Path.Combine(folder, FileItem.SIGNATURE_FILE),
            key.SignData(File.ReadAllBytes(Path.Combine(folder, FileItem.LIST_FILE)), HashAlgorithmName.SHA256,
                DSASignatureFormat.Rfc3279DerSequence));
    }

    /// <summary>Makes what a new player installs: everything, or all but what comes on demand.</summary>
    public void Package(string folder, string version)
    {
        Copy(folder, file => !onDemand.Contains(file.name));
        using var key = OpenKey();
        File.WriteAllText(Path.Combine(folder, PublicKey), key.ExportSubjectPublicKeyInfoPem());
        WriteLists(folder, version, [.. ReadFiles(folder), .. ReadFiles(packed).Where(file => onDemand.Contains(file.name))], onDemand);
        if (onDemand.Length == 0) File.Delete(Path.Combine(folder, FileItem.EXTRA_FILE)); // that makes it a full package
    }

    /// <summary>All content files of a folder. Their names alone must tell them apart, since the lists have no folders.</summary>
    public static List<FileItem> ReadFiles(string folder)
    {
        var files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'))
            .Where(static path => !path.StartsWith('.') && !Lists.Contains(path)).Order(StringComparer.Ordinal)
            .Select(path => FileItem.Of(folder, path)).ToList();
        foreach (var file in files)
            if (file.path.Any(char.IsWhiteSpace)) throw new FormatException($"{file.path}: the name of a content file can't have spaces");
        foreach (var twins in files.GroupBy(static file => file.name).Where(static twins => twins.Count() > 1))
            throw new FormatException($"{string.Join(" and ", twins.Select(static file => file.path))} have the same name");
        return files;
    }

    static void WriteLists(string folder, string version, List<FileItem> files, string[] onDemand)
    {
        File.WriteAllText(Path.Combine(folder, FileItem.VERSION_FILE), version);
        File.WriteAllText(Path.Combine(folder, FileItem.LIST_FILE), FileItem.WriteList(files.Where(file => !onDemand.Contains(file.name))));
        File.WriteAllText(Path.Combine(folder, FileItem.EXTRA_FILE), FileItem.WriteList(files.Where(file => onDemand.Contains(file.name))));
    }

    void Copy(string folder, Predicate<FileItem> wanted)
    {
        foreach (var file in ReadFiles(packed).FindAll(wanted))
        {
            string target = Path.Combine(folder, file.path);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(Path.Combine(packed, file.path), target, overwrite: true);
        }
    }

    /// <summary>Opens the key that signs lists. It is made on first use, and never leaves the publisher's folder.</summary>
    ECDsa OpenKey()
    {
        string file = Path.Combine(releases, "publisher.key");
        var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        if (File.Exists(file)) key.ImportFromPem(File.ReadAllText(file));
        else
        {
            Directory.CreateDirectory(releases);
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using var stream = new FileStream(file, options);
            stream.Write(Encoding.ASCII.GetBytes(key.ExportPkcs8PrivateKeyPem()));
        }
        return key;
    }
}
