/*
 * Puts the character with a wish on the map and takes him away again. SetData requests the actor,
 * _OnCreateFinish takes him over once he exists and hangs the bubble on him, and Clear removes
 * both. _coming marks the request under way, _curActorObject the actor who arrived.
 */
namespace Town;

/// <summary>Whoever wishes something stands in the player's town, with a bubble over his head.</summary>
public sealed class NpcTaskActorItem
{
    static readonly Vector2i Place = new(85, 90);

    readonly PooledHud _tipHud = new("hud_npc_task_tips_info");
    BaseGameObject? _curActorObject;
    BaseGameObjectData? _coming;
    TplNPCTask? _curNpcTaskTpl;

    /// <summary>
    /// Already true while the actor is still being created.
    /// </summary>
    public bool IsCreated => _coming is not null || _curActorObject.Exists();

    public string? CurTaskId => _curNpcTaskTpl?.id;

    public void SetData(TplNPCTask? taskTpl)
    {
        // Compared by id, so repeating a task creates no second actor.
        if (taskTpl?.id == CurTaskId) return;
        _curNpcTaskTpl = taskTpl;
        if (taskTpl is null) return;
        // _coming is set before the call, so _OnCreateFinish recognises its request even if the
        // callback runs at once.
        var data = _coming = new() { id = MapManager.Instance.GetUniqueID(), type = OBJECT_TYPE.ACTOR, resource_id = taskTpl.npcId.ToInt(), logic_pos = Place };
        MapManager.Instance.CreateMapGameObject(data, _ => _OnCreateFinish(data));
    }

    /// <summary>Another may have been called meanwhile: only the last one stays.</summary>
    void _OnCreateFinish(BaseGameObjectData data)
    {
        if (_coming != data)
        {
            MapManager.Instance.DestroyGameObject(data.id, now: true, isBomb: false);
            return;
        }
        _coming = null;
        if (data.mBaseGameObject is not ActorGameObject actor) return;
        actor.SetLogicPosition(Place);
        MapManager.Instance.UpdateAllUnitSortingOrder();
        _curActorObject = actor;
        actor.ClickHandler = ZOZire.moduleTask.OpenWish;
        _tipHud.Show(actor, piece => piece.Get<NpcTaskTipsHud>()!.Show());
    }

    /// <summary>
    /// An actor still on his way is destroyed on arrival, because _coming no longer matches.
    /// </summary>
    public void Clear()
    {
        _tipHud.Hide();
        if (_curActorObject.Exists()) MapManager.Instance.DestroyGameObject(_curActorObject.GetID(), now: true, isBomb: false);
        (_curActorObject, _coming, _curNpcTaskTpl) = (null, null, null);
    }
}
