namespace Town;

public partial class RespCommon
{
    [Answers("getBuildingPartData")]
    public class RespBuildPart
    {
        public string partId = "";
        public int status, unlockTime;
    }

    [Answers("getBuildingPlaceData")]
    public class RespBuildPlace { public string buildingId = "", placeId = "", partId = ""; }

    [Answers("getBuildingPartUnlockRewardData")]
    public class RespBuildPartUnlockReward
    {
        public string buildingId = "";
        public int rewardProcess;
    }
}

[Answers("getBuildingAppearanceData")]
public class RespBuildingAppearanceData { public BuildingAppearanceData[] list; }

public class BuildingAppearanceData
{
    public string appearanceId = "";
    public int isUse, unlockTime;
}

[Answers("unlockBuildingAppearance")]
public class RespUnlockBuildingAppearance { public BuildingAppearanceData data; }

[Pushed("unlockBuildingAppearance", "updateBuildingAppearance")]
public class RespUpdateBuildingAppearance { public BuildingAppearanceData data; }

[Answers("answerBuildingQuestion", "getBuildingQuestion")]
public class RespBuildingQuestionData
{
    public int currQuestion = -1;
    public string rewardId = "";
}

[Answers("getBuildingPartUnlockReward")]
public class RespGetBuildingPartUnlockReward : RespGetCommonReward { public int rewardProcess; }

/// <summary>How far the player is with the questions of a building. -1: all are answered.</summary>
public class BuildingQuestionData
{
    public string mapId = "", itemId = "";
    public int currQuestion = -1;
    public string rewardId = "";
}

[Answers("getAllBuildingQuestions")]
public class BuildingQuestionLoginData { public BuildingQuestionData[] data; }
