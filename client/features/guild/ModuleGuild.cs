namespace Town;

/// <summary>The player's guild.</summary>
public sealed class ModuleGuild : ModuleBase
{
    /// <summary>0 without a guild.</summary>
    public int GetGuildLevel() => 0;

    public bool CheckOfflineHelps() => false;

    public bool IsOpened() => false;

    public bool IsJoined() => false;
}
