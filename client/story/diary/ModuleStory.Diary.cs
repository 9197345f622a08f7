namespace Town;

// The diary (the lamplighter's log): what stands in it, and what of it the player has found and read. The server knows what is found.
public sealed partial class ModuleStory
{
    public const string EVENT_DIARY_LIST_INIT = nameof(EVENT_DIARY_LIST_INIT), EVENT_DIARY_UPDATE = nameof(EVENT_DIARY_UPDATE);

    /// <summary>Kinds of rows: a page of the story; who somebody is; a note about that person.</summary>
    public const int DIARY_STORY = QMConfig.DIARY_TYPE_STORY, DIARY_PERSON = QMConfig.DIARY_TYPE_CHARACTER_BASEINFO,
        DIARY_NOTE = QMConfig.DIARY_TYPE_CHARACTER_STORY;

    readonly OrderedDictionary<string, RespCommon.DiaryData> _dictUnlockDiaryData = [];
    readonly List<string> _storyDiaryList = [];
    readonly OrderedDictionary<string, TplDiary> _dictCharacterBaseInfoDiary = [];
    readonly Dictionary<string, List<TplDiary>> _dictCharacterStoryDiary = [];

    /// <summary>Whether something in it has never been read.</summary>
    public bool hasNewDiary { get; set; }

    /// <summary>The pages of the story, from the first to the last.</summary>
    public List<string> GetStoryDiaryIdList() => _storyDiaryList;

    public List<string> GetDiaryNpcList() => [.. _dictCharacterBaseInfoDiary.Keys];

    public TplDiary? GetNPCBaseInfoDiaryTpl(string npcId) => _dictCharacterBaseInfoDiary.GetValueOrDefault(npcId);

    public List<TplDiary>? GetNpcStoryDiaryTplList(string npcId) => _dictCharacterStoryDiary.GetValueOrDefault(npcId);

    /// <summary>Whether the player can read an entry. For a note about somebody, the player must also have met that person.</summary>
    public bool CheckDiaryUnlock(string id) =>
        _dictUnlockDiaryData.ContainsKey(id)
        && (moduleTpl.GetDiaryTpl(id) is not { type: DIARY_NOTE } note
            || (GetNPCBaseInfoDiaryTpl(note.npcId) is { } person && _dictUnlockDiaryData.ContainsKey(person.id)));

    public List<string> GetDiaryUnlockIdList() => [.. _dictUnlockDiaryData.Keys.Where(CheckDiaryUnlock)];

    public List<string> GetDiaryNewIdList() =>
        [.. _dictUnlockDiaryData.Values.Where(static entry => entry.readTime == 0).Select(static entry => entry.diaryId)
            .Where(CheckDiaryUnlock)];

    /// <summary>Marks entries as read. They count as such once the server says so.</summary>
    public void SetReadDiary(string[] ids) => moduleNet.Send(new ReqReadDiary(ids));

    void _InitDiaryData()
    {
        ClearDiary();
        foreach (var row in moduleTpl.diaries.OrderBy(static row => row.index))
            switch (row.type)
            {
                case DIARY_STORY: _storyDiaryList.Add(row.id); break;
                case DIARY_PERSON: _dictCharacterBaseInfoDiary.TryAdd(row.npcId, row); break;
                case DIARY_NOTE:
                    _dictCharacterStoryDiary.GetOrAdd(row.npcId).Add(row);
                    break;
            }
    }

    void ClearDiary()
    {
        _dictUnlockDiaryData.Clear();
        _storyDiaryList.Clear();
        _dictCharacterBaseInfoDiary.Clear();
        _dictCharacterStoryDiary.Clear();
        hasNewDiary = false;
    }

    void _InitDiaryUnlockList(RespGetDiaryList? reply)
    {
        if (reply is null) return;
        _dictUnlockDiaryData.Clear();
        Keep(reply.list ?? []);
        DispatchEvent(EVENT_DIARY_LIST_INIT);
    }

    void _UpdateDiaryData(JObject? body)
    {
        Keep(Json.Read<RespDiaryUpdate>(body)?.change ?? []);
        DispatchEvent(EVENT_DIARY_UPDATE);
    }

    void Keep(RespCommon.DiaryData[] entries)
    {
        foreach (var entry in entries) _dictUnlockDiaryData[entry.diaryId] = entry;
        hasNewDiary = GetDiaryNewIdList().Count > 0;
    }
}
