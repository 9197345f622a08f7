namespace Town;

/// <summary>The rules of the guild's altar, a pillow that members stuff. Client and server follow them alike.</summary>
public static class GuildMineAltarRules
{
    /// <summary>How many points an item gives at the altar; 0 if it can't be given.</summary>
    public static int Softness(TplItem? item) => item?.softness ?? 0;

    /// <summary>The level that decides a guild's prizes. A new guild gets those of level 1.</summary>
    public static int PrizeLevel(int guildLevel) => Math.Max(1, guildLevel);
}
