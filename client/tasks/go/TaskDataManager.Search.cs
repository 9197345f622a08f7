namespace Town;

// One search for everything to which the player may be led on this map: pass after pass, until one finds something.
public partial class TaskDataManager
{
    /// <summary>Where one pass looks.</summary>
    /// <param name="IsReady">Whether to leave out what has to grow back first.</param>
    /// <param name="All">Whether to take all that it finds, not only the nearest.</param>
    readonly record struct Pass(bool InFog, bool OnlyFog = false, bool IsReady = false, bool All = false);

    /// <summary>What is ready in sight comes first, then what is ready under fog, then what has to grow back. At home only lamps open the
    /// fog, so everything in sight comes before it there.</summary>
    static IEnumerable<Pass> Passes(bool inFog, bool fogFirst, bool all)
    {
        if (inFog && fogFirst) yield return new(InFog: true, OnlyFog: true, All: all);
        yield return new(InFog: false, IsReady: true);
        bool isHome = moduleMap.IsHomeMap();
        if (inFog && !isHome) yield return new(InFog: true, IsReady: true, All: all);
        yield return new(InFog: false, All: all && inFog);
        if (inFog && isHome) yield return new(InFog: true, IsReady: true, All: all);
        if (inFog) yield return new(InFog: true, All: all);
    }

    /// <summary>What to look for.</summary>
    /// <param name="Nearest">Returns the object to which a pass leads.</param>
    /// <param name="Every">Returns all that a pass finds; null where one is enough.</param>
    /// <param name="Awaited">What the running story waits for: once that has changed, nothing is pointed out any more.</param>
    /// <param name="Arrived">Called when the camera is there.</param>
    sealed record Target(Func<Pass, BaseGameObjectData?> Nearest, Func<Pass, List<BaseGameObjectData>>? Every = null,
        Func<int>? Awaited = null, Action? Arrived = null, ZoomType Zoom = ZoomType.Stay);

    static readonly Func<int> AwaitedObject = static () => StoryDataManager.Instance.map_obj_trigger_id,
        AwaitedChest = static () => StoryDataManager.Instance.map_chest_trigger_id;

    /// <summary>Looks for a target, moves the camera there and points it out. Returns null if there is none.</summary>
    BaseGameObjectData? Seek(Target target, bool inFog, bool fogFirst = false, bool all = false)
    {
        foreach (var pass in Passes(inFog, fogFirst, all))
        {
            var found = target.Every?.Invoke(pass) ?? [];
            bool isGroup = pass.All && target.Every is not null;
            if (!isGroup)
            {
                found = InReach(found);
                if (found.Count == 0 && target.Nearest(pass) is { } one) found = [one];
            }
            if (NearestOf(found.FindAll(data => data.mBaseGameObject.Exists() && (!pass.OnlyFog || data.IsInFog()))) is { } goal
                    && Lead(goal, found, target, isGroup))
                return goal;
        }
        return null;
    }

    /// <summary>Returns those that a tap can reach.</summary>
    static List<BaseGameObjectData> InReach(List<BaseGameObjectData> all) =>
        MapManager.Reachable(all.Where(static data => !data.IsInFog()));

    static BaseGameObjectData? NearestOf(List<BaseGameObjectData> list) => MapManager.Instance.Nearest(list);

    /// <summary>Moves the camera to a goal and points it out. False if it isn't on the map.</summary>
    bool Lead(BaseGameObjectData goal, List<BaseGameObjectData> found, Target target, bool isGroup)
    {
        var lamp = goal.IsInFog() && moduleMap.IsHomeMap() ? FogManager.Instance.LampFor(goal.logic_pos) : null;
        if (lamp is not null)
        {
            string text = FogManager.LevelNeededText(lamp)
                ?? UtilsFunc.I18n(goal.DisplayName == "" ? "ui.fog.lamp" : "ui.fog.lamp.named", lamp.DisplayName, goal.DisplayName);
            moduleView.ShowStaticTips(text, text);
        }
        if (goal.mBaseGameObject.OrNull() is not { } live) return false;
        PointAtShop(0);
        int awaited = Math.Max(target.Awaited?.Invoke() ?? 0, 0);
        MapCameraController.instance.TweenCameraPos(live.GetCenterWorldPos(), () =>
        {
            target.Arrived?.Invoke();
            if (awaited > 0 && awaited != target.Awaited!()) return;
            if (isGroup || goal.IsInFog())
                UIItemAnimationManager.Instance.PlayPurpleGuideArrow(
                    [.. found.Select(static data => data.mBaseGameObject.OrNull()).OfType<BaseGameObject>()]);
            else if (live.Exists()) MapManager.Instance.PointOut(live);
            if (lamp is not null) LeadOnTo(lamp);
        }, target.Zoom);
        return true;
    }

    /// <summary>The lamp to which the player is led next.</summary>
    BaseGameObjectData? _lamp;

    /// <summary>Called when the player has seen something under fog. Moves on to the lamp that opens this fog,
    /// unless the player does something else meanwhile.</summary>
    void LeadOnTo(BaseGameObjectData lamp)
    {
        const float LOOK = 1.5f;
        (_lamp, double since) = (lamp, Clock.Time);
        TimerManager.Instance.DelayCallFunc(_ =>
        {
            if (_lamp != lamp || InputManager.Instance.LastTouch > since || StoryDataManager.Instance.IsCurrentStoryPlaying()
                    || GUIManager.Instance.IsMapCovered || lamp.mBaseGameObject.OrNull() is not { } live)
                return;
            MapCameraController.instance.TweenCameraPos(live.GetCenterWorldPos(), () => MapManager.Instance.PointOut(live), ZoomType.Stay);
        }, LOOK);
    }

    // ---- the same for objects that the caller has found

    [ForScripts]
    public BaseGameObjectData? GetNearestObjInList(List<BaseGameObjectData>? dataList) => dataList is null ? null : NearestOf(dataList);

    [ForScripts] public bool GotoSceneObject(BaseGameObjectData? data, bool usePurpleGuideArrow) =>
        data is not null && Lead(data, [data], new(_ => data, Awaited: AwaitedObject), usePurpleGuideArrow);

    [ForScripts] public bool GotoSceneObjectList(List<BaseGameObjectData> resultList, BaseGameObjectData? nearestObj) =>
        (nearestObj ?? NearestOf(resultList)) is { } goal && Lead(goal, resultList, new(_ => goal, Awaited: AwaitedObject), isGroup: true);
}
