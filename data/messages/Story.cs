namespace Town;

public partial class RespCommon
{
    public class DiaryData
    {
        public string diaryId = "";
        public int unlockTime, readTime;
    }
}

[Answers("getNoviceGuideData")]
public class RespGetNoviceGuideData : RespBase
{
    public NovideGuideData[]? data;

    [Pushed("initStoryData")]
    public class NovideGuideData
    {
        public string nodeId = "", childNodeId = "";
        public int status;
    }
}

[Answers("getDiaryList")]
public class RespGetDiaryList : RespBase { public RespCommon.DiaryData[]? list; }

[Pushed("diaryUpdate")]
public class RespDiaryUpdate : RespBase { public RespCommon.DiaryData[]? change; }
