namespace Town;

/// <summary>A level of the account.</summary>
[Table("AccountLevelDict")]
public sealed class TplAccountLevel : WithRewards
{
    public int level, maxStamina;
    /// <summary>Experience from the level before it to this one.</summary>
    public int levelUpExp;
    /// <summary>Notes on the order board.</summary>
    public int orderBoardCount;
    /// <summary>Badges that can be worn at once.</summary>
    public int showBadgeNum;
}

/// <summary>A badge for the profile.</summary>
[Table("AccountBadgeTemplate")]
public sealed class TplAccountBadge
{
    public string id = "", nameId = "", unlockDescId = "";

    /// <summary>"level" or a field of RespCommon.AccountStatisticsData: earned once that is at least para1. Without a word everybody has
    /// it; any other word says that only an item gives it.</summary>
    public string logic = "", para1 = "";

    /// <summary>Its place in the list.</summary>
    public int index;
    /// <summary>1: not shown before it is earned.</summary>
    public int hide;
    /// <summary>Until it is earned, it is only shown during this event; no row has one.</summary>
    public string actId = "";
    /// <summary>Free: nothing reads it.</summary>
    public string paramname1 = "";
    public string[] icon = [];
}

/// <summary>A picture for the profile. The columns mean the same as for a badge; the logic "neighbour" keeps it for townspeople.</summary>
[Table("AccountIconTemplate")]
public sealed class TplAccountIcon
{
    public string id = "", nameId = "", unlockDescId = "", logic = "", para1 = "", actId = "";
    public int index, hide;
    public string[] icon = [];
    /// <summary>Free: nothing reads it.</summary>
    public string paramname1 = "";
    /// <summary>Free: nothing reads it.</summary>
    public int isDefault;
}

/// <summary>A statistic that the profile shows.</summary>
[Table("AccountShowAttrTemplate")]
public sealed class TplAccountShowAttr
{
    public string id = "", desc = "";
    /// <summary>"statistics" or "advLevel".</summary>
    public string calType = "";
    /// <summary>For "statistics": a field of RespCommon.AccountStatisticsData.</summary>
    public string para1 = "";
    /// <summary>1: shown in per cent; no row has it.</summary>
    public int isPercent;
    public string[] icon = [];
    /// <summary>Free: nothing reads them.</summary>
    public string nameId = "", paramname1 = "", paramname2 = "", para2 = "", paramname3 = "", para3 = "";
}

/// <summary>Clothes for one of the player's characters.</summary>
[Table("AccountCostumeTemplate")]
public sealed class TplAccountCostume
{
    public string id = "", name = "", nameId = "", desc = "", resName = "";
    /// <summary>Who wears it: the roleId in NPCTemplate.</summary>
    public string roleId = "";
    /// <summary>The event in which it can be won; its id must be a number. 0: at any time.</summary>
    public string activityId = "";
    /// <summary>The text that says where to get it.</summary>
    public string sourceLangId = "";
    /// <summary>A row of EffectTemplate, shown at each stroke of work.</summary>
    public string mineEffectId = "";
    /// <summary>The face, large (also in conversations); in all rows one picture serves for both.</summary>
    public string[] icon = [];
    /// <summary>The face, small; in all rows one picture serves for both.</summary>
    public string[] iconRound = [];
    /// <summary>The picture that announces it.</summary>
    public string[] itemIcon = [];
    /// <summary>X and y by which icon is shifted; no row needs that.</summary>
    public string[] iconPos = [];
    /// <summary>X and y by which iconRound is shifted; no row needs that.</summary>
    public string[] roundPos = [];
    /// <summary>Free: nothing reads it.</summary>
    public string[] npcList = [];
}

/// <summary>Something that helps the player for a while.</summary>
[Table("AccountBuffTemplate")]
public sealed class TplAccountBuff : NamedParameters
{
    public string id = "", nameId = "", desc = "";
    /// <summary>"addAccountAttr": clearing takes less stamina, by mineStaminaDiscount in per cent.</summary>
    public string logic = "";
    /// <summary>Of each group only the strongest works.</summary>
    public int group, strength;
    /// <summary>For the main menu.</summary>
    public string[] icon = [];
    /// <summary>For the window.</summary>
    public string[] bg = [];
    /// <summary>QMConfig.MAP_TYPE_*.</summary>
    public string[] mapTypes = [];
    /// <summary>If this and mapTypes are empty, it works everywhere.</summary>
    public string[] mapIds = [];

    /// <summary>See logic.</summary>
    public string? mineStaminaDiscount => Text();
}

/// <summary>A kind of notification that can be turned off.</summary>
[Table("PushSwitchTemplate")]
public sealed class TplPushSwitch
{
    public string id = "", nameId = "";
    /// <summary>1: on until the player turns it off.</summary>
    public int defaultStatus;
}

/// <summary>A chest for time spent in the game.</summary>
[Table("GiftOnlineTemplate")]
public sealed class TplGiftOnline : WithRewards
{
    public string id = "";
    /// <summary>Seconds after the chest before it.</summary>
    public int duration;
    public string[] chestIcon = [], chestOpenIcon = [];
}

/// <summary>How long an age group may play. The client knows guests, 0 to 7, 8 to 15 and 16 to 17; all others are grown up.</summary>
[Table("RealNameConfirmTemplate")]
public sealed class TplRealNameConfirm
{
    public string id = "", name = "";
    /// <summary>-1: guests.</summary>
    public int startAge, endAge;
    /// <summary>Seconds that guests may play in all.</summary>
    public int totalOnlineTime;
    /// <summary>Seconds that players of 8 to 17 years may play a day.</summary>
    public int todayOnlineTime;
    /// <summary>Seconds that players of 8 to 17 years may play on a holiday.</summary>
    public int holidayOnlineTime;
    /// <summary>Time of day from which this age may not play, for logoutTotalTime seconds.</summary>
    public string logoutStartTime = "";
    public int logoutTotalTime;
}

/// <summary>Days on which the young may play longer.</summary>
[Table("RealNameConfirmHolidayTemplate")]
public sealed class TplRealNameConfirmHoliday
{
    public string id = "", name = "";
    /// <summary>The first day, such as "2027-10-01".</summary>
    public string startTime = "";
    /// <summary>The last day, such as "2027-10-01".</summary>
    public string endTime = "";
}

/// <summary>A notice that players read once before they play on. The newest has the highest number.</summary>
[Table("NoticeTemplate")]
public sealed class TplNotice
{
    public string id = "";
    /// <summary>The key of its text.</summary>
    public string content = "";
}

/// <summary>A task of the makers' other game, shown here.</summary>
[Table("InputUserTaskShowTemplate")]
public sealed class TplInputUserTaskShow : WithRewards
{
    public string id = "";
    /// <summary>The number of that game.</summary>
    public string gameId = "";
    /// <summary>The number of the task in that game.</summary>
    public string taskId = "";
    /// <summary>The key of a text.</summary>
    public string title = "", desc = "";
    /// <summary>What fills the gap in desc.</summary>
    public string descParam = "";
    public string[] icon = [];
}

/// <summary>The token under which an event is reported. Its key is <see cref="logic"/> followed by the value, unless that is 0.</summary>
[Table("AdjustCustomEventTemplate")]
public sealed class TplAdjustCustomEvent
{
    public string id = "", token = "";
    /// <summary>For people, as is the value: the program goes by the key.</summary>
    public string logic = "";
    public int value;
}
