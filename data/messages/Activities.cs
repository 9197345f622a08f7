namespace Town;

public partial class RespCommon
{
    public class RoleFavorabilityData
    {
        public string roleId = "";
        public int level, rewardLevel;
    }

    public class HuntingQueueInfo
    {
        public string itemId, areaId, specialItemId;
        public int endTime, status;
        public int[] rewards;
    }

    public class HuntingAreaInfo { public string areaId; }
}

[Answers("getAchievementData")]
public class RespAchievementData { public AchievementData[] data; }

public class AchievementData
{
    public string tplId = "";
    public long curr;
    public int rewardIdx;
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
    public int rewardIdx;
}

[Answers("getActivityIllustrationData")]
public class RespActivityIllustrationData { public ActivityIllustrationData[] data; }

public class ActivityIllustrationData
{
    public string tplId = "";
    public int status;
    public string[] libList;
}

[Pushed("updateActivityIllustrationData")]
public class RespActivityIllustrationUpdata { public ActivityIllustrationUpdata data; }

public class ActivityIllustrationUpdata { public string tplId = "", libId = ""; }

[Answers("getActivityIllustrationReward")]
public class RespActivityIllustrationReward
{
    public RespCommon.RewardsInfo? rewards;
    public int status;
}

[Answers("getAdventurerByOnlineData")]
public class RespAdventurerByOnlineData { public AdventurerLevelData data; }

public class AdventurerLevelData
{
    public int level = 1;
    public int exp, rewardIdx;
}

[Answers("getAdventurerData")]
public class RespAdventurerData { public AdventurerData data; }

public class AdventurerData
{
    public AdventurerTplData[] list;
    public int level, exp;
}

public class AdventurerTplData
{
    public string tplId = "";
    public int curr;
}

[Pushed("updateAdventurerData")]
public class RespAdventurerDataUpdate { public AdventurerDataUpdate data; }

public class AdventurerDataUpdate
{
    public string tplId = "";
    public int curr, level, exp;
}

[Answers("getAdventurerReward")]
public class RespAdventurerReward
{
    public int rewardIdx;
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getAnnualReport")]
public class RespAnniversaryStats : RespBase
{
    public StatsInfo[] data;

    public class StatsInfo
    {
        public int page;
        public StatsData[] data;
        public string[][] icons;
    }

    public class StatsData { public StatsParam[][] Params; }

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
