namespace Town;

/// <summary>The well into which the player drops star stones.</summary>
[ForBuildings(BuildType.DeepWellEntrance)]
public sealed class BuildDeepWellEntranceGameObject : BuildGameObject
{
    public override void OnClick() => StarStoneView.Show(this);
}

/// <summary>The exit of the well, where star stones come up again with a present.</summary>
[ForBuildings(BuildType.DeepWellExport)]
public sealed class BuildDeepWellExportGameObject : BuildGameObject
{
    string Id => $"{GetID()}";

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(moduleStarStone, ModuleStarStone.EVENT_STARSTONE_UPDATE, () =>
        {
            ShowStone();
            TakeNext();
        });
    }

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        ShowStone();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        TakeNext();
    }

    /// <summary>Shows the stone that waits here. In somebody else's town there is none for the player.</summary>
    void ShowStone()
    {
        if (!m_data.IsFinished || moduleOtherUser.Viewing) return;
        string stone = moduleStarStone.GetItemIdByBuildingId(moduleMap.curMapId, Id);
        UpdateCurrentOutputHuds(stone == "" ? [] : [stone.ToInt()]);
    }

    void TakeNext()
    {
        if (m_data.IsFinished && !hasOutput && !m_data.IsInFog()) moduleStarStone.CheckEmptyStarStone(Id).Forget();
    }

    public override void OnClick()
    {
        if (hasOutput) moduleStarStone.getStarStoneReward(moduleMap.curMapId, Id).Forget();
        else base.OnClick();
    }
}
