namespace Town;

/// <summary>The rows of the tasks that the server names.</summary>
public static class GuildActReplies
{
    public static TplGuildActivityTask? GetTaskTpl(this RespCommon.RespGuildActData task) =>
        ZOZire.moduleGuildAct.GetTaskTpl(task.taskId, task.logicTaskId);
    public static TplGuildActivityTask? GetTaskTpl(this RespCommon.RespGuildActTasking task) =>
        ZOZire.moduleGuildAct.GetTaskTpl(task.taskId, task.logicTaskId);
    public static TplGuildActivityTask? GetTaskTpl(this RespCommon.RespGuildActTaskLog task) =>
        ZOZire.moduleGuildAct.GetTaskTpl(task.taskId, task.logicTaskId);
}
