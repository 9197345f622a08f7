/*
 * Brings the person of an NPC task to a fixed cell. SetData borrows an actor who is on the map
 * already, or orders a new one that arrives later in _OnCreateFinish; both ways end in Welcome,
 * which sets the place, the tap and the bubble. Clear sends a borrowed actor home and destroys a
 * created one. Call it before giving another task, as SetData doesn't send the earlier person
 * away.
 */
namespace Town;

/// <summary>Somebody with a wish, who stands in the player's town with a bubble over their head.</summary>
public sealed class NpcTaskActorItem
{
    static readonly Vector2i Place = new(85, 90);

    readonly PooledHud _tipHud = new("hud_npc_task_tips_info");
    BaseGameObject? _curActorObject;
    /// <summary>
    /// The order under way. An arrival is accepted only if it is this very object.
    /// </summary>
    BaseGameObjectData? _coming;

    /// <summary>For somebody who lives in town anyway, the place where they go back afterwards; else null.</summary>
    Vector2i? _home;
    TplNPCTask? _curNpcTaskTpl;

    /// <summary>
    /// True from the order on, not just from the arrival, so a caller doesn't order twice.
    /// </summary>
    public bool IsCreated => _coming is not null || _curActorObject.Exists();

    public string? CurTaskId => _curNpcTaskTpl?.id;

    public void SetData(TplNPCTask? taskTpl)
    {
        if (taskTpl?.id == CurTaskId) return;
        _curNpcTaskTpl = taskTpl;
        if (taskTpl is null) return;
        var place = MapManager.Instance.GetGameObjectByPos(Place) is { type: OBJECT_TYPE.BUILD } ? StoryCells.Free(Place) : Place;
        if (MapManager.Instance.GetActorObjectData(taskTpl.npcId.ToInt()) is { mBaseGameObject: ActorGameObject neighbour } known
            && !known.IsInFog())
        {
            _home = neighbour.GetLogicPosition();
            Welcome(neighbour, place);
            return;
        }
        // _coming is set before the call below, so that even a callback that comes at once finds
        // its own order.
        var data = _coming = new()
        {
            id = MapManager.Instance.GetUniqueID(), type = OBJECT_TYPE.ACTOR, resource_id = taskTpl.npcId.ToInt(), logic_pos = place
        };
        MapManager.Instance.CreateMapGameObject(data, _ => _OnCreateFinish(data));
    }

    /// <summary>Called when a person is there. If another one was called meanwhile, only that one stays.</summary>
    void _OnCreateFinish(BaseGameObjectData data)
    {
        if (_coming != data)
        {
            // Clear or a later order came in between, so nobody would hold this actor or remove it
            // from the map.
            MapManager.Instance.DestroyGameObject(data.id, now: true, isBomb: false);
            return;
        }
        _coming = null;
        if (data.mBaseGameObject is ActorGameObject actor) Welcome(actor, data.logic_pos);
    }

    void Welcome(ActorGameObject actor, Vector2i place)
    {
        actor.SetLogicPosition(place);
        MapManager.Instance.UpdateAllUnitSortingOrder();
        _curActorObject = actor;
        actor.ClickHandler = moduleTask.OpenWish;
        _tipHud.Show(actor, piece => piece.Get<NpcTaskTipsHud>()!.Show());
    }

    public void Clear()
    {
        _tipHud.Hide();
        // A home marks a borrowed actor, who must not be destroyed, as they belong to the town.
        // They lose the tap and go back instead.
        if (_curActorObject.OrNull() is ActorGameObject neighbour && _home is { } home)
        {
            neighbour.ClickHandler = null;
            neighbour.SetLogicPosition(home);
        }
        else if (_curActorObject.Exists()) MapManager.Instance.DestroyGameObject(_curActorObject.GetID(), now: true, isBomb: false);
        _curActorObject = null;
        _coming = null;
        _curNpcTaskTpl = null;
        _home = null;
    }
}
