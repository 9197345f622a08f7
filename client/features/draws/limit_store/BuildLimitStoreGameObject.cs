namespace Town;

/// <summary>The building of a shop that comes to town for a few days. Its bubble says that the player can afford something.</summary>
[ForBuildings(BuildType.LimitStore)]
public sealed class BuildLimitStoreGameObject() : BuildWithBubble("hud_limitstore_tips", BubbleRule.All,
    (moduleLimitStore, ModuleLimitStore.EVENT_LIMIT_STORE_STATUS_UPDATE), (null, EventConfig.BAG_INFO_UPDATE))
{
    /// <summary>The schedule by which this shop is open now, the last if there are several; empty while the shop is away.</summary>
    string ScheduleId =>
        moduleOtherUser.Viewing
        || moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.limitStoreId is not { Length: > 0 } store
            ? ""
            : moduleLimitStore.GetScheduleId()
                .FindLast(id => moduleLimitStore.IsLimitStoreOpen(id) && moduleLimitStore.GetStoreId(id) == store) ?? "";

    protected override bool HasSomethingToDo => ScheduleId is { Length: > 0 } schedule && moduleLimitStore.canBuyItem(schedule);

    public override void OnClick()
    {
        if (ScheduleId is { Length: > 0 } schedule) LimitStoreView.Show(schedule, "");
        else base.OnClick();
    }
}
