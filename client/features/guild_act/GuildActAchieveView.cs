namespace Town;

/// <summary>What a guild has done in contests.</summary>
public static class GuildActAchieveView
{
    [Unbuilt] public static void Show(string guildId, int guildLevel) => UnbuiltAttribute.Window();
}
