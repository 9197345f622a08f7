namespace Town;

/// <summary>A level of the account.</summary>
[Table("AccountLevelDict")]
public sealed class TplAccountLevel : WithRewards
{
    public int level, maxStamina;
    public int levelUpExp; // experience from the level before it to this one
    public int orderBoardCount; // notes on the order board
    public int showBadgeNum; // badges that can be worn at once
}

/// <summary>A badge for the profile.</summary>
[Table("AccountBadgeTemplate")]
public sealed class TplAccountBadge
{
    public string id = "", nameId = "", unlockDescId = "";

    // "level" or a field of RespCommon.AccountStatisticsData: earned once that is at least para1. Without a word everybody has it;
    // any other word says that only an item gives it.
    public string logic = "", para1 = "";

    public int index; // its place in the list
    public int hide; // 1: not shown before it is earned
    public string actId = ""; // until it is earned, it is only shown during this event; no row has one
    public string paramname1 = ""; // free: nothing reads it
    public string[] icon = [];
}

/// <summary>A picture for the profile. The columns mean the same as for a badge; the logic "neighbour" keeps it for townspeople.</summary>
[Table("AccountIconTemplate")]
public sealed class TplAccountIcon
{
    public string id = "", nameId = "", unlockDescId = "", logic = "", para1 = "", actId = "";
    public int index, hide;
    public string[] icon = [];
    public string paramname1 = ""; // free: nothing reads it
    public int isDefault; // free, too
}

/// <summary>A statistic that the profile shows.</summary>
[Table("AccountShowAttrTemplate")]
public sealed class TplAccountShowAttr
{
    public string id = "", desc = "";
    public string calType = "", para1 = ""; // "statistics" and a field of RespCommon.AccountStatisticsData, or "advLevel"
    public int isPercent; // 1: shown in per cent; no row has it
    public string[] icon = [];
    public string nameId = "", paramname1 = "", paramname2 = "", para2 = "", paramname3 = "", para3 = ""; // free: nothing reads them
}

/// <summary>Clothes for one of the player's characters.</summary>
[Table("AccountCostumeTemplate")]
public sealed class TplAccountCostume
{
    public string id = "", name = "", nameId = "", desc = "", resName = "";
    public string roleId = ""; // who wears it: the roleId in NPCTemplate
    public string activityId = ""; // the event in which it can be won; its id must be a number. 0: at any time
    public string sourceLangId = ""; // the text that says where to get it
    public string mineEffectId = ""; // a row of EffectTemplate, shown at each stroke of work
    public string[] icon = [], iconRound = []; // the face, large (also in conversations) and small; in all rows one picture serves for both
    public string[] itemIcon = []; // the picture that announces it
    public string[] iconPos = [], roundPos = []; // x and y by which icon and iconRound are shifted; no row needs that
    public string[] npcList = []; // free: nothing reads it
}

/// <summary>Something that helps the player for a while.</summary>
[Table("AccountBuffTemplate")]
public sealed class TplAccountBuff : NamedParameters
{
    public string id = "", nameId = "", desc = "";
    public string logic = ""; // "addAccountAttr": clearing takes less pep, by the parameter "mineStaminaDiscount" in per cent
    public int group, strength; // of each group only the strongest works
    public string[] icon = [], bg = []; // for the main menu, and for the window
    public string[] mapTypes = []; // QMConfig.MAP_TYPE_*
    public string[] mapIds = []; // if this and mapTypes are empty, it works everywhere
}

/// <summary>A kind of notification that can be turned off.</summary>
[Table("PushSwitchTemplate")]
public sealed class TplPushSwitch
{
    public string id = "", nameId = "";
    public int defaultStatus; // 1: on until the player turns it off
}

/// <summary>A chest for time spent in the game.</summary>
[Table("GiftOnlineTemplate")]
public sealed class TplGiftOnline : WithRewards
{
    public string id = "";
    public int duration; // seconds after the chest before it
    public string[] chestIcon = [], chestOpenIcon = [];
}

/// <summary>How long an age group may play. The client knows guests, 0 to 7, 8 to 15 and 16 to 17; all others are grown up.</summary>
[Table("RealNameConfirmTemplate")]
public sealed class TplRealNameConfirm
{
    public string id = "", name = "";
    public int startAge, endAge; // -1: guests
    public int totalOnlineTime; // seconds that guests may play in all
    public int todayOnlineTime, holidayOnlineTime; // seconds that players of 8 to 17 years may play a day, and on a holiday
    public string logoutStartTime = ""; // time of day from which this age may not play, for logoutTotalTime seconds
    public int logoutTotalTime;
}

/// <summary>Days on which the young may play longer.</summary>
[Table("RealNameConfirmHolidayTemplate")]
public sealed class TplRealNameConfirmHoliday
{
    public string id = "", name = "";
    public string startTime = "", endTime = ""; // the first and the last day, such as "2027-10-01"
}

/// <summary>A notice that players read once before they play on. The newest has the highest number.</summary>
[Table("NoticeTemplate")]
public sealed class TplNotice
{
    public string id = "";
    public string content = ""; // the key of its text
}

/// <summary>A task of the makers' other game, shown here.</summary>
[Table("InputUserTaskShowTemplate")]
public sealed class TplInputUserTaskShow : WithRewards
{
    public string id = "";
    public string gameId = "", taskId = ""; // the number of that game, and of the task in it
    public string title = "", desc = "", descParam = ""; // the keys of two texts, and what fills the gap in the second
    public string[] icon = [];
}

/// <summary>The token under which an event is reported. Its key is <see cref="logic"/> followed by the value, unless that is 0.</summary>
[Table("AdjustCustomEventTemplate")]
public sealed class TplAdjustCustomEvent
{
    public string id = "", token = "";
    public string logic = ""; // for people, as is the value: the program goes by the key
    public int value;
}
