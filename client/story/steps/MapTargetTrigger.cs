using System.Collections;

namespace Town;

/// <summary>Waits until the player has done something to a thing on the map.</summary>
public abstract class MapTargetTrigger : StoryTrigger
{
    const float LOOK_AGAIN = 0.5f, REST = 2;

    /// <summary>What the arrow points at. The arrow has to come back: the first tap takes it away, and only the second one works.</summary>
    BaseGameObject? _pointed;

    Func<BaseGameObjectData?> _find = static () => null;

    protected static StoryDataManager Stories => StoryDataManager.Instance;

    /// <summary>The nearest thing of a kind, except what still has to grow back. Things to clear that taps can reach come first.</summary>
    public static BaseGameObjectData? Nearest(int resource_id)
    {
        var map = MapManager.Instance;
        var nearest = map.GetObjectDataByResourceID(resource_id, need_no_cd: true);
        return nearest is not { type: OBJECT_TYPE.RESOURCE } ? nearest
            : map.Nearest(MapManager.Reachable(
                map.GetObjectDataListByResourceID(resource_id, find_in_fog: false, find_fog_first: false, out _, need_no_cd: true)))
                ?? nearest;
    }

    /// <summary>Begins to wait, if there is something to wait for.</summary>
    /// <param name="find">Returns the thing. It is called again and again, as the thing may go.</param>
    /// <param name="expect">Sets what the player has to do.</param>
    protected void Begin(StoryTriggerManager manager, Func<BaseGameObjectData?> find, Action expect, bool points,
        ZoomType zoom = ZoomType.Stay)
    {
        _find = find;
        var found = find();
        if (found is not null) expect();
        base.OnEnterTrigger(manager);
        if (found is null) OnEndTrigger();
        else StartRoutine(Watch(find, points, zoom));
    }

    IEnumerator Watch(Func<BaseGameObjectData?> find, bool points, ZoomType zoom)
    {
        // The camera leaves alone what is well in sight: the player may already be reaching for it.
        if (points && find()?.mBaseGameObject.OrNull() is { } first && (zoom != ZoomType.Stay || !ModuleMap.IsWellInSight(first)))
        {
            bool isThere = false;
            MapCameraController.instance.TweenCameraPos(first.GetCenterWorldPos(), () => isThere = true, zoom);
            yield return WaitFor(() => isThere || !first.Exists(), "the camera");
        }
        for (float missed = 0; missed < PATIENCE; missed += LOOK_AGAIN)
        {
            if (find() is { } thing)
            {
                missed = 0;
                if (points) PointAt(thing);
                if (_pointed is { } shown && InputManager.Instance.HasRested(REST) && !ModuleMap.IsWellInSight(shown))
                    MapCameraController.instance.TweenCameraPos(shown.GetCenterWorldPos(), null, ZoomType.Stay); // after a look around
            }
            yield return Wait.Seconds(LOOK_AGAIN);
        }
        Log.Info($"story step {Node.Name} ends: what it waits for is no longer on the map");
        OnEndTrigger();
    }

    void PointAt(BaseGameObjectData thing)
    {
        var live = thing.mBaseGameObject.OrNull();
        bool isBusy = MapManager.Instance.IsTargetMining(thing) || GUIManager.Instance.IsMapCovered;
        if (isBusy || live is null) HideArrow();
        else if (GuideArrow.Target != live) // it may have led elsewhere meanwhile
            GuideArrow.Show(_pointed = live, needOffset: false, needMove: false, needHide: false);
    }

    public override string? HintFor(Vector2 touch)
    {
        if (_find() is not { } thing || MapManager.Instance.IsTargetMining(thing) || GUIManager.Instance.IsMapCovered) return null;
        bool isMeant = GuideArrow.TargetAt(touch) is not null
            || (PointerEvents.Hit(touch) is { } hit
                ? IsPrice(hit) || !EventListener.CheckStoryDeter(hit)
                : MapManager.Instance.GetObjectByScreenPos(new(touch, 0))?.GetConfigID() == thing.resource_id);
        if (isMeant) return null;
        return UtilsFunc.I18n(thing.type == OBJECT_TYPE.RESOURCE ? "story.hint.clear" : "story.hint.thing", thing.DisplayName);
    }

    static bool IsPrice(Node? node) =>
        node is not null && ((node.Name != "" && node.Name == Stories.current_button_name) || IsPrice(node.Parent));

    void HideArrow()
    {
        if (_pointed is null) return;
        _pointed = null;
        GuideArrow.Hide();
    }

    public override void OnEndTrigger()
    {
        StopAllRoutines();
        HideArrow();
        base.OnEndTrigger();
    }
}

/// <summary>Waits for a tap on a thing.</summary>
public sealed class ClickMapResourceTrigger : MapTargetTrigger
{
    public int resource_id;

    public override void OnEnterTrigger(StoryTriggerManager manager) =>
        Begin(manager, () => Nearest(resource_id), () => Stories.map_obj_trigger_id = resource_id, points: false);
}

/// <summary>Waits for a tap that opens a building.</summary>
public sealed class ClickMapBuildingTrigger : MapTargetTrigger
{
    public int resource_id;

    public override void OnEnterTrigger(StoryTriggerManager manager) =>
        Begin(manager, () => Nearest(resource_id), () => Stories.click_building_id = resource_id, points: false);
}

/// <summary>Waits until a chest has given its contents.</summary>
public class ClickMapChestTrigger : MapTargetTrigger
{
    public int chest_id;

    /// <summary>Whether the step ends by itself after a while, without the chest being opened.</summary>
    public bool click_not_receive;

    protected virtual bool Points => false;

    public override void OnEnterTrigger(StoryTriggerManager manager) =>
        Begin(manager, () => MapManager.Instance.GetChestObjDataByChestID(chest_id, find_in_fog: false, find_fog_first: false), () =>
        {
            if (click_not_receive) DelayEndTrigger(PATIENCE);
            else Stories.map_chest_trigger_id = chest_id;
        }, Points);
}

/// <summary>Waits until a thing has been cleared. With show_finger it is a lesson, for players who have never cleared anything.</summary>
public sealed class MineMapResourceTrigger : MapTargetTrigger
{
    public int resource_id;

    /// <summary>Whether an arrow points at it, except while somebody works there.</summary>
    public bool show_finger;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        bool isKnown = show_finger && moduleUser.HasCleared;
        Begin(manager, () => isKnown ? null : Nearest(resource_id),
            () => (Stories.current_button_name, Stories.mine_trigger_id) = ("hud_cost_info", resource_id), show_finger);
    }
}

/// <summary>Waits until a thing has been blown up.</summary>
public sealed class ClickMapBombTrigger : MapTargetTrigger
{
    public int resource_id;

    public override void OnEnterTrigger(StoryTriggerManager manager) =>
        Begin(manager, () => Nearest(resource_id),
            () => (Stories.current_button_name, Stories.mine_trigger_id) = ("hud_bomb_info", resource_id), points: false);
}
