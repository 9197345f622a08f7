namespace Town;

/// <summary>Contests between guilds.</summary>
public sealed partial class ModuleGuildAct : ModuleBase
{
    public const string EVENT_GUILD_ACT_TASK_CHANGE = nameof(EVENT_GUILD_ACT_TASK_CHANGE), EVENT_GUILD_ACT_HUD_CHANGE = nameof(EVENT_GUILD_ACT_HUD_CHANGE);

    /// <summary>The task that the player works on, or has just done.</summary>
    [Unbuilt] public RespCommon.RespGuildActData? GetActDataForHUD() => null;

    /// <summary>There are contests at all, with a shop and with deeds to look at.</summary>
    [Unbuilt] public bool Exists => false;

    /// <summary>1 while one runs.</summary>
    [Unbuilt] public int GetSeasonStatus() => 0;

    [Unbuilt] public bool HasScoreReward() => false;

    /// <summary>The player has read in the chat that a contest has begun, or that there is something to fetch.</summary>
    [Unbuilt] public void SetActChatPushRead() { }

    [Unbuilt] public void SetRewardChatPushRead() { }

    /// <summary>The player takes part whenever his guild does.</summary>
    [Unbuilt] public bool IsJoinAct => false;

    /// <summary>Guilds are being put together for the next contest: nobody may come or go.</summary>
    [Unbuilt] public bool IsGroupTime => false;

    [Unbuilt] public Task<bool> SetJoinAct(bool joins) => Task.FromResult(false);

    /// <summary>A random task stands for another: that one is done, for the random one's score.</summary>
    public TplGuildActivityTask? GetTaskTpl(string taskId, string logicTaskId)
    {
        if (string.IsNullOrEmpty(taskId) || ZOZire.moduleTpl.GetGuildActivityTaskTpl(taskId) is not { } task) return null;
        if (!task.IsRandomTask() || string.IsNullOrEmpty(logicTaskId) || ZOZire.moduleTpl.GetGuildActivityTaskTpl(logicTaskId)?.Clone() is not { } real) return task;
        (real.season, real.score, real.goodsItemNum) = (task.season, task.score, task.goodsItemNum);
        return real;
    }

    /// <summary>One of its own stories, whose state it keeps.</summary>
    [Unbuilt] public bool IsGuildActStoryId(string storyId) => false;

    [Unbuilt] public void SetStoryStatus(string storyId, int status) { }
}
