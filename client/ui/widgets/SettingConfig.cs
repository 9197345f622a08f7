namespace Town;

/// <summary>The colours of prices and needs, the same as "bad" and "good" in the looks of the windows.</summary>
public sealed class SettingConfig
{
    public static SettingConfig Instance { get; } = new();

    /// <summary>For a number that is less than what is needed.</summary>
    public Color LackColor { get; } = Color.Parse("#C93A5E");

    /// <summary>For a number that is too low in text with a dark edge, where a sufficient one is white.</summary>
    public Color LackOnWood { get; } = Color.Parse("#FF6A29");

    public Color FullColor { get; } = Color.Parse("#4B8A1F");

    /// <summary>The colour of the number that says how much of something the player has, beside how much it takes.</summary>
    public static Color ColorOf(int owned, int needed) => owned < needed ? Instance.LackColor : Instance.FullColor;
}
