/*
 * Finishes the loading of a map. DoAfterInitFinish shows the right menu while the loading screen
 * still covers the map, hides that screen, and then runs the steps of the single features. Guard
 * runs each of these on its own, so a failure doesn't stop those after it.
 */
namespace Town;

// When everything stands: the loading screen goes, and the features that have waited for the map have their turn.
public partial class MapManager
{
    public void DoAfterInitFinish(bool is_have_air_bomb)
    {
        bool isVisit = moduleOtherUser.Viewing;
        Guard(() => CheckTriggerExclusionEvents(checkDeepLink: true));
        Report(CurMapId, "互斥事件检查完成");
        Guard(isVisit ? ShowVisitorMenu : ShowOwnMenu);
        Log.Info("~~~~~~~~ LoadMap: Hide SwitchSceneView");
        GUIManager.Instance.HideLayout(LayoutType.SwitchSceneView);
        GUIManager.Instance.HideLayout(LayoutType.ReconnectView);
        // Set only once both covering screens are hidden.
        isCreateObjs = false;
        Report(CurMapId, "地图载入-隐藏切图界面完成");

        // Copied into an array first, so that HandlePartitions may add or remove map objects
        // without breaking the loop.
        foreach (var building in m_dict_scene_obj_datas.Values.Select(static data => data.mBaseGameObject).OfType<BuildGameObject>()
                .Where(static building => building.hasMountPoint).ToArray())
            Guard(building.HandlePartitions);
        Guard(() => MapAssetsDownload.DoAfterEnterMap($"{CurMapId}"));
        // A visitor only gets the look at the transport; none of the owner's steps run in another
        // town.
        foreach (var step in isVisit ? [moduleOtherUser.LookAtTransport] : OwnMapSteps(is_have_air_bomb)) Guard(step);
    }

    /// <summary>Runs a step for a feature. One that fails must not keep the player out of the game.</summary>
    static void Guard(Action step) => Loop.Guard("a step after loading the map", step);

    static void ShowOwnMenu()
    {
        GUIManager.Instance.HideAllOtherMainMenu();
        GUIManager.Instance.ShowMainMenuIfFree();
    }

    static void ShowVisitorMenu()
    {
        if (moduleView.GetLayout(GUIManager.Instance.MainMenuType) is MainMenuBase own)
        {
            // Cleared first, so that Hide can't call it.
            own.before_hide_func = null;
            own.Hide();
        }
        GUIManager.Instance.ShowLayout(LayoutType.OtherMainMenuView);
    }

    /// <summary>
    /// The steps run in this order, but those given to DelayCallFunc only start a timer here, so
    /// their work comes after the list is through.
    /// </summary>
    Action[] OwnMapSteps(bool hasAirship) =>
    [
        () => PlayerDataManager.Instance.CurrentAirshipBombTimes = 0,
        () => { if (!hasAirship && IsAirshipDue()) TimerManager.Instance.DelayCallFunc(_ => InviteAirship(), 0.01f); },
        () => TimerManager.Instance.DelayCallFunc(_ => GoWhenSeen().Forget(), 0.3f),
        moduleMap.SetLastClickTime,
        moduleMap.RemindNewcomer,
        () => moduleMap.GetForceUnlockFog(moduleMap.curMapId).Forget(),
        moduleMap.CheckIceFloesPassStatus,
        static () => ZOZire.Tell(static module => module.OnMapReady())
    ];
}
