namespace Town;

/// <summary>Contests between guilds.</summary>
public sealed partial class ModuleGuildAct : ModuleBase
{
    /// <summary>The player takes part whenever his guild does.</summary>
    public bool IsJoinAct => false;

    /// <summary>Guilds are being put together for the next contest: nobody may come or go.</summary>
    public bool IsGroupTime => false;

    public Task<bool> SetJoinAct(bool joins) => Task.FromResult(false);

    /// <summary>A random task stands for another: that one is done, for the random one's score.</summary>
    public TplGuildActivityTask? GetTaskTpl(string taskId, string logicTaskId)
    {
        if (string.IsNullOrEmpty(taskId) || ZOZire.moduleTpl.GetGuildActivityTaskTpl(taskId) is not { } task) return null;
        if (!task.IsRandomTask() || string.IsNullOrEmpty(logicTaskId) || ZOZire.moduleTpl.GetGuildActivityTaskTpl(logicTaskId)?.Clone() is not { } real) return task;
        (real.season, real.score, real.goodsItemNum) = (task.season, task.score, task.goodsItemNum);
        return real;
    }
}
