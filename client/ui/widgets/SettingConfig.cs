namespace Town;

/// <summary>The colours of prices and needs, the same as "bad" and "good" in the looks of the windows.</summary>
public sealed class SettingConfig
{
    public static SettingConfig Instance { get; } = new();

    /// <summary>The player has less than it takes.</summary>
    public Color LackColor { get; } = Color.Parse("#CF3B2B");

    /// <summary>The same with a dark edge, where enough is white.</summary>
    public Color LackOnWood { get; } = Color.Parse("#FF6A29");

    public Color FullColor { get; } = Color.Parse("#4B8A1F");
}
