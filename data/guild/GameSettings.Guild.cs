namespace Town;

// Guilds, their contest (Tuesday Regatta), and what all players build together (the Great Night-Light).
public partial class GameSettings
{
    /// <summary>The level from which on players can join a guild.</summary>
    public int GuildMinLevel => Number("guild.GuildMinLevel") ?? 10;

    /// <summary>How many members a guild can have.</summary>
    public int GuildMaxPlayerTotal => Number("guild.GuildMaxPlayerTotal") ?? 0;

    /// <summary>Gold for founding a guild.</summary>
    public int GuildCreateCost => Number("guild.GuildCreateCost") ?? 0;

    /// <summary>How wide the name of a guild can be; wide characters count twice.</summary>
    public int GuildNameLimit => Number("guild.GuildNameLimit") ?? 0;

    /// <summary>How wide the motto of a guild can be; wide characters count twice.</summary>
    public int GuildDescLimit => Number("guild.GuildDescLimit") ?? 0;

    /// <summary>By how much the average level of a guild may differ from the player's for the guild to suit them.</summary>
    public int GuildSelectLevel => Number("guild.GuildSelectLevel") ?? 0;

    // ---- coming and going

    /// <summary>For how many seconds an application to a guild is valid.</summary>
    public int GuildApplyCD => Number("guild.GuildApplyCD") ?? 0;

    /// <summary>With more open applications than this, a player can't apply to another guild.</summary>
    public int GuildApplyLimit => Number("guild.GuildApplyLimit") ?? 0;

    /// <summary>Not used: a guild can have any number of applicants.</summary>
    [ForScripts] public int GuildApplyNumLimit => Number("guild.GuildApplyNumLimit") ?? 0;

    /// <summary>For how many seconds an invitation to a guild is valid.</summary>
    public int GuildInviteCD => Number("guild.GuildInviteCD") ?? 0;

    /// <summary>How wide the text of an invitation to a guild can be; wide characters count twice.</summary>
    public int GuildInviteTextLimit => Number("guild.GuildInviteTextLimit") ?? 0;

    /// <summary>For how many seconds a player can't join another guild after leaving one: longer each time, step by step.</summary>
    public int[] GuildEnterCD => Numbers("guild.GuildEnterCD") ?? [];

    /// <summary>Players who haven't left a guild for this many seconds, and twice the last wait, begin with the first step of
    /// <see cref="GuildEnterCD"/> again.</summary>
    public int GuildResetEnterCD => Number("guild.GuildResetEnterCD") ?? 0;

    // ---- what members say and ask for

    /// <summary>How wide a line in the chat of a guild can be; wide characters count twice.</summary>
    public int GuildChatLimit => Number("guild.GuildChatLimit") ?? 0;

    /// <summary>How many lines a member can send to the chat in a minute.</summary>
    public int GuildChatNumLimit => Number("guild.GuildChatNumLimit") ?? 1;

    /// <summary>How wide a note to all members can be; wide characters count twice.</summary>
    public int GuildMsgLimit => Number("guild.GuildMsgLimit") ?? 0;

    /// <summary>Seconds until a member can send another note to all members.</summary>
    public int GuildMsgCD => Number("guild.GuildMsgCD") ?? 0;

    /// <summary>Seconds until a member can ask for goods again.</summary>
    public int GuildResRequestCD => Number("guild.GuildResRequestCD") ?? 0;

    /// <summary>For how many seconds others can give what a member has asked for.</summary>
    public int GuildResRequestTime => Number("guild.GuildResRequestTime") ?? 0;

    // ---- the guild contest

    /// <summary>For how many seconds guilds are grouped before each round of their contest. Nobody joins or leaves it meanwhile.</summary>
    public int GuildActivityGroupTime => Number("account.GuildActivityGroupTime") ?? 0;

    /// <summary>The item that tasks of the guild contest give and its shop takes: guild tokens.</summary>
    public string GuildGoodsItemId => Text("account.GuildGoodsItemId") ?? "";

    /// <summary>Tasks of the guild contest whose pictures stand for all others, from GuildActivityTaskTemplate.</summary>
    public string[] TaskIdsForIconShow => Texts("account.TaskIdsForIconShow") ?? [];

    /// <summary>The story that comes when the player opens the guild contest for the first time.</summary>
    public string GuildActStoryIdForFirstOpen => Text("account.GuildActStoryIdForFirstOpen") ?? "";

    /// <summary>The story that comes with the ranking of all guilds after the last round.</summary>
    public string GuildActStoryIdForGlobalRank => Text("account.GuildActStoryIdForGlobalRank") ?? "";

    // ---- what all players build together

    /// <summary>How many goods players must have to get a button that gives all
    /// of them at once to the building that everybody puts up together.</summary>
    public int UnionBuildOneKeyPutLimit => Number("account.UnionBuildOneKeyPutLimit") ?? 1;
}
