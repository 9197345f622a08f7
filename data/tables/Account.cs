namespace Town;

/// <summary>A level of the account.</summary>
[Table("AccountLevelDict")]
public sealed class TplAccountLevel : WithRewards
{
    public int level, levelUpExp, orderBoardCount, maxStamina, showBadgeNum;
}

/// <summary>A badge for the profile.</summary>
[Table("AccountBadgeTemplate")]
public sealed class TplAccountBadge
{
    public string id = "", nameId = "", logic = "", paramname1 = "", para1 = "", unlockDescId = "", actId = "";
    public int index, hide;
    public string[] icon = [];
}

/// <summary>A picture for the profile.</summary>
[Table("AccountIconTemplate")]
public sealed class TplAccountIcon
{
    public string id = "", nameId = "", logic = "", paramname1 = "", para1 = "", unlockDescId = "", actId = "";
    public int index, isDefault, hide;
    public string[] icon = [];
}

/// <summary>A statistic that the profile shows.</summary>
[Table("AccountShowAttrTemplate")]
public sealed class TplAccountShowAttr
{
    public string
        id = "", nameId = "", desc = "", calType = "", paramname1 = "", para1 = "", paramname2 = "", para2 = "", paramname3 = "",
        para3 = "";
    public int isPercent;
    public string[] icon = [];
}

/// <summary>Clothes for one of the player's characters.</summary>
[Table("AccountCostumeTemplate")]
public sealed class TplAccountCostume
{
    public string
        id = "", name = "", nameId = "", desc = "", activityId = "", roleId = "", resName = "", sourceLangId = "",
        mineEffectId = "";
    public string[] npcList = [], icon = [], iconRound = [], itemIcon = [], iconPos = [], roundPos = [];
}

/// <summary>Something that helps the player for a while.</summary>
[Table("AccountBuffTemplate")]
public sealed class TplAccountBuff : NamedParameters
{
    public string id = "", nameId = "", desc = "", logic = "";
    public int group, strength;
    public string[] icon = [], bg = [], mapTypes = [];
    public string[] mapIds = []; // if this and mapTypes are empty, it works everywhere
}

/// <summary>A kind of notification that can be turned off.</summary>
[Table("PushSwitchTemplate")]
public sealed class TplPushSwitch
{
    public string id = "", nameId = "";
    public int defaultStatus;
}

/// <summary>A chest for time spent in the game.</summary>
[Table("GiftOnlineTemplate")]
public sealed class TplGiftOnline : WithRewards
{
    public string id = "";
    public int duration; // seconds after the chest before it
    public string[] chestIcon = [], chestOpenIcon = [];
}

/// <summary>How long an age group may play.</summary>
[Table("RealNameConfirmTemplate")]
public sealed class TplRealNameConfirm
{
    public string id = "", name = "";
    public string logoutStartTime = ""; // time of day from which this age may not play, for logoutTotalTime seconds
    public int startAge, endAge, totalOnlineTime, todayOnlineTime, holidayOnlineTime, logoutTotalTime;
}

/// <summary>Days on which the young may play longer.</summary>
[Table("RealNameConfirmHolidayTemplate")]
public sealed class TplRealNameConfirmHoliday
{
    public string id = "", name = "", startTime = "", endTime = "";
}

/// <summary>A notice that players read once before they play on. The newest has the highest number.</summary>
[Table("NoticeTemplate")]
public sealed class TplNotice
{
    public string id = "", content = "";
}

/// <summary>A task of the makers' other game, shown here.</summary>
[Table("InputUserTaskShowTemplate")]
public sealed class TplInputUserTaskShow : WithRewards
{
    public string id = "", gameId = "", taskId = "", title = "", desc = "", descParam = "";
    public string[] icon = [];
}

/// <summary>The token under which an event is reported. Its key is <see cref="logic"/> followed by the value, unless that is 0.</summary>
[Table("AdjustCustomEventTemplate")]
public sealed class TplAdjustCustomEvent
{
    public string id = "", logic = "", token = "";
    public int value;
}
