using System.Collections;

namespace Town;

/// <summary>The side to which something on the map looks.</summary>
public enum OBJ_STYLE { LEFT, RIGHT }

/// <summary>The direction in which somebody looks, as authors give it.</summary>
public enum ActorFacingEnum { Forward, Left, Back, Right }

public enum ActorFrontBackEnum { NONE, FRONT, BACK }

/// <summary>Brings somebody to a place on the map, where they stay after the story.</summary>
public sealed class NPCAppearTrigger : StoryTrigger
{
    public int resource_id;
    public Vector2i position;

    /// <summary>If above 0, they stand beside the nearest thing of this kind instead, end_cells away.</summary>
    public int end_resource_id, end_cells;
    public OBJ_STYLE dir;
    public ActorFrontBackEnum dir2;

    /// <summary>Decides the other two, unless <see cref="dir2"/> is NONE.</summary>
    public ActorFacingEnum direction;
    public bool end_on_enter, use_reference_pos;

    Vector2i _position;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (end_resource_id > 0)
        {
            var from = MapManager.Instance.CurPlayerGameobject.OrNull()?.GetLogicPosition()
                ?? MapManager.Instance.GetObjectDataByResourceID(end_resource_id)?.logic_pos ?? position;
            if (StoryCells.Beside(end_resource_id, end_cells, from) is not { } beside)
            {
                OnEndTrigger();
                return;
            }
            _position = beside;
        }
        else _position = manager.PlaceFor(position, use_reference_pos);
        StartRoutine(DoAppearCo());
    }

    protected override void OnCreated() => Validate();

    /// <summary>Fills in what authors leave out: they give either direction, or only dir.</summary>
    public void Validate()
    {
        if (dir2 == ActorFrontBackEnum.NONE)
        {
            dir2 = ActorFrontBackEnum.FRONT;
            direction = dir == OBJ_STYLE.RIGHT ? ActorFacingEnum.Forward : ActorFacingEnum.Right;
        }
        else (dir, dir2) = direction switch
        {
            ActorFacingEnum.Forward => (OBJ_STYLE.RIGHT, ActorFrontBackEnum.FRONT),
            ActorFacingEnum.Left => (OBJ_STYLE.RIGHT, ActorFrontBackEnum.BACK),
            ActorFacingEnum.Back => (OBJ_STYLE.LEFT, ActorFrontBackEnum.BACK),
            _ => (OBJ_STYLE.LEFT, ActorFrontBackEnum.FRONT)
        };
    }

    IEnumerator DoAppearCo()
    {
        if (end_on_enter) OnEndTrigger();
        var map = MapManager.Instance;
        var somebody = map.GetActorObjectData(resource_id);
        if (somebody is null) yield return Come(found => somebody = found);
        if (somebody is null) yield break; // the step has ended without anybody
        somebody.Register(_position, dir).Forget();

        if (somebody.mBaseGameObject.OrNull() is ActorGameObject actor)
        {
            foreach (var sprite in actor.mRenderer) sprite.Color = Color.White;
            yield return WaitFor(() => !actor.Exists() || !actor.IsModelLoading, $"the model of actor {resource_id}");
            if (actor.Exists()) Stand(actor);
        }
        if (map.CurPlayerGameobject is null && moduleTpl.GetMapTpl(MapManager.CurMapId)?.playerIdList.Contains($"{resource_id}") == true)
            map.SetCurrentPlayer(somebody);
        map.UpdateAllUnitSortingOrder();
        if (!end_on_enter) OnEndTrigger();
    }

    /// <summary>Adds somebody who isn't on the map yet.</summary>
    IEnumerator Come(Action<BaseGameObjectData> ready)
    {
        var map = MapManager.Instance;
        bool isThere = false;
        var newcomer = new BaseGameObjectData
        {
            type = OBJECT_TYPE.ACTOR, id = map.GetUniqueID(), resource_id = resource_id, style = (int)dir, logic_pos = _position
        };
        map.CreateGameObject(newcomer, live =>
        {
            live.SetLogicPosition(_position);
            live.SetRenderSortingOrder(live.render_order);
            map.UpdateAllUnitSortingOrder();
            isThere = true;
        });
        yield return WaitFor(() => isThere, $"actor {resource_id}");
        ready(newcomer);
    }

    void Stand(ActorGameObject actor)
    {
        actor.PlayAction("idle");
        actor.SetLogicPosition(_position);
        actor.SetHideModel(actor.m_data.GetFogGridType() == FogGridType.Full);
        actor.SetRenderSortingOrder(actor.render_order);
        actor.SetFacingDir(dir == OBJ_STYLE.LEFT);
        actor.SetFrontBack(dir2 != ActorFrontBackEnum.BACK);
    }

    public override void OnEndTrigger()
    {
        if (is_cancel) StopAllRoutines();
        base.OnEndTrigger();
    }
}

/// <summary>Takes somebody off the map for good.</summary>
public sealed class NPCDisappearTrigger : StoryTrigger
{
    public int resource_id;
    public bool end_on_enter;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (end_on_enter) OnEndTrigger();
        if (MapManager.Instance.GetActorObjectData(resource_id) is { id: var id })
        {
            MapManager.Instance.DestroyGameObject(id);
            moduleNet.Send(new ReqDeleteNpc($"{MapManager.CurMapId}", $"{id}"));
            MapManager.Instance.UpdateMapFromServerData([id]);
        }
        if (!end_on_enter) OnEndTrigger();
    }
}

/// <summary>Saves where somebody stands now, so that they are there the next time, too.</summary>
public sealed class NPCSavePositionTrigger : StoryTrigger
{
    public int resource_id;
    public Vector2i position;
    public OBJ_STYLE dir;
    public bool use_reference_pos;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (MapManager.Instance.GetActorObjectData(resource_id) is { } somebody)
            StartRoutine(DoSaveNPCPosition(somebody, manager.Shifted(position, use_reference_pos)));
        else OnEndTrigger();
    }

    /// <summary>Saves the place. The story goes on even without an answer, as the connection has reported what is wrong.</summary>
    IEnumerator DoSaveNPCPosition(BaseGameObjectData somebody, Vector2i cell)
    {
        yield return WaitFor(somebody.Register(cell, dir), "the server's answer");
        OnEndTrigger();
    }
}

static class StandingPeople
{
    /// <summary>Tells the server where somebody stands from now on.</summary>
    public static Task<bool> Register(this BaseGameObjectData somebody, Vector2i cell, OBJ_STYLE dir) =>
        moduleNet.SendAsync(new ReqCreateNpc($"{MapManager.CurMapId}", $"{somebody.id}", MapManager.Instance.Pos2Index(cell),
            $"{somebody.resource_id}", (int)dir, somebody.light_name));
}
