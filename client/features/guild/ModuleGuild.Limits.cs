namespace Town;

// The rules' numbers. Widths count wide signs twice, times are seconds.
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

    /// <summary>Between two requests for goods, and how long one stays open.</summary>
    public static int GuildResReqCD => Limit("GuildResRequestCD");

    public static int GuildResReqTime => Limit("GuildResRequestTime");

    public static int GuildMsgCD => Limit(nameof(GuildMsgCD));

    /// <summary>Lines that one can say in a minute.</summary>
    public static int GuildChatNumLimit => Math.Max(1, Limit(nameof(GuildChatNumLimit)));

    /// <summary>How long one waits after leaving, step by step.</summary>
    public static int[] GuildEnterCD => ModuleTemplate.GetConfigValue<int[]>("guild.GuildEnterCD", []);

    public static int GuildResetEnterCD => Limit(nameof(GuildResetEnterCD));

    /// <summary>How long applications and invitations hold.</summary>
    public static int GuildApplyCD => Limit(nameof(GuildApplyCD));

    public static int GuildInviteCD => Limit(nameof(GuildInviteCD));

    public static int GuildApplyLimit => Limit(nameof(GuildApplyLimit));

    /// <summary>How far apart levels may be for a guild to suit the player.</summary>
    public static int GuildSelectLevel => Limit(nameof(GuildSelectLevel));

    /// <summary>The house that opens guilds.</summary>
    public static TplMapBuilding? EntryBuildTpl => ValueWhenUse.Get(FindEntry);

    static TplMapBuilding? FindEntry() =>
        Array.Find(ZOZire.moduleTpl.mapBuildings, static row => row.logic == QMConfig.LOGIC_TYPE_GUILD_ENTRY);
}
