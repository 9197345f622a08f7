/*
 * Leads the player to the guild's altar: a bubble calls while there is something to claim or give,
 * the model is set anew when the score changes, and a tap opens the altar's window.
 */
namespace Town;

/// <summary>The building at which a guild collects points for rewards: a pillow that grows with what is stuffed into it.</summary>
[ForBuildings(BuildType.GMineAltar)]
public sealed class BuildGuildMineAltarGameObject() : BuildWithBubble("hud_altar_tips", BubbleRule.All, (null, EventConfig.BAG_INFO_UPDATE),
    (moduleGuildMine, ModuleGuildMine.EVENT_SCORE_UPDATE))
{
    /// <summary>
    /// Rewards count even after the season has ended, but items to give count only while it is
    /// running, as GuildMineTabGoal.Accepts refuses them otherwise.
    /// </summary>
    protected override bool HasSomethingToDo =>
        moduleGuildMine.HasAltarReward()
        || (moduleGuildMine.HasScoreItem() && moduleActivity.GetActivityGuildMineData(getMap: false) is { status: ActivityState.RUNNING });

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (!moduleOtherUser.Viewing) Listen(moduleGuildMine, ModuleGuildMine.EVENT_SCORE_UPDATE, () => SetModelName(m_data.GetResName()));
    }

    protected override string Grown(BaseGameObjectData data) =>
        Numbered("_stage", moduleGuildMine.GetGuildMineAltarStage($"{data.resource_id}"));

    public override void OnClick()
    {
        if (!m_data.IsFinished) base.OnClick();
        else GuildMineAltarView.Show(GuildMineAltarView.GuildMineTab.Goal);
    }
}
