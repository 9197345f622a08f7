/*
 * Links a map building to the guild contest: its bubble shows the most urgent piece of news, and a
 * click opens the contest's view. The building derives one ShowType from the state of the modules,
 * and HudGuildAct only switches its pictures to match. A bubble that is being filled and one that
 * is refreshed later go through the same Refresh call with the same arguments, so both paths must
 * change together.
 */
namespace Town;

/// <summary>The building that opens the guild contest. Its bubble shows rewards that wait, a new round, or a task that is done.</summary>
[ForBuildings(BuildType.GuildActEntry)]
public sealed class BuildGuildActGameObject() : BuildWithBubble("hud_guild_act", BubbleRule.Built | BubbleRule.AtHome,
    (moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_HUD_CHANGE), (moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_TASK_CHANGE),
    (moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_JOIN_CHANGE), (moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_PROG_CHANGE),
    (moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_REWARD_CHANGE), (moduleGuild, ModuleGuild.EVENT_GUILD_OPEN_CHANGE))
{
    /// <summary>
    /// The order is the priority: if rewards wait while a task is done, the bubble shows Rewards,
    /// and the task turns up only when neither rewards nor a start are left to show.
    /// </summary>
    static HudGuildAct.ShowType ShowType =>
        moduleGuildAct.IsRewardValid() ? HudGuildAct.ShowType.Rewards
        : moduleGuildAct.IsStartHudVisible() ? HudGuildAct.ShowType.Start
        : moduleGuildAct.GetLastTaskInfo() is not null ? HudGuildAct.ShowType.Task
        : HudGuildAct.ShowType.None;

    protected override bool HasSomethingToDo => moduleGuild.IsOpened() && ShowType != HudGuildAct.ShowType.None;

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        base.RefreshTips(editEnd, objs);
        // There may be no bubble at this moment, so a missing one is skipped.
        Bubble?.Get<HudGuildAct>()?.Refresh(ShowType, moduleGuildAct.GetLastTaskInfo()?.GetTaskTpl()?.icon);
    }

    protected override void FillBubble(Node bubble)
    {
        base.FillBubble(bubble);
        bubble.Get<HudGuildAct>()!.Refresh(ShowType, moduleGuildAct.GetLastTaskInfo()?.GetTaskTpl()?.icon);
    }

    public override void OnClick()
    {
        // An unfinished building keeps the usual click; a finished one does nothing while another
        // player's town is viewed.
        if (!m_data.IsFinished) base.OnClick();
        else if (!moduleOtherUser.Viewing) GuildActView.Show((int)GuildActView.Tab.Auto);
    }
}

/// <summary>The bubble over the building of the guild contest.</summary>
public sealed class HudGuildAct : Component
{
    public enum ShowType { None, Task, Start, Rewards }

    public Node imageFinish, imageStart, imageReward;
    public Image rawIcon;

    public void Refresh(ShowType type, string[]? icon)
    {
        imageReward.SetActive(type == ShowType.Rewards);
        imageStart.SetActive(type == ShowType.Start);
        imageFinish.SetActive(type == ShowType.Task);
        if (type == ShowType.Task) rawIcon.SetTexture(icon);
    }
}
