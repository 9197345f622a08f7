namespace Town.Engine;

/// <summary>The list of all bundles: the 128-bit hash of each, and which others must be open before it can be used.</summary>
public sealed class BundleManifest : EngineObject
{
    readonly Dictionary<string, (string Hash, string[] Dependencies)> _bundles = [];

    /// <summary>A line for each bundle: name, hash, the bundles it depends on.</summary>
    public BundleManifest(string text)
    {
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = line.Split('\t');
            _bundles[parts[0]] = (parts[1], parts[2].Split(' ', StringSplitOptions.RemoveEmptyEntries));
        }
        WithVariant = [.. _bundles.Keys.Where(static name => name.Contains('.'))];
    }

    public IEnumerable<string> All => _bundles.Keys;

    /// <summary>Bundles that exist in several variants, named "name.variant".</summary>
    public string[] WithVariant { get; }

    /// <summary>The bundles that it needs, directly or indirectly.</summary>
    public string[] DependenciesOf(string bundle) => _bundles.TryGetValue(bundle, out var listed) ? listed.Dependencies : [];
}
