namespace Town;

// Trying on looks. A building that can be moved is picked up for it, and the player decides in the edit bar; others open ConsoleView.
public partial class ModuleBuildingAppearance
{
    /// <param name="callback">Called when the player cancels.</param>
    public void PreviewAppearance(string appearanceId, string buildId, Action? callback)
    {
        isPreview = true;
        if (moduleTpl.GetMapBuildingTpl(buildId) is { canEdit: 1 }
            && MapManager.Instance.GetObjectDataByResourceID(buildId.ToInt()) is { } building)
        {
            _dictAppearanceIdByBuildingId[buildId] = appearanceId;
            Version++;
            if (csConsoleLayout.Instance is { } console) console.func_cancel = callback;
            DispatchEvent(EVENT_BUILD_APPEARANCE_PREVIEW, appearanceId, buildId);
            MapCameraController.instance.EditorBuilding(building);
            if (MapCameraController.instance.CurEditingObj == building.mBaseGameObject) return;
            End(); // nothing can be picked up while a bomb is about to explode
            GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n(CommonTexts.TOO_EARLY), CommonTexts.TOO_EARLY, "FFFFFF");
            callback?.Invoke();
            return;
        }
        DispatchEvent(EVENT_BUILD_APPEARANCE_PREVIEW, appearanceId, buildId);
        ConsoleView.Show(ok: () => UseOrEnd(appearanceId).Forget(), cancel: () =>
        {
            End();
            if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) callback?.Invoke(); // the window would lie over the story
        });
    }

    /// <summary>Keeps the look that the player has tried on.</summary>
    public async Task UseBuildingAppearance(string buildingId)
    {
        if (_dictAppearanceIdByBuildingId.TryGetValue(buildingId, out string? look)) await UseOrEnd(look);
    }

    async Task UseOrEnd(string appearanceId)
    {
        await UseBuildAppearance(appearanceId);
        End(); // accepted or refused, the building now looks as the server says
    }

    public void CancelPreview(string buildingId)
    {
        isPreview = false;
        if (_dictAppearanceIdByBuildingId.ContainsKey(buildingId)) End();
    }

    /// <summary>Ends the preview: buildings look again as the server says.</summary>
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
        if (await moduleNet.SendOnceAsync(new ReqUnlockBuildingAppearance(appearanceId)) is not { data: { } look }) return false;
        Store(look);
        DispatchEvent(EVENT_BUILD_APPEARANCE_UPDATE);
        return true;
    }

    public async Task<bool> UseBuildAppearance(string appearanceId)
    {
        if (!await moduleNet.SendAsync(new ReqUseBuildingAppearance(appearanceId))) return false;
        isPreview = false;
        return true;
    }
}
