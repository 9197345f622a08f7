/*
 * Turns the player's current contest task into a main menu button. Icon, text and progress read
 * Task anew on each call; it is null without data or a known template, and then the entry is not
 * open.
 */
namespace Town;

/// <summary>The player's task in the contest of the guilds.</summary>
public sealed class GuildActItemTaskEntry : MainMenuButton
{
    static RespCommon.RespGuildActData? Data => ZOZire.moduleGuildAct.GetActDataForHUD();

    static TplGuildActivityTask? Task => Data is { } data ? ZOZire.moduleGuildAct.GetTaskTpl(data.taskId, data.logicTaskId) : null;

    protected override LayoutType Window => LayoutType.GuildActView;

    public override bool IsOpen => Task is not null;

    protected override string[]? Icon => Task?.icon;

    public override string Info => Task is { } task ? $"{Data!.curr}/{task.targetNum}" : "";

    /// <summary>
    /// Divides as floats, so 3 of 4 gives 0.75; a target of 0 yields null, not a division by zero.
    /// </summary>
    protected override float? Progress => Task is { targetNum: > 0 } task ? Data!.curr / (float)task.targetNum : null;

    protected override bool IsDone => Task is { } task && Data!.curr >= task.targetNum;

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_TASK_CHANGE), (ZOZire.moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_HUD_CHANGE)];
}
