namespace Town;

// The limits of guilds.
public partial class ModuleGuild
{
    public static int GuildMaxPlayerTotal => Settings.GuildMaxPlayerTotal;

    public static int GuildMinLevel => Settings.GuildMinLevel;

    public static int GuildCreateCost => Settings.GuildCreateCost;

    public static int GuildNameLimit => Settings.GuildNameLimit;

    public static int GuildDescLimit => Settings.GuildDescLimit;

    public static int GuildMsgLimit => Settings.GuildMsgLimit;

    public static int GuildChatLimit => Settings.GuildChatLimit;

    public static int GuildInviteTextLimit => Settings.GuildInviteTextLimit;

    /// <inheritdoc cref="GameSettings.GuildResRequestCD"/>
    public static int GuildResReqCD => Settings.GuildResRequestCD;

    /// <inheritdoc cref="GameSettings.GuildResRequestTime"/>
    public static int GuildResReqTime => Settings.GuildResRequestTime;

    public static int GuildMsgCD => Settings.GuildMsgCD;

    /// <summary>How many messages a member can send to the chat in a minute.</summary>
    public static int GuildChatNumLimit => Math.Max(1, Settings.GuildChatNumLimit);

    /// <inheritdoc cref="GameSettings.GuildEnterCD"/>
    public static int[] GuildEnterCD => Settings.GuildEnterCD;

    public static int GuildResetEnterCD => Settings.GuildResetEnterCD;

    /// <inheritdoc cref="GameSettings.GuildApplyCD"/>
    public static int GuildApplyCD => Settings.GuildApplyCD;

    /// <inheritdoc cref="GameSettings.GuildInviteCD"/>
    public static int GuildInviteCD => Settings.GuildInviteCD;

    public static int GuildApplyLimit => Settings.GuildApplyLimit;

    /// <inheritdoc cref="GameSettings.GuildSelectLevel"/>
    public static int GuildSelectLevel => Settings.GuildSelectLevel;

    /// <summary>The building that opens guilds to the player.</summary>
    public static TplMapBuilding? EntryBuildTpl => ValueWhenUse.Get(FindEntry);

    static TplMapBuilding? FindEntry() => Array.Find(moduleTpl.mapBuildings, static row => row.logic == QMConfig.LOGIC_TYPE_GUILD_ENTRY);
}
