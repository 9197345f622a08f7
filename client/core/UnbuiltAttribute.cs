using System.Runtime.CompilerServices;

namespace Town;

/// <summary>Marks what says "no" or does nothing until its feature stands. Whoever builds the feature takes its marks away.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Class)]
public sealed class UnbuiltAttribute : Attribute
{
    /// <summary>Somebody wanted to see a window that there isn't yet.</summary>
    public static void Window([CallerFilePath] string file = "") => Log.Info($"nobody has built {Path.GetFileNameWithoutExtension(file)} yet\n");
}
