namespace Town;

public partial class RespCommon
{
    /// <summary>How well somebody in town likes the player.</summary>
    public class RoleFavorabilityData
    {
        public string roleId = ""; // a row of NPCRoleTemplate
        public int level, rewardLevel; // rewardLevel: up to which level the presents were taken
    }

    /// <summary>A hunt that began at a hunting house.</summary>
    public class HuntingQueueInfo
    {
        public string itemId, areaId, specialItemId; // the house on the home map, a row of HuntingAreaTemplate, and a treat taken along
        public int endTime, status; // the status is Hunts.HUNTING or FINISHED; otherwise the house rests
        public int[] rewards; // once it has ended, Hunts.MISSED, HIT or COLLECTED for each prize of the area
    }

    /// <summary>An area where the player may hunt.</summary>
    public class HuntingAreaInfo { public string areaId; }
}

[Answers("getAchievementData")]
public class RespAchievementData { public AchievementData[] data; }

public class AchievementData
{
    public string tplId = "";
    public long curr;
    public int rewardIdx; // how many stages have been rewarded
}

[Pushed("updateAchievementData")]
public class RespAchievementUpdate { public AchievementUpdate data; }

public class AchievementUpdate
{
    public string tplId = "";
    public long curr;
}

[Answers("getAchievementReward")]
public class RespAchievementReward
{
    public RespCommon.RewardsInfo? rewards;
    public int rewardIdx; // as in AchievementData
}

[Answers("getActivityIllustrationData")]
public class RespActivityIllustrationData { public ActivityIllustrationData[] data; }

/// <summary>How full an album is.</summary>
public class ActivityIllustrationData
{
    public string tplId = "";
    public int status; // 1: its reward was taken
    public string[] libList; // its entries that were found, rows of ActivityIllustrationLibTemplate
}

[Pushed("updateActivityIllustrationData")]
public class RespActivityIllustrationUpdata { public ActivityIllustrationUpdata data; }

/// <summary>An album, and the entry that was found for it.</summary>
public class ActivityIllustrationUpdata { public string tplId = "", libId = ""; }

[Answers("getActivityIllustrationReward")]
public class RespActivityIllustrationReward
{
    public RespCommon.RewardsInfo? rewards;
    public int status; // as in ActivityIllustrationData
}

[Answers("getAdventurerByOnlineData")]
public class RespAdventurerByOnlineData { public AdventurerLevelData data; }

/// <summary>Where the player is on the adventurer track.</summary>
public class AdventurerLevelData
{
    public int level = 1;
    public int exp, rewardIdx; // exp: since the level began; rewardIdx: the last chest taken, a row of AdventurerRewardTemplate
}

[Answers("getAdventurerData")]
public class RespAdventurerData { public AdventurerData data; }

public class AdventurerData
{
    public AdventurerTplData[] list;
    public int level, exp;
}

/// <summary>How often the player has done one kind of deed, a row of AdventurerTemplate.</summary>
public class AdventurerTplData
{
    public string tplId = "";
    public int curr;
}

[Pushed("updateAdventurerData")]
public class RespAdventurerDataUpdate { public AdventurerDataUpdate data; }

public class AdventurerDataUpdate
{
    public string tplId = ""; // the kind of deed, and how often it was done by now
    public int curr, level, exp;
}

[Answers("getAdventurerReward")]
public class RespAdventurerReward
{
    public int rewardIdx; // as in AdventurerLevelData
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getAnnualReport")]
public class RespAnniversaryStats : RespBase
{
    public StatsInfo[] data;

    /// <summary>A page of the report on the player's year.</summary>
    public class StatsInfo
    {
        public int page;
        public StatsData[] data;
        public string[][] icons; // bundle and name of each picture
    }

    /// <summary>A sentence: its text, and what fills the gaps.</summary>
    public class StatsData { public StatsParam[][] Params; }

    /// <summary>The type says what the value is. "descId": the key of the sentence; "nameId": the key of a name; "percent": a number;
    /// "count": a number or any other text.</summary>
    public class StatsParam { public string type, value; }
}

[Answers("getHuntingData")]
public class RespGetHuntingData : RespBase
{
    public RespCommon.HuntingQueueInfo[] queueData;
    public RespCommon.HuntingAreaInfo[] areaData;
}

[Pushed("updateHuntingArea")]
public class RespUpdateHuntingArea : RespBase { public string areaId; }

[Pushed("updateHuntingQueue")]
public class RespUpdateHuntingQueue : RespBase { public RespCommon.HuntingQueueInfo data; }

[Answers("getRoleFavorabilityData")]
public class RespGetRoleFavorabilityData : RespBase { public RespCommon.RoleFavorabilityData[] data; }

[Pushed("roleFavorabilityUpdate")]
public class RespRoleFavorabilityUpdate : RespBase { public RespCommon.RoleFavorabilityData data; }
