namespace Town;

/// <summary>Where hush comes from.</summary>
public sealed class AddSpiritualView : LayoutBase
{
    [Unbuilt] public static void Show() => UnbuiltAttribute.Window();
}
