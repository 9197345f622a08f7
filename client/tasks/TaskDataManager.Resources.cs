namespace Town;

// The way to what the player needs: to the things on this map that yield it.
public partial class TaskDataManager
{
    /// <summary>First what can be gathered now and is in sight; then whatever there is, with an arrow over each.</summary>
    public bool GotoResourceByOutput(int output_id, bool goto_in_fog, bool go_fog_first, bool goMultiTargets)
    {
        var map = MapManager.Instance;
        string item = $"{output_id}";
        if (GotoSceneObject(map.GetObjectDataByOutputItem(item, false, false, need_no_cd: true))) return true;
        foreach (var (inFog, isReady) in (ReadOnlySpan<(bool, bool)>)[(true, true), (false, false), (true, false)])
            if ((goto_in_fog || !inFog) && GotoSceneObjectList(map.GetObjectDataListByOutputItem(item, inFog, false, out var nearest, isReady), nearest)) return true;
        if (GotoLevelPayment(output_id, true)) return true;
        TellToExplore();
        return false;
    }

    /// <summary>What the player wants is nowhere yet.</summary>
    public static void TellToExplore() => GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n("ui.continueexplore"), "ui.continueexplore", "FFFFFF");

    /// <summary>Taps it as soon as the camera is there.</summary>
    public static bool GotoSceneObject(BaseGameObjectData? data)
    {
        if (data?.mBaseGameObject.OrNull() is not { } live) return false;
        MapCameraController.instance.TweenCameraPos(live.GetCenterWorldPos(), () => MapManager.Instance.OnClickSceneObj(live, show_nearby: false, ignore_story: true), ZoomType.Stay);
        return true;
    }

    public static bool GotoSceneObjectList(List<BaseGameObjectData> resultList, BaseGameObjectData? nearestObj)
    {
        if (resultList.Count == 0) return false;
        MapCameraController.instance.TweenCameraPos(nearestObj?.mBaseGameObject.OrNull()?.GetCenterWorldPos() ?? default,
            () => UIItemAnimationManager.Instance.PlayPurpleGuideArrow([.. resultList.Select(static data => data.mBaseGameObject).OfType<BaseGameObject>()]), ZoomType.Stay);
        return true;
    }
}
