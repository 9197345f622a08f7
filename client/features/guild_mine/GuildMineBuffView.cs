namespace Town;

/// <summary>What the statue of a dream gives.</summary>
public static class GuildMineBuffView
{
    [Unbuilt] public static void Show(string? mapId, string? itemId, bool isAltar) => UnbuiltAttribute.Window();
}
