namespace Town;

public partial class RespCommon
{
    public class DiaryData
    {
        public string diaryId = "";
        public int unlockTime, readTime; // readTime 0: not yet
    }
}

[Answers("getNoviceGuideData")]
public class RespGetNoviceGuideData : RespBase
{
    public NovideGuideData[]? data;

    /// <summary>A story, a row of StoryTemplate. "initStoryData" begins one.</summary>
    [Pushed("initStoryData")]
    public class NovideGuideData
    {
        public string nodeId = "", childNodeId = ""; // childNodeId is free: nothing reads it
        public int status; // QMConfig.STORY_STATUS_*
    }
}

[Answers("getDiaryList")]
public class RespGetDiaryList : RespBase { public RespCommon.DiaryData[]? list; }

[Pushed("diaryUpdate")]
public class RespDiaryUpdate : RespBase { public RespCommon.DiaryData[]? change; }
