namespace Town;

/// <summary>What a guild has for sale.</summary>
public static class GuildActShopView
{
    [Unbuilt] public static void Show() => UnbuiltAttribute.Window();
}
