namespace Town;

public sealed record ReqGetBuildingAppearanceData : Request<RespBuildingAppearanceData>;

public sealed record ReqUnlockBuildingAppearance(string appearanceId) : Request<RespUnlockBuildingAppearance>;
public sealed record ReqUseBuildingAppearance(string appearanceId) : Request;

public sealed record ReqGetBuildingPartData : Request<RespCommonGetList<RespCommon.RespBuildPart>>;
public sealed record ReqGetBuildingPlaceData : Request<RespCommonGetList<RespCommon.RespBuildPlace>>;
public sealed record ReqGetBuildingPartUnlockRewardData : Request<RespCommonGetList<RespCommon.RespBuildPartUnlockReward>>;
/// <summary>Claims a reward for having many parts of a building.</summary>
public sealed record ReqGetBuildingPartUnlockReward(string buildingId, int index) : Request<RespGetBuildingPartUnlockReward>;
/// <summary>Puts parts at places; the two lists belong together entry by entry.</summary>
public sealed record ReqSetBuildingPart(string buildingId, string[] placeIds, string[] partIds) : Request;
/// <summary>This server has no parts that are built in stages, and refuses it.</summary>
public sealed record ReqBuildBuildingPart(string partId, int stage) : Request;
/// <summary>Strikes the tree of a small game.</summary>
public sealed record ReqLumber(int mapId, int itemId, int toolIdx, string toolId, int dmgIdx) : Request<RespGetCommonReward>;

public sealed record ReqGetAllBuildingQuestions : Request<BuildingQuestionLoginData>;
public sealed record ReqGetBuildingQuestion(string mapId, string itemId) : Request<RespBuildingQuestionData>;
public sealed record ReqAnswerBuildingQuestion(string mapId, string itemId, int answer) : Request<RespBuildingQuestionData>;

public partial class RespCommon
{
    /// <summary>A decoration for places of a building. The player has it if the status is 0.</summary>
    [Pushed("buildingPartUpdate")]
    public class RespBuildPart
    {
        public string partId = "";
        public int status;
        /// <summary>Free: nothing sends it.</summary>
        public int unlockTime;
    }

    /// <summary>Which decoration the player has put in a place of a building.</summary>
    [Pushed("buildingPlaceUpdate")]
    public class RespBuildPlace { public string buildingId = "", placeId = "", partId = ""; }

    public class RespBuildPartUnlockReward
    {
        public string buildingId = "";
        /// <summary>Which rewards for its decorations were taken, one bit each.</summary>
        public int rewardProcess;
    }
}

public class RespBuildingAppearanceData { public BuildingAppearanceData[] list; }

public class BuildingAppearanceData
{
    public string appearanceId = "";
    /// <summary>1: its building looks like this now.</summary>
    public int isUse;
    public int unlockTime;
}

public class RespUnlockBuildingAppearance { public BuildingAppearanceData data; }

[Pushed("unlockBuildingAppearance"), Pushed("updateBuildingAppearance")]
public class RespUpdateBuildingAppearance { public BuildingAppearanceData data; }

public class RespBuildingQuestionData
{
    /// <summary>As in BuildingQuestionData.</summary>
    public int currQuestion = -1;
    public string rewardId = "";
}

public class RespGetBuildingPartUnlockReward : RespGetCommonReward
{
    /// <summary>As in RespBuildPartUnlockReward.</summary>
    public int rewardProcess;
}

/// <summary>How far the player is with the questions of a building.</summary>
public class BuildingQuestionData
{
    public string mapId = "", itemId = "";
    /// <summary>Counted from 0; -1: all are answered.</summary>
    public int currQuestion = -1;
    /// <summary>The item that the answers have brought.</summary>
    public string rewardId = "";
}

public class BuildingQuestionLoginData { public BuildingQuestionData[] data; }
