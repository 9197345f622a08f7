namespace Town;

// The limits of guilds. Lengths of texts count wide characters twice, times are in seconds.
public partial class ModuleGuild
{
    static int Limit(string key) => ModuleTemplate.GetConfigValue("guild." + key, 0);

    public static int GuildMaxPlayerTotal => Limit(nameof(GuildMaxPlayerTotal));

    public static int GuildMinLevel => ModuleTemplate.GetConfigValue("guild.GuildMinLevel", int.MaxValue);

    public static int GuildCreateCost => Limit(nameof(GuildCreateCost));

    public static int GuildNameLimit => Limit(nameof(GuildNameLimit));

    public static int GuildDescLimit => Limit(nameof(GuildDescLimit));

    public static int GuildMsgLimit => Limit(nameof(GuildMsgLimit));

    public static int GuildChatLimit => Limit(nameof(GuildChatLimit));

    public static int GuildInviteTextLimit => Limit(nameof(GuildInviteTextLimit));

    /// <summary>How long a member has to wait between two requests for goods.</summary>
    public static int GuildResReqCD => Limit("GuildResRequestCD");

    /// <summary>How long a request for goods stays open.</summary>
    public static int GuildResReqTime => Limit("GuildResRequestTime");

    public static int GuildMsgCD => Limit(nameof(GuildMsgCD));

    /// <summary>How many messages a member can send to the chat in a minute.</summary>
    public static int GuildChatNumLimit => Math.Max(1, Limit(nameof(GuildChatNumLimit)));

    /// <summary>How long a player has to wait after leaving a guild: longer each time, step by step.</summary>
    public static int[] GuildEnterCD => ModuleTemplate.GetConfigValue<int[]>("guild.GuildEnterCD", []);

    public static int GuildResetEnterCD => Limit(nameof(GuildResetEnterCD));

    /// <summary>How long an application is valid.</summary>
    public static int GuildApplyCD => Limit(nameof(GuildApplyCD));

    /// <summary>How long an invitation is valid.</summary>
    public static int GuildInviteCD => Limit(nameof(GuildInviteCD));

    public static int GuildApplyLimit => Limit(nameof(GuildApplyLimit));

    /// <summary>By how much the average level of a guild may differ from the player's for the guild to suit them.</summary>
    public static int GuildSelectLevel => Limit(nameof(GuildSelectLevel));

    /// <summary>The building that opens guilds to the player.</summary>
    public static TplMapBuilding? EntryBuildTpl => ValueWhenUse.Get(FindEntry);

    static TplMapBuilding? FindEntry() =>
        Array.Find(ZOZire.moduleTpl.mapBuildings, static row => row.logic == QMConfig.LOGIC_TYPE_GUILD_ENTRY);
}
