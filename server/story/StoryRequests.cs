namespace Town.Server;

/// <summary>How far each story was told: 0 when it is due or was begun, 1 when it counts as told.</summary>
[Kept("Town.Server.ToldStories")]
public sealed class ToldStories
{
    public Dictionary<string, int> status = [];
}

/// <summary>Which stories a player was told.</summary>
public static class StoryRequests
{
    /// <summary>The deeds that begin stories, and the stories' words for them. Tasks and maps begin theirs by themselves.</summary>
    static readonly Dictionary<string, string> Beginnings = new()
    {
        [Deeds.BuildingFinish] = QMConfig.STORY_TRIGGER_TYPE_BUILDBUILDING,
        [Deeds.ReceiveChest] = QMConfig.STORY_TRIGGER_TYPE_OPENCHEST,
        [Deeds.Mine] = QMConfig.STORY_TRIGGER_TYPE_MINE,
    };

    extension(Account account)
    {
        public bool IsTold(string storyId) => account.Get<ToldStories>().status.GetValueOrDefault(storyId) == QMConfig.STORY_STATUS_FINISH;

        /// <summary>Makes the story due that begins with what has just happened. If the client misses it, because the connection is
        /// cut at that moment, it is told after the next start.</summary>
        /// <param name="logic">One of the words in <see cref="QMConfig"/> that start a story.</param>
        public void ExpectStory(string logic, string param1)
        {
            var due = account.Tables.Sorted<TplStory>().Where(row => row.logic == logic && row.param1 == param1 && !account.IsTold(row.id))
                .MinBy(static row => row.id.ToInt());
            if (due is not null && account.Get<ToldStories>().status.TryAdd(due.id, QMConfig.STORY_STATUS_NOT_FINISH))
                account.Push(new RespGetNoviceGuideData.NovideGuideData { nodeId = due.id, childNodeId = "0" });
        }

        /// <summary>Counts a story as told, and opens the pages of the diary that wait for it.</summary>
        public void MarkTold(TplStory row)
        {
            account.Get<ToldStories>().status[row.id] = QMConfig.STORY_STATUS_FINISH;
            account.OpenDiaryFor(QMConfig.DIARY_UNLOCK_LOGIC_FINISHSTORY, row.id);
        }
    }

    [Request<ReqGetNoviceGuideData>]
    static RespGetNoviceGuideData Get(Account account)
    {
        // A player may have reached a level before its story waited for whoever misses it.
        for (int level = 1; level <= account.Record.level; level++) account.ExpectStory(QMConfig.STORY_TRIGGER_TYPE_LEVELUP, $"{level}");
        return new()
        {
            data = [.. account.Get<ToldStories>().status.Select(static story =>
                new RespGetNoviceGuideData.NovideGuideData { nodeId = story.Key, childNodeId = "0", status = story.Value })]
        };
    }

    /// <summary>Notes how far a story has been told. One that was told once stays told.</summary>
    [Request<ReqSetNoviceGuide>]
    static void Set(Account account, string nodeId, int status)
    {
        var told = account.Get<ToldStories>().status;
        var row = account.Need<TplStory>(nodeId);
        if (status is not (QMConfig.STORY_STATUS_NOT_FINISH or QMConfig.STORY_STATUS_FINISH))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (told.GetValueOrDefault(row.id) == QMConfig.STORY_STATUS_FINISH) return;
        if (status != QMConfig.STORY_STATUS_FINISH) told[row.id] = status;
        else
        {
            account.MarkTold(row);
            HandOver(account, row);
        }
    }

    /// <summary>Gives the present with which some stories end. Their task must be done, whatever the client says.</summary>
    static void HandOver(Account account, TplStory row)
    {
        if (row.endLogic != QMConfig.END_LOGIC_TYPE_GIVE || !account.Get<TaskBook>().finished.Contains(row.param1)) return;
        account.Give(row.endPara1, 1, Causes.Story);
        account.Push(new RespCommon.RespReceiveStoryItem { rewards = new() { items = [new() { itemId = row.endPara1, count = 1 }] } });
    }

    /// <summary>Makes the story due that begins with a deed.</summary>
    public static void Expect(Account account, Deed deed)
    {
        if (Beginnings.TryGetValue(deed.What, out string? logic)) account.ExpectStory(logic, deed.Id);
    }

    /// <summary>Marks every story as told, also those of features that open later.</summary>
    [Prepared("told")]
    static void Told(Account account)
    {
        foreach (var row in account.Tables.Sorted<TplStory>()) account.MarkTold(row);
    }
}
