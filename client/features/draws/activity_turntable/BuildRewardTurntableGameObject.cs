namespace Town;

/// <summary>The building of the event wheel that gives prizes (Ebb's wheel). Its bubble says that a chest for many turns is due.</summary>
[ForBuildings(BuildType.RewardTurntable)]
public sealed class BuildRewardTurntableGameObject() : BuildWithBubble("hud_reward_turntable_tips", BubbleRule.All,
    (moduleActivityTurntable, ModuleActivityTurntable.EVENT_SPIN_FINISH),
    (moduleActivityTurntable, ModuleActivityTurntable.EVENT_TARGET_REWARD_UPDATE))
{
    protected override bool HasSomethingToDo => moduleActivityTurntable.CanClaimRewardTurntableTargetReward($"{m_data.resource_id}");

    public override void OnClick() => RewardTurntableView.Show(moduleMap.curMapId, $"{GetID()}", $"{m_data.resource_id}");
}

/// <summary>The building of the event wheel that plays for tokens (Granny's card table).</summary>
[ForBuildings(BuildType.GamblingTable)]
public sealed class BuildGamblingTableTurntableGameObject : BuildGameObject
{
    public override void OnClick() => GamblingTableTurntableView.Show(moduleMap.curMapId, $"{GetID()}", $"{m_data.resource_id}");
}
