namespace Town;

/// <summary>The house of a hunter who goes out and brings things back. The finds hang over it, and each tap takes one.</summary>
[ForBuildings(BuildType.HuntingHouse)]
public sealed class BuildHuntingHouseGameObject : BuildGameObject
{
    static ModuleTimeHunting TimeHunting => ZOZire.moduleTimeHunting;

    string Id => $"{m_data.id}";

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (!ZOZire.moduleOtherUser.Viewing) Listen(TimeHunting, ModuleTimeHunting.EVENT_HUNTING_QUEUE_UPDATE, ShowFinds);
    }

    /// <summary>Looks again every second, as the bubbles for some finds may still have been loading.</summary>
    public override void UpdatePerSecond() => ShowFinds();

    void ShowFinds()
    {
        if (!ZOZire.moduleOtherUser.Viewing) UpdateCurrentOutputHuds(TimeHunting.GetQueueRewardIdsByBuilding(Id));
    }

    public override bool IsWorking() => !ZOZire.moduleOtherUser.Viewing && TimeHunting.IsHunting(Id);

    public override void OnClick()
    {
        if (TimeHunting.GetQueueRewardIdsByBuilding(Id).Count > 0) TimeHunting.GetReward(Id).Forget();
        else if (IsLevelLimited()) TellLevelNeeded();
        else
        {
            MapCameraController.instance.MoveToTarget(m_data, ZoomType.In);
            TimeHuntingView.Show(m_data);
        }
    }

    public override void OnEdit()
    {
        if (TimeHunting.IsHunting(Id)) Tell(UtilsFunc.I18n("item.composite.move"), "building" + GetID(), GetHUDWorldPosition(false));
        else base.OnEdit();
    }
}
