namespace Town;

/// <summary>The colours of prices and needs, the same as "bad" and "good" in the looks of the windows.</summary>
public sealed class SettingConfig
{
    public static SettingConfig Instance { get; } = new();

    /// <summary>The player has less than it takes.</summary>
    public Color LackColor { get; } = Color.Parse("#CF3B2B");

    public Color FullColor { get; } = Color.Parse("#4B8A1F");
}
