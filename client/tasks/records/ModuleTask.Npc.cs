using static Town.RespCommon.NPCTaskData;

namespace Town;

// Somebody who comes to the player's town and needs something.
public sealed partial class ModuleTask
{
    readonly NpcTaskActorItem _curNpcTaskActorItem = new();
    RespCommon.NPCTaskData? _curNpcTaskData;

    /// <summary>The story after which the wish goes on; empty for none.</summary>
    string _curNpcTaskStoryId = "";

    public RespCommon.NPCTaskData? GetNpcTaskData() => _curNpcTaskData;

    static bool IsThere(RespCommon.NPCTaskData? wish) =>
        wish is { status: not (LOCKED or OVER) };

    void ForgetNpcTask()
    {
        _curNpcTaskData = null;
        _curNpcTaskStoryId = "";
        _curNpcTaskActorItem.Clear();
    }

    public void ClearNpcTaskActorData() => _curNpcTaskActorItem.Clear();

    void _InitNpcTaskData(RespGetNpcTaskData? resp)
    {
        if (resp is null) return;
        _curNpcTaskData = resp.data is { taskId.Length: > 0 } wish ? wish : null;
        DispatchEvent(EVENT_TASKNPC_UPDATE);
    }

    void _OnNpcTaskUpdate(RespNpcTaskUpdate push)
    {
        _curNpcTaskData = push.data;
        if (IsThere(push.data)) _CheckCreateNpcTaskActor();
        else _curNpcTaskActorItem.Clear();
        DispatchEvent(EVENT_TASKNPC_UPDATE);
    }

    void _OnEnterMap(string eventName, object?[] param) => _CheckCreateNpcTaskActor();

    /// <summary>Shows the person with the wish in town, but not before the map is complete. The end of its load calls this again.</summary>
    void _CheckCreateNpcTaskActor()
    {
        if (!moduleMap.hasEntered || MapManager.Instance.isCreateObjs || !moduleMap.IsAtHome || !IsThere(_curNpcTaskData)) return;
        if (_curNpcTaskActorItem.IsCreated)
        {
            if (_curNpcTaskActorItem.CurTaskId == _curNpcTaskData!.taskId) return;
            _curNpcTaskActorItem.Clear();
        }
        if (moduleTpl.GetNPCTaskTpl(_curNpcTaskData!.taskId) is { } row) _curNpcTaskActorItem.SetData(row);
    }

    /// <summary>Called when fog has opened. If a neighbour appears who is already waiting in the square, that one comes over instead,
    /// so that nobody is there twice.</summary>
    void _OnFogUnlock(object?[] param)
    {
        if (param is not [int id] || _curNpcTaskActorItem.CurTaskId is not { } taskId
                || MapManager.Instance.GetGameObjectData(id) is not { type: OBJECT_TYPE.ACTOR } neighbour
                || moduleTpl.GetNPCTaskTpl(taskId)?.npcId != $"{neighbour.resource_id}")
            return;
        _curNpcTaskActorItem.Clear();
        _CheckCreateNpcTaskActor();
    }

    /// <summary>Called after a tap on the person with the wish, or on the bubble over them.</summary>
    public void OpenWish()
    {
        if (_curNpcTaskData is { status: RUNNING }) TaskNPCView.Show();
        else if (_curNpcTaskData is { status: OFFERED }) NpcTaskShowStartStory();
    }

    public void NpcTaskShowStartStory() => TellNpcTaskStory(OFFERED, static row => row.taskStoryId);

    public void NpcTaskShowRewardStory() => TellNpcTaskStory(RUNNING, static row => row.rewardStoryId);

    void TellNpcTaskStory(int status, Func<TplNPCTask, string> storyOf)
    {
        if (_curNpcTaskData?.status != status || moduleTpl.GetNPCTaskTpl(_curNpcTaskData.taskId) is not { } row) return;
        string story = storyOf(row);
        _curNpcTaskStoryId = story;
        if (moduleTpl.GetStoryTpl(story) is null) GoOn(); // there is nothing to tell
        else StoryDataManager.Instance.TriggerStoryById(story);
    }

    void _OnStoryEnd(string eventName, object?[] param)
    {
        if (_curNpcTaskStoryId != "" && param is [var story, ..] && $"{story}" == _curNpcTaskStoryId) GoOn();
    }

    void GoOn()
    {
        _curNpcTaskStoryId = "";
        if (_curNpcTaskData is { status: RUNNING, taskId: var kept }) NpcTaskSubmitItemStory(kept).Forget();
        else if (_curNpcTaskData is { status: OFFERED, taskId: var promised }) NpcTaskOpenStoryEnd(promised).Forget();
    }

    public async Task<bool> NpcTaskOpenStoryEnd(string taskId)
    {
        if (await moduleNet.SendOnceAsync(new ReqNpcTaskOpenStory(taskId)) is not { } reply) return false;
        if (_curNpcTaskData is { } wish && wish.taskId == taskId) wish.status = reply.status;
        DispatchEvent(EVENT_TASKNPC_UPDATE);
        return true;
    }

    public async Task<bool> NpcTaskSubmitItemStory(string taskId)
    {
        if (await moduleNet.SendOnceAsync(new ReqNpcTaskSubmitItemStory(taskId)) is not { } reply) return false;
        _curNpcTaskActorItem.Clear();
        ShowWon(reply);
        return true;
    }
}
