namespace Town;

/// <summary>A stone that turns by a step when it is tapped, and its neighbours with it.</summary>
[ForBuildings(BuildType.Flipchess)]
public class BuildFlipchessGameObject : BuildGameObject
{
    TplMapBuilding? Row => moduleTpl.GetMapBuildingTpl(GetConfigID());

    public async Task<bool> PlayFlipAnimation()
    {
        if (Row is { } row) await this.TurnOnce(row);
        return true;
    }

    /// <summary>Turns the stone until it shows a face, but never more often than it has faces:
    /// one that doesn't exist is never reached.</summary>
    public async Task<bool> PlayFlipToStyleAnimation(int targetStyle)
    {
        for (int left = Row?.styleCount ?? 0; left > 0 && this.Exists() && m_data.style != targetStyle; left--) await PlayFlipAnimation();
        return true;
    }

    /// <summary>How many turns it takes to show its first face again.</summary>
    [ForScripts] public int GetDeltaStyle() =>
        Row is not { } row ? 0 : m_data.defaultStyle - m_data.style + (m_data.defaultStyle < m_data.style ? row.styleCount : 0);

    public override void OnClick() => Flip().Forget();

    async Task Flip()
    {
        var module = moduleMap;
        if (module.IsOperatingBuilding(BuildType.Flipchess) || Row is null) return;
        module.StartOperatingBuilding(BuildType.Flipchess);
        string mapId = module.curMapId;
        await PlayFlipAnimation();
        await Task.WhenAll(Enumerable.Range(0, Sides.COUNT)
            .Select(side => module.GetFlipchessGameObjectByDirection(this, side)).OfType<BuildFlipchessGameObject>()
            .Select(static stone => stone.PlayFlipAnimation()));
        if (!module.IsStillOn(mapId)) return; // entering a map ends the turn
        if (!moduleOtherUser.Viewing)
        {
            await module.FlipChess(mapId, $"{GetID()}", m_data.style);
            CsNetworkHandler.CheckEnengyChange(false);
        }
        module.EndOperatingBuilding(BuildType.Flipchess);
    }
}

/// <summary>Turns all stones back to how they lay at first.</summary>
[ForBuildings(BuildType.FlipchessReset)]
public class BuildFlipchessResetGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (moduleMap.IsOperatingBuilding(BuildType.FlipchessReset)) return;
        string mapId = moduleMap.curMapId;
        if (moduleMap.GetFlipchessGameObjects().Count == 0) moduleView.ShowStaticTipsWithId("ui.flipchess.over", "flipchess_over");
        else ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.flipchess.reset"), tex: true, () => Reset(mapId).Forget());
    }

    async Task Reset(string mapId)
    {
        var module = moduleMap;
        if (module.IsOperatingBuilding(BuildType.FlipchessReset)) return;
        module.StartOperatingBuilding(BuildType.FlipchessReset);
        while (module.IsOperatingBuilding(BuildType.Flipchess) && module.IsStillOn(mapId)) await Clock.Delay(50); // one still turns
        if (!module.IsStillOn(mapId)) return;
        module.StartOperatingBuilding(BuildType.Flipchess); // a tap now would be lost
        await PlayAnimation("click2");
        await PlayAnimation("idle");
        await Task.WhenAll(module.GetFlipchessGameObjects()
            .Select(static stone => stone.PlayFlipToStyleAnimation(stone.m_data.defaultStyle)));
        if (!module.IsStillOn(mapId)) return;
        if (!moduleOtherUser.Viewing) await module.ResetFlipChess(mapId);
        module.EndOperatingBuilding(BuildType.Flipchess);
        module.EndOperatingBuilding(BuildType.FlipchessReset);
    }
}
