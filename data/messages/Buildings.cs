namespace Town;

public partial class RespCommon
{
    /// <summary>A decoration for places of a building. The player has it if the status is 0.</summary>
    [Answers("getBuildingPartData")]
    public class RespBuildPart
    {
        public string partId = "";
        public int status;
        /// <summary>Free: nothing sends it.</summary>
        public int unlockTime;
    }

    /// <summary>Which decoration the player has put in a place of a building.</summary>
    [Answers("getBuildingPlaceData")]
    public class RespBuildPlace { public string buildingId = "", placeId = "", partId = ""; }

    [Answers("getBuildingPartUnlockRewardData")]
    public class RespBuildPartUnlockReward
    {
        public string buildingId = "";
        /// <summary>Which rewards for its decorations were taken, one bit each.</summary>
        public int rewardProcess;
    }
}

[Answers("getBuildingAppearanceData")]
public class RespBuildingAppearanceData { public BuildingAppearanceData[] list; }

public class BuildingAppearanceData
{
    public string appearanceId = "";
    /// <summary>1: its building looks like this now.</summary>
    public int isUse;
    public int unlockTime;
}

[Answers("unlockBuildingAppearance")]
public class RespUnlockBuildingAppearance { public BuildingAppearanceData data; }

[Pushed("unlockBuildingAppearance", "updateBuildingAppearance")]
public class RespUpdateBuildingAppearance { public BuildingAppearanceData data; }

[Answers("answerBuildingQuestion", "getBuildingQuestion")]
public class RespBuildingQuestionData
{
    /// <summary>As in BuildingQuestionData.</summary>
    public int currQuestion = -1;
    public string rewardId = "";
}

[Answers("getBuildingPartUnlockReward")]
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

[Answers("getAllBuildingQuestions")]
public class BuildingQuestionLoginData { public BuildingQuestionData[] data; }
