namespace Town;

// Trying on. A building that can be moved is picked up for it, and the edit bar decides; others ask with a bar of their own.
public partial class ModuleBuildingAppearance
{
    /// <param name="callback">Runs when the player calls it off.</param>
    public void PreviewAppearance(string appearanceId, string buildId, Action? callback)
    {
        isPreview = true;
        if (ZOZire.moduleTpl.GetMapBuildingTpl(buildId) is { canEdit: 1 }
            && MapManager.Instance.GetObjectDataByResourceID(buildId.ToInt()) is { } building)
        {
            _dictAppearanceIdByBuildingId[buildId] = appearanceId;
            Version++;
            if (csConsoleLayout.Instance is { } console) console.func_cancel = callback;
            DispatchEvent(EVENT_BUILD_APPEARANCE_PREVIEW, appearanceId, buildId);
            MapCameraController.instance.EditorBuilding(building);
            return;
        }
        DispatchEvent(EVENT_BUILD_APPEARANCE_PREVIEW, appearanceId, buildId);
        ConsoleView.Show(ok: () => UseOrEnd(appearanceId).Forget(), cancel: () =>
        {
            End();
            callback?.Invoke();
        });
    }

    /// <summary>The player keeps what he has tried on.</summary>
    public async Task UseBuildingAppearance(string buildingId)
    {
        if (_dictAppearanceIdByBuildingId.TryGetValue(buildingId, out string? look)) await UseOrEnd(look);
    }

    async Task UseOrEnd(string appearanceId)
    {
        await UseBuildAppearance(appearanceId);
        End(); // used or refused: from here on the server's word counts
    }

    public void CancelPreview(string buildingId)
    {
        isPreview = false;
        if (_dictAppearanceIdByBuildingId.ContainsKey(buildingId)) End();
    }

    /// <summary>Buildings look as the server has it again.</summary>
    public void End()
    {
        isPreview = false;
        _dictAppearanceIdByBuildingId.Clear();
        Version++;
        if (csConsoleLayout.Instance is { } console) console.func_cancel = null;
        DispatchEvent(EVENT_BUILD_APPEARANCE_PREVIEW);
        DispatchEvent(EVENT_BUILD_APPEARANCE_UPDATE);
    }

    // ---- requests

    public async Task<bool> UnlockBuildAppearance(string appearanceId)
    {
        if (await ZOZire.moduleNet.SendOnceAsync<RespUnlockBuildingAppearance>(
                new { op = "unlockBuildingAppearance", appearanceId }) is not { data: { } look })
            return false;
        Store(look);
        DispatchEvent(EVENT_BUILD_APPEARANCE_UPDATE);
        return true;
    }

    public async Task<bool> UseBuildAppearance(string appearanceId)
    {
        if (await ZOZire.moduleNet.SendAsync(new { op = "useBuildingAppearance", appearanceId }) is null) return false;
        isPreview = false;
        return true;
    }
}
