namespace Town;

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

[Answers("getNoviceGuideData")]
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

[Answers("getDiaryList")]
public class RespGetDiaryList : RespBase { public RespCommon.DiaryData[]? list; }

[Pushed("diaryUpdate")]
public class RespDiaryUpdate : RespBase { public RespCommon.DiaryData[]? change; }
