namespace Town;

/// <summary>The house of a hunter who goes out and brings things back. The finds hang over it, and each tap takes one.</summary>
[ForBuildings(BuildType.HuntingHouse)]
public sealed class BuildHuntingHouseGameObject : BuildGameObject
{
    string Id => $"{m_data.id}";

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (!moduleOtherUser.Viewing) Listen(moduleTimeHunting, ModuleTimeHunting.EVENT_HUNTING_QUEUE_UPDATE, ShowFinds);
    }

    /// <summary>Looks again every second, as the bubbles for some finds may still have been loading.</summary>
    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        ShowFinds();
    }

    void ShowFinds()
    {
        if (!moduleOtherUser.Viewing) UpdateCurrentOutputHuds(moduleTimeHunting.GetQueueRewardIdsByBuilding(Id));
    }

    public override bool IsWorking() => !moduleOtherUser.Viewing && moduleTimeHunting.IsHunting(Id);

    public override void OnClick()
    {
        if (moduleTimeHunting.GetQueueRewardIdsByBuilding(Id).Count > 0) moduleTimeHunting.GetReward(Id).Forget();
        else if (IsLevelLimited()) TellLevelNeeded();
        else
        {
            MapCameraController.instance.MoveToTarget(m_data, ZoomType.In);
            TimeHuntingView.Show(m_data);
        }
    }

    public override void OnEdit()
    {
        if (moduleTimeHunting.IsHunting(Id)) Tell(UtilsFunc.I18n("item.composite.move"), "building" + GetID(), GetHUDWorldPosition(false));
        else base.OnEdit();
    }
}
