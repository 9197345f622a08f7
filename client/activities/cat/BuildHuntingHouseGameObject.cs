namespace Town;

/// <summary>The house of a hunter who goes out and brings things back. The finds hang over it, and each tap takes one.</summary>
[ForBuildings(BuildType.HuntingHouse)]
public sealed class BuildHuntingHouseGameObject : BuildGameObject
{
    static ModuleTimeHunting Hunting => ZOZire.moduleTimeHunting;

    string Id => $"{m_data.id}";

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (!ZOZire.moduleOtherUser.Viewing) Listen(Hunting, ModuleTimeHunting.EVENT_HUNTING_QUEUE_UPDATE, ShowFinds);
    }

    /// <summary>Looks again every second, as the bubbles for some finds may still have been loading.</summary>
    public override void UpdatePerSecond() => ShowFinds();

    void ShowFinds()
    {
        if (!ZOZire.moduleOtherUser.Viewing) UpdateCurrentOutputHuds(Hunting.GetQueueRewardIdsByBuilding(Id));
    }

    public override bool IsWorking() => !ZOZire.moduleOtherUser.Viewing && Hunting.IsHunting(Id);

    public override void OnClick()
    {
        if (Hunting.GetQueueRewardIdsByBuilding(Id).Count > 0) Hunting.GetReward(Id).Forget();
        else if (IsLevelLimited()) TellLevelNeeded();
        else
        {
            MapCameraController.instance.MoveToTarget(m_data, ZoomType.In);
            TimeHuntingView.Show(m_data);
        }
    }

    public override void OnEdit()
    {
        if (Hunting.IsHunting(Id)) Tell(UtilsFunc.I18n("item.composite.move"), "building" + GetID(), GetHUDWorldPosition(false));
        else base.OnEdit();
    }
}
