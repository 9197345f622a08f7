namespace Town;

/// <summary>Asks which stories were told.</summary>
public sealed record ReqGetNoviceGuideData : Request<RespGetNoviceGuideData>;
public sealed record ReqGetDiaryList : Request<RespGetDiaryList>;
/// <summary>Reports how far a story has been told.</summary>
public sealed record ReqSetNoviceGuide(string nodeId, string childNodeId, int status) : Request;

public sealed record ReqReadDiary(string[] idList) : Request;

public sealed record ReqGetStoryReviewReward(string storyReviewId) : Request<RespCommonItemDrop>;

public sealed record ReqSetLightNames(string mapId, string[] itemIdList, string[] lightNameList) : Request;

public sealed record ReqDeleteNpc(string mapId, string itemId) : Request;
/// <summary>Reports where somebody stands from now on.</summary>
public sealed record ReqCreateNpc(string mapId, string itemId, int posId, string npcId, int style, string lightName) : Request;

/// <summary>Removes a thing that has faded in a story.</summary>
public sealed record ReqDeleteMapItem(string mapId, string itemId) : Request;

public partial class RespCommon
{
    public class DiaryData
    {
        public string diaryId = "";
        public int unlockTime;
        /// <summary>0: not yet.</summary>
        public int readTime;
    }
}

public class RespGetNoviceGuideData : RespBase
{
    public NovideGuideData[]? data;

    /// <summary>A story, a row of StoryTemplate. "initStoryData" begins one.</summary>
    [Pushed("initStoryData")]
    public class NovideGuideData
    {
        public string nodeId = "";
        /// <summary>Free: nothing reads it.</summary>
        public string childNodeId = "";
        /// <summary>QMConfig.STORY_STATUS_*.</summary>
        public int status;
    }
}

public class RespGetDiaryList : RespBase { public RespCommon.DiaryData[]? list; }

[Pushed("diaryUpdate")]
public class RespDiaryUpdate : RespBase { public RespCommon.DiaryData[]? change; }
