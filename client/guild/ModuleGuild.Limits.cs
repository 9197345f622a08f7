namespace Town;

// The limits of guilds.
public partial class ModuleGuild
{
    public static int GuildMaxPlayerTotal => ZOZire.Settings.GuildMaxPlayerTotal;

    public static int GuildMinLevel => ZOZire.Settings.GuildMinLevel;

    public static int GuildCreateCost => ZOZire.Settings.GuildCreateCost;

    public static int GuildNameLimit => ZOZire.Settings.GuildNameLimit;

    public static int GuildDescLimit => ZOZire.Settings.GuildDescLimit;

    public static int GuildMsgLimit => ZOZire.Settings.GuildMsgLimit;

    public static int GuildChatLimit => ZOZire.Settings.GuildChatLimit;

    public static int GuildInviteTextLimit => ZOZire.Settings.GuildInviteTextLimit;

    /// <inheritdoc cref="Settings.GuildResRequestCD"/>
    public static int GuildResReqCD => ZOZire.Settings.GuildResRequestCD;

    /// <inheritdoc cref="Settings.GuildResRequestTime"/>
    public static int GuildResReqTime => ZOZire.Settings.GuildResRequestTime;

    public static int GuildMsgCD => ZOZire.Settings.GuildMsgCD;

    /// <summary>How many messages a member can send to the chat in a minute.</summary>
    public static int GuildChatNumLimit => Math.Max(1, ZOZire.Settings.GuildChatNumLimit);

    /// <inheritdoc cref="Settings.GuildEnterCD"/>
    public static int[] GuildEnterCD => ZOZire.Settings.GuildEnterCD;

    public static int GuildResetEnterCD => ZOZire.Settings.GuildResetEnterCD;

    /// <inheritdoc cref="Settings.GuildApplyCD"/>
    public static int GuildApplyCD => ZOZire.Settings.GuildApplyCD;

    /// <inheritdoc cref="Settings.GuildInviteCD"/>
    public static int GuildInviteCD => ZOZire.Settings.GuildInviteCD;

    public static int GuildApplyLimit => ZOZire.Settings.GuildApplyLimit;

    /// <inheritdoc cref="Settings.GuildSelectLevel"/>
    public static int GuildSelectLevel => ZOZire.Settings.GuildSelectLevel;

    /// <summary>The building that opens guilds to the player.</summary>
    public static TplMapBuilding? EntryBuildTpl => ValueWhenUse.Get(FindEntry);

    static TplMapBuilding? FindEntry() =>
        Array.Find(ZOZire.moduleTpl.mapBuildings, static row => row.logic == QMConfig.LOGIC_TYPE_GUILD_ENTRY);
}
