namespace Town.Server;

/// <summary>The tools that a player takes along into dreams.</summary>
public static class DreamTools
{
    /// <param name="attr">Such as <see cref="QMConfig.GUILDMINE_TOOLSATTR_AXE"/>.</param>
    public static int Level(Account account, string attr) => 0;
}
