namespace Town;

public static class AssetBundles
{
    public static class Utility
    {
        /// <summary>The folder of this platform's bundles.</summary>
        public static string GetPlatformName() => "Android";
    }
}
