namespace Town;

public partial class RespCommon
{
    /// <summary>A decoration for places of a building. The player has it if the status is 0.</summary>
    [Answers("getBuildingPartData")]
    public class RespBuildPart
    {
        public string partId = "";
        public int status, unlockTime; // unlockTime is free: nothing sends it
    }

    /// <summary>Which decoration the player has put in a place of a building.</summary>
    [Answers("getBuildingPlaceData")]
    public class RespBuildPlace { public string buildingId = "", placeId = "", partId = ""; }

    [Answers("getBuildingPartUnlockRewardData")]
    public class RespBuildPartUnlockReward
    {
        public string buildingId = "";
        public int rewardProcess; // which rewards for its decorations were taken, one bit each
    }
}

[Answers("getBuildingAppearanceData")]
public class RespBuildingAppearanceData { public BuildingAppearanceData[] list; }

public class BuildingAppearanceData
{
    public string appearanceId = "";
    public int isUse, unlockTime; // isUse 1: its building looks like this now
}

[Answers("unlockBuildingAppearance")]
public class RespUnlockBuildingAppearance { public BuildingAppearanceData data; }

[Pushed("unlockBuildingAppearance", "updateBuildingAppearance")]
public class RespUpdateBuildingAppearance { public BuildingAppearanceData data; }

[Answers("answerBuildingQuestion", "getBuildingQuestion")]
public class RespBuildingQuestionData
{
    public int currQuestion = -1; // as in BuildingQuestionData
    public string rewardId = "";
}

[Answers("getBuildingPartUnlockReward")]
public class RespGetBuildingPartUnlockReward : RespGetCommonReward { public int rewardProcess; } // as in RespBuildPartUnlockReward

/// <summary>How far the player is with the questions of a building.</summary>
public class BuildingQuestionData
{
    public string mapId = "", itemId = "";
    public int currQuestion = -1; // counted from 0; -1: all are answered
    public string rewardId = ""; // the item that the answers have brought
}

[Answers("getAllBuildingQuestions")]
public class BuildingQuestionLoginData { public BuildingQuestionData[] data; }
