namespace Town.Pack;

/// <summary>Something that the packer turns into files.</summary>
interface IStep
{
    IEnumerable<Job> Plan(Source source);
}

/// <summary>How far a new player gets. The gate is the loading screen before the first town.</summary>
enum Reach { Nowhere, Title, Gate, Town }

/// <summary>A target of the incremental build: one file of the packed content. It is made again only when its mark changes: the mark
/// names everything it is made from.</summary>
/// <param name="Needs">For bundles: those that must be open before this one can be used.</param>
sealed record Job(string Output, string Mark, Func<byte[]> Make, string Needs = "")
{
    /// <summary>How far a new player gets without it.</summary>
    public Reach Reach { get; init; }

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
