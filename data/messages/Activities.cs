namespace Town;

public sealed record ReqGetActivityIllustrationData : Request<RespActivityIllustrationData>;
public sealed record ReqGetAchievementData : Request<RespAchievementData>;
public sealed record ReqGetAchievementReward(string tplId) : Request<RespAchievementReward>;

public sealed record ReqGetAdventurerData : Request<RespAdventurerData>;
/// <summary>Claims all chests that were reached.</summary>
public sealed record ReqGetAdventurerReward : Request<RespAdventurerReward>;
/// <summary>Asks for the player's level as an adventurer, and which chests were claimed.</summary>
public sealed record ReqGetAdventurerByOnlineData : Request<RespAdventurerByOnlineData>;

public sealed record ReqGetActivityIllustrationReward(string tplId) : Request<RespActivityIllustrationReward>;

public sealed record ReqGetAnnualReport(string year) : Request<RespAnniversaryStats>;

public sealed record ReqGetRoleFavorabilityData : Request<RespGetRoleFavorabilityData>;
public sealed record ReqGetRoleFavorabilityReward(string roleId, int level) : Request<RespGetCommonReward>;

public sealed record ReqGetHuntingData : Request<RespGetHuntingData>;
public sealed record ReqUnlockHuntingArea(string areaId) : Request;
/// <summary>Sends a hunter out.</summary>
public sealed record ReqDispatchHuntingQueue(string itemId, string areaId, string specialItemId) : Request;
/// <summary>Calls a hunter back at once, for gems.</summary>
public sealed record ReqSpeedHuntingQueue(string itemId) : Request;
public sealed record ReqGetHuntingQueueReward(string itemId, int index) : Request<RespGetCommonReward>;

public partial class RespCommon
{
    /// <summary>How well somebody in town likes the player.</summary>
    public class RoleFavorabilityData
    {
        /// <summary>A row of NPCRoleTemplate.</summary>
        public string roleId = "";
        public int level;
        /// <summary>Up to which level the presents were taken.</summary>
        public int rewardLevel;
    }

    /// <summary>A hunt that began at a hunting house.</summary>
    public class HuntingQueueInfo
    {
        /// <summary>The house on the home map.</summary>
        public string itemId;
        /// <summary>A row of HuntingAreaTemplate.</summary>
        public string areaId;
        /// <summary>A treat taken along.</summary>
        public string specialItemId;
        public int endTime;
        /// <summary>Hunts.HUNTING or FINISHED; otherwise the house rests.</summary>
        public int status;
        /// <summary>Once it has ended, Hunts.MISSED, HIT or COLLECTED for each prize of the area.</summary>
        public int[] rewards;
    }

    /// <summary>An area where the player may hunt.</summary>
    public class HuntingAreaInfo { public string areaId; }
}

public class RespAchievementData { public AchievementData[] data; }

public class AchievementData
{
    public string tplId = "";
    public long curr;
    /// <summary>How many stages have been rewarded.</summary>
    public int rewardIdx;
}

[Pushed("updateAchievementData")]
public class RespAchievementUpdate { public AchievementUpdate data; }

public class AchievementUpdate
{
    public string tplId = "";
    public long curr;
}

public class RespAchievementReward
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in AchievementData.</summary>
    public int rewardIdx;
}

public class RespActivityIllustrationData { public ActivityIllustrationData[] data; }

/// <summary>How full an album is.</summary>
public class ActivityIllustrationData
{
    public string tplId = "";
    /// <summary>1: its reward was taken.</summary>
    public int status;
    /// <summary>Its entries that were found, rows of ActivityIllustrationLibTemplate.</summary>
    public string[] libList;
}

[Pushed("updateActivityIllustrationData")]
public class RespActivityIllustrationUpdata { public ActivityIllustrationUpdata data; }

/// <summary>An album, and the entry that was found for it.</summary>
public class ActivityIllustrationUpdata { public string tplId = "", libId = ""; }

public class RespActivityIllustrationReward
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in ActivityIllustrationData.</summary>
    public int status;
}

public class RespAdventurerByOnlineData { public AdventurerLevelData data; }

/// <summary>Where the player is on the adventurer track.</summary>
public class AdventurerLevelData
{
    public int level = 1;
    /// <summary>Since the level began.</summary>
    public int exp;
    /// <summary>The last chest taken, a row of AdventurerRewardTemplate.</summary>
    public int rewardIdx;
}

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
    /// <summary>The kind of deed, and how often it was done by now.</summary>
    public string tplId = "";
    public int curr, level, exp;
}

public class RespAdventurerReward
{
    /// <summary>As in AdventurerLevelData.</summary>
    public int rewardIdx;
    public RespCommon.RewardsInfo? rewards;
}

public class RespAnniversaryStats : RespBase
{
    public StatsInfo[] data;

    /// <summary>A page of the report on the player's year.</summary>
    public class StatsInfo
    {
        public int page;
        public StatsData[] data;
        /// <summary>Bundle and name of each picture.</summary>
        public string[][] icons;
    }

    /// <summary>A sentence: its text, and what fills the gaps.</summary>
    public class StatsData { public StatsParam[][] Params; }

    /// <summary>The type says what the value is. "descId": the key of the sentence; "nameId": the key of a name; "percent": a number;
    /// "count": a number or any other text.</summary>
    public class StatsParam { public string type, value; }
}

public class RespGetHuntingData : RespBase
{
    public RespCommon.HuntingQueueInfo[] queueData;
    public RespCommon.HuntingAreaInfo[] areaData;
}

[Pushed("updateHuntingArea")]
public class RespUpdateHuntingArea : RespBase { public string areaId; }

[Pushed("updateHuntingQueue")]
public class RespUpdateHuntingQueue : RespBase { public RespCommon.HuntingQueueInfo data; }

public class RespGetRoleFavorabilityData : RespBase { public RespCommon.RoleFavorabilityData[] data; }

[Pushed("roleFavorabilityUpdate")]
public class RespRoleFavorabilityUpdate : RespBase { public RespCommon.RoleFavorabilityData data; }
