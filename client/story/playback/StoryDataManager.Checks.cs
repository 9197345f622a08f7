namespace Town;

// Which story follows what has just happened. Each check returns true only if one begins now, not if it was refused or has to wait.
public sealed partial class StoryDataManager
{
    static string CurrentMap => moduleMap.curMapId;

    static bool IsHere(TplStory row) => row.mapId == "" || row.mapId == CurrentMap;

    static string[] List(string ids) => ids.Split('|', StringSplitOptions.RemoveEmptyEntries);

    bool IsNew(TplStory row) => !IsStoryFinish(row.id.ToInt());

    bool AreTold(string stories) => List(stories).All(id => IsStoryFinish(id.ToInt()));

    /// <summary>The first story that follows such an event here, hasn't been told yet, and fits.</summary>
    TplStory? First(string logic, Func<TplStory, bool> fits, Func<TplStory, bool>? isHere = null) =>
        all_story_config.Find(row => row.logic == logic && (isHere ?? IsHere)(row) && IsNew(row) && fits(row));

    bool TellStory(TplStory? row) => row is not null && TryTriggerStory(row);

    bool TellFirst(string logic, Func<TplStory, bool> fits, Func<TplStory, bool>? isHere = null) => TellStory(First(logic, fits, isHere));

    bool TellFirst(string logic, string param1) => TellFirst(logic, row => row.param1 == param1);

    bool TellFirst(string logic, string param1, string param2) => TellFirst(logic, row => row.param1 == param1 && row.param2 == param2);

    // ---- maps and other stories

    /// <summary>Tells a story whether or not it was told before; the caller has to check that.</summary>
    public bool TriggerStoryById(string storyId) =>
        moduleTpl.GetStoryTpl(storyId) is { } row && CanTriggerInCurrentMap(row) && TryTriggerStory(row);

    /// <summary>Tells a story that was begun and never finished, or that became due elsewhere. If there are several, the others follow it.
    /// </summary>
    public bool CheckTiggeredWhenRelogin()
    {
        TplStory[] due = [.. story_server_data.Where(static story => !story.Value)
            .Select(static story => moduleTpl.GetStoryTpl(story.Key)).OfType<TplStory>().Where(IsDueHere)];
        bool begins = false; // one that can't be told now doesn't hold up the others
        foreach (var row in due) begins |= TryTriggerStory(row);
        return begins;
    }

    /// <summary>Whether an unfinished story can be told here.
    /// What the fog showed on one map of the guild mine, it hides on the next.</summary>
    bool IsDueHere(TplStory row) =>
        CanTriggerInCurrentMap(row) && row.logic != QMConfig.STORY_TRIGGER_TYPE_GUILDMINE_OPENFOG
        && !(is_skip_fte && row.type == QMConfig.STORY_TYPE_GUIDE);

    public bool CheckEnterMapTriggered(int mapId)
    {
        if (_waiting_trigger is { } waiting)
        {
            _waiting_trigger = null;
            if (IsNew(waiting) && IsHere(waiting)) return TryTriggerStory(waiting);
        }
        if (moduleMap.IsGuildMineMap() && moduleTpl.GetGuildMineMapTpl($"{mapId}") is { } mine
                && First(QMConfig.STORY_TRIGGER_TYPE_GUILDMINE_ENTERMAP, row => row.param1 == $"{mine.gMineType}", Anywhere) is { } first)
            return TryTriggerStory(first);
        var story = First(QMConfig.STORY_TRIGGER_TYPE_ENTERMAP,
            row => row.param1 == $"{mapId}" && (row.param2 is "" or "0" || IsStoryFinish(row.param2.ToInt())));
        bool plays = story is null ? CheckEnterMapInLevelTriggered(mapId) : TryTriggerStory(story);
        moduleStory.DispatchEvent(ModuleStory.EVENT_MAP_ENTER_STORY_CHECK_END);
        return plays;
    }

    static bool Anywhere(TplStory row) => true;

    public bool CheckEnterMapInLevelTriggered(int mapId) =>
        !moduleOtherUser.Viewing
        && TellFirst(QMConfig.STORY_TRIGGER_TYPE_ENTERMAPAFTERLEVEL,
            row => row.param1 == $"{mapId}" && row.param2 != "" && moduleUser.GetLevel() >= row.param2.ToInt());

    public bool CheckEnterMapFinishStoryStory() =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_ENTERMAP_FINISHSTORY, row => IsStoryFinish(row.param1.ToInt()));

    public bool CheckEnterMapFinishTaskStory() =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_ENTERMAP_FINISHTASK,
            static row => TaskDataManager.Instance.IsFinishMainTask(row.param1.ToInt()));

    /// <summary>Called after a story. Tells one that has waited for it, and perhaps for others.</summary>
    public bool CheckFteTriggered(int storyId)
    {
        var next = moduleMap.IsNearDreams()
            ? First(QMConfig.STORY_TRIGGER_TYPE_GUILDMINE_STORY, WaitsForIt, Anywhere)
            : null;
        return TellStory(next ?? First(QMConfig.STORY_TRIGGER_TYPE_STORY, WaitsForIt, CanTriggerInCurrentMap));

        bool WaitsForIt(TplStory row) => List(row.param1).Contains($"{storyId}") && AreTold(row.param1);
    }

    public bool CheckAllFteTriggered() =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_STORY, row => row.param1 != "" && AreTold(row.param1), CanTriggerInCurrentMap);

    public bool CheckLevelupTriggered(int level)
    {
        if (First(QMConfig.STORY_TRIGGER_TYPE_LEVELUP, row => row.param1 != "" && row.param1.ToInt() == level) is { } row)
            return TryTriggerStory(row);
        return !is_story_playing && CheckEnterMapInLevelTriggered(CurrentMap.ToInt());
    }

    /// <param name="storyId">The story of something that lay under the fog.</param>
    public bool CheckOpenFogTriggered(int storyId)
    {
        var inMine = moduleMap.IsGuildMineMap() ? First(QMConfig.STORY_TRIGGER_TYPE_GUILDMINE_OPENFOG, IsIt, Anywhere) : null;
        return TellStory(inMine ?? First(QMConfig.STORY_TRIGGER_TYPE_OPENFOG, IsIt));

        bool IsIt(TplStory row) => row.id.ToInt() == storyId;
    }

    /// <summary>False while a map has stories and none of them was told: the player is there for the first time.</summary>
    public bool IsAnyMapStoryTriggered(string mapId)
    {
        var rows = all_story_config.FindAll(row => row.mapId == mapId);
        return rows.Count == 0 || !rows.TrueForAll(IsNew);
    }

    // ---- tasks

    public bool CheckStoryByTaskID(int taskId)
    {
        var row = First(QMConfig.STORY_TRIGGER_TYPE_FINISHTASK, row => List(row.param1).Contains($"{taskId}"),
            static row => Instance.CanTriggerInCurrentMap(row) || (CurrentMap == "" && moduleUser.GetMapId() == row.mapId));
        if (row is null || !List(row.param1).All(static id => TaskDataManager.Instance.IsFinishMainTask(id.ToInt()))) return false;
        if (!GivesMemoir(taskId)) return TryTriggerStory(row);
        _waiting_trigger = row; // the memoir comes first, and begins this story when it closes
        return false;
    }

    static bool GivesMemoir(int taskId) => (moduleTpl.GetTaskMainTpl(taskId)?.subTaskList ?? []).Any(static id =>
        moduleTpl.GetTaskSubTpl(id) is { logic: QMConfig.TASKSUB_LOGIC_PICK, targetType: QMConfig.MAPITEM_TYPE_ITEM } goal
        && goal.targetIds.Any(static item => moduleTpl.GetItemTpl(item)?.logic == QMConfig.ITEM_LOGIC_MEMOIR));

    public bool CheckStoryByTaskSubID(string taskId, string subId) => TellFirst(QMConfig.STORY_TRIGGER_TYPE_FINISHSUBTASK, taskId, subId);

    public bool CheckStoryByTaskScoreID(string taskId) => TellFirst(QMConfig.STORY_TRIGGER_TYPE_FINISHSCORETASK, taskId);

    public bool CheckStoryByTaskScoreSubID(string taskId, string subId) =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_FINISHSCORESUBTASK, taskId, subId);

    /// <summary>Tells the story of a task that was just received. If it belongs to another map, it is told there.</summary>
    public bool CheckReceiveTaskStoryById(string taskId)
    {
        if (First(QMConfig.STORY_TRIGGER_TYPE_RECEIVETASK, row => row.param1 == taskId, Anywhere) is not { } row) return false;
        if (IsHere(row)) return TryTriggerStory(row);
        InitStory(row.id.ToInt());
        return false;
    }

    // ---- what the player does on the map

    /// <summary>Called when a building has reached a stage.</summary>
    public void CheckBuiltStories(int itemId, int buildingId, int status)
    {
        CheckBuildBuildingStory(buildingId, status);
        CheckBuildAllBuildingsStory(itemId, status);
    }

    public bool CheckBuildBuildingStory(int buildingId, int status) =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_BUILDBUILDING, row => row.param1.ToInt() == buildingId && row.param2.ToInt() == status);

    public bool CheckBuildAllBuildingsStory(int itemId, int status)
    {
        var row = First(QMConfig.STORY_TRIGGER_TYPE_BUILDALLBUILDINGS, row => List(row.param1).Contains($"{itemId}"));
        return row is not null
            && List(row.param1).All(id => MapManager.Instance.GetGameObjectData(id.ToInt())?.status == row.param2.ToInt())
            && TryTriggerStory(row);
    }

    public bool CheckOpenChestStory(string resourceId) => TellFirst(QMConfig.STORY_TRIGGER_TYPE_OPENCHEST, resourceId);

    public bool CheckOpenChestStoryById(string mapId, string itemId) => TellFirst(QMConfig.STORY_TRIGGER_TYPE_OPENCHESTBYID, mapId, itemId);

    public bool CheckMineStory(string resourceId) => TellFirst(QMConfig.STORY_TRIGGER_TYPE_MINE, resourceId);

    public bool CheckMineStoryById(string mapId, string itemId) => TellFirst(QMConfig.STORY_TRIGGER_TYPE_MINEBYID, mapId, itemId);

    /// <param name="tplId">The kind of what was hunted.</param>
    /// <param name="itemId">Its id on the map.</param>
    public bool CheckHuntFinishStory(string mapId, string tplId, string itemId)
    {
        foreach (var row in all_story_config.Where(row => IsHere(row) && IsNew(row) && row.param1 == mapId))
        {
            string[] ids = List(row.param2);
            if (ids.Length == 0) return false;
            if (row.logic switch
            {
                QMConfig.STORY_TRIGGER_TYPE_HUNTFINISH => ids.Contains(tplId),
                QMConfig.STORY_TRIGGER_TYPE_HUNTFINISHBYID => ids.Contains(itemId),
                QMConfig.STORY_TRIGGER_TYPE_HUNTFINISH_ALLRESOURCE =>
                    ids.Contains(tplId) && ids.All(static id => MapManager.Instance.GetObjectDataByResourceID(id.ToInt()) is null),
                QMConfig.STORY_TRIGGER_TYPE_HUNTFINISH_ALLID =>
                    ids.Contains(itemId) && ids.All(static id => MapManager.Instance.GetGameObjectData(id.ToInt()) is null),
                _ => false
            }) return TryTriggerStory(row);
        }
        return false;
    }

    /// <summary>Called when a target has gone, after something was thrown at it.</summary>
    public bool CheckItemHuntingStory([ForScripts] string mapId, string itemId)
    {
        if (First(QMConfig.STORY_TRIGGER_TYPE_ITEMHUNTING_FINISH, row => row.param1 == itemId) is not { } row) return false;
        bool plays = TryTriggerStory(row);
        moduleMap.itemHuntingItemId = 0;
        return plays;
    }

    /// <summary>Called after the last answer, right or wrong.</summary>
    public bool CheckFinishQuestionStory(string itemId, bool isRight) =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_FINISHQUESTION,
            row => row.param1 == itemId && bool.TryParse(row.param2, out bool wanted) && wanted == isRight);

    public bool CheckFinishBuildingQuestionStory(string buildingId, string rewardId) =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_FINISH_BUILDING_QUESTION, buildingId, rewardId);

    public bool CheckSubmitItemToNpcStory(string mapId, string itemId) =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_SUBMITITEMTONPC, mapId, itemId);

    /// <summary>Called when a fountain has got its water.</summary>
    public bool CheckIceFloesStoryById([ForScripts] string mapId, string itemId) =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_ICEFLOESPASS, itemId);

    /// <summary>Some items have a story to tell when they are received.</summary>
    public bool CheckReceiveItemStory(string itemId) => TellFirst(QMConfig.STORY_TRIGGER_TYPE_RECEIVE_ITEM, itemId);

    // ---- games, events and other features

    public bool CheckLumberFinishStory(string mapId, string tplId) =>
        First(QMConfig.STORY_TRIGGER_TYPE_LUMBER_FINISH, row => row.param1 == "" || List(row.param1).Contains(tplId),
            row => row.mapId == "" || (row.mapId == CurrentMap && row.mapId == mapId)) is { param1: not "" } row
        && TryTriggerStory(row);

    /// <summary>Tells the story that comes with every start of the marathon.</summary>
    public bool CheckOperationActivityStart() =>
        TellStory(all_story_config.Find(static row => row.logic == QMConfig.STORY_TRIGGER_TYPE_ACTIVITYSTART && IsHere(row)));

    public bool CheckActivityOpenSaveStory(string logic) =>
        moduleGuild.IsOpened() && moduleGuild.IsJoined() && TellFirst(QMConfig.STORY_TRIGGER_TYPE_ACTIVITYSTART_SAVE, logic);

    public bool CheckOpeartionActivityTerminate(string status) =>
        TellStory(all_story_config.Find(row => row.logic == QMConfig.STORY_TRIGGER_TYPE_ACTIVITYTERMINATE && IsHere(row)
            && row.param2 == status));

    public bool CheckPrestigeLevelStory(int maxLevel) =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_PRESTIGELEVEL, row => row.param1 != "" && maxLevel >= row.param1.ToInt());

    public bool CheckFinishPictureStory(string pictureId) => TellFirst(QMConfig.STORY_TRIGGER_TYPE_FINISHPICTURE, pictureId);

    public bool CheckFinishCameraPictureStory(string pictureId) => TellFirst(QMConfig.STORY_TRIGGER_TYPE_FINISHCAMERAPICTURE, pictureId);

    public bool CheckLaserConnectedStory() => TellFirst(QMConfig.STORY_TRIGGER_TYPE_LASER, static _ => true);

    public bool CheckGamblingTurntableStory(string tplId) => tplId != "" && TellFirst(QMConfig.STORY_TRIGGER_TYPE_GAMBLING_TABLE, tplId);

    public bool CheckRewardTurntableStory(string tplId) =>
        tplId != "" && TellFirst(QMConfig.STORY_TRIGGER_TYPE_PLAY_REWARD_TURNTABLE, tplId);

    public bool CheckUnionBuildStageStory(string buildId, int stage) =>
        TellFirst(QMConfig.STORY_TRIGGER_TYPE_UNIONBUILD_STAGE, buildId, $"{stage}");

    // The Great Night-Light tells these stories itself.

    public TplStory? GetUnionBuildFinishStory(string buildId) =>
        First(QMConfig.STORY_TRIGGER_TYPE_UNIONBUILD_FINISH, row => row.param1 == buildId);

    public TplStory? GetUnionBuildLeaveStory(string buildId, bool success) =>
        First(QMConfig.STORY_TRIGGER_TYPE_UNIONBUILD_LEAVE, row => row.param1 == buildId && row.param2 == (success ? "1" : "0"));
}
