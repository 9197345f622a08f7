/*
 * Finds the template row of a task in a server reply: each overload passes the reply's taskId and
 * logicTaskId to the module's GetTaskTpl, so callers needn't know both ids.
 */
namespace Town;

/// <summary>The rows of the tasks that the server names.</summary>
public static class GuildActReplies
{
    public static TplGuildActivityTask? GetTaskTpl(this RespCommon.RespGuildActData task) =>
        moduleGuildAct.GetTaskTpl(task.taskId, task.logicTaskId);
    public static TplGuildActivityTask? GetTaskTpl(this RespCommon.RespGuildActTasking task) =>
        moduleGuildAct.GetTaskTpl(task.taskId, task.logicTaskId);
    public static TplGuildActivityTask? GetTaskTpl(this RespCommon.RespGuildActTaskLog task) =>
        moduleGuildAct.GetTaskTpl(task.taskId, task.logicTaskId);
}
