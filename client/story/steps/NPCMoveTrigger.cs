using System.Collections;

namespace Town;

/// <summary>Has somebody walk to a place.</summary>
public sealed class NPCMoveTrigger : StoryTrigger
{
    public bool end_on_enter;
    public int resource_id;

    /// <summary>The way; it starts where they stand if start_pos is (-1, -1).</summary>
    public Vector2i start_pos = new(-1, -1), end_pos;

    /// <summary>If above 0, they walk to the nearest thing of this kind instead, and stop end_cells beside it.</summary>
    public int end_resource_id, end_cells;

    /// <summary>Cells a second.</summary>
    public float speed = 5;

    /// <summary>If the goal is farther away than this, they fade out and appear there.</summary>
    public float flash_distance = 15;
    public bool force_flash;

    /// <summary>Whether they walk even if the goal is farther away than flash_distance.</summary>
    public bool force_move;
    public bool use_reference_pos;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (Walks.Find(resource_id, this) is { } actor)
        {
            StartRoutine(MoveEnd(actor, manager));
            if (!end_on_enter) return;
        }
        OnEndTrigger();
    }

    Vector2i? EndFor(ActorGameObject actor, StoryTriggerManager manager) =>
        end_resource_id > 0
            ? StoryCells.Beside(end_resource_id, end_cells, actor.GetLogicPosition())
            : manager.PlaceFor(end_pos, use_reference_pos);

    IEnumerator MoveEnd(ActorGameObject actor, StoryTriggerManager manager)
    {
        yield return WaitFor(() => !actor.Exists() || actor.mAnimator is not null, "the actor's model");
        var met = MapManager.Instance.GetActorObjectData(end_resource_id)?.mBaseGameObject.OrNull() as ActorGameObject;
        yield return WaitFor(() => !met.Exists() || !met.IsFadingOut, "the person whom they join");
        if (actor.Exists() && EndFor(actor, manager) is { } end)
            yield return Walks.Walk(actor, manager.Shifted(start_pos, use_reference_pos), end, speed, force_move, flash_distance, force_flash);
        if (!end_on_enter) OnEndTrigger();
    }
}

/// <summary>Has several people walk at once, and waits for the last.</summary>
public sealed class NPCAllMoveTrigger : StoryTrigger
{
    [Serializable]
    public sealed class NPC
    {
        public int resource_id;
        public Vector2i start_pos = new(-1, -1), end_pos;
        public bool force_flash;
        public float flash_distance = 15;
    }

    public NPC[] npcs = [];
    public float speed = 5;
    public bool force_move, use_reference_pos;

    int _onTheWay;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        _onTheWay = 0;
        foreach (var npc in npcs)
            if (Walks.Find(npc.resource_id, this) is { } actor)
            {
                _onTheWay++;
                StartRoutine(MoveEnd(actor, npc, manager));
            }
        StartRoutine(MoveAll());
    }

    IEnumerator MoveAll()
    {
        while (_onTheWay > 0) yield return null;
        OnEndTrigger();
    }

    IEnumerator MoveEnd(ActorGameObject actor, NPC npc, StoryTriggerManager manager)
    {
        yield return WaitFor(() => !actor.Exists() || actor.mAnimator is not null, "the actor's model");
        yield return Walks.Walk(actor, manager.Shifted(npc.start_pos, use_reference_pos), manager.Shifted(npc.end_pos, use_reference_pos),
            speed, force_move, npc.flash_distance, npc.force_flash);
        _onTheWay--;
    }
}

static class Walks
{
    public static ActorGameObject? Find(int resource_id, StoryTrigger step)
    {
        if (MapManager.Instance.GetActorObjectData(resource_id)?.mBaseGameObject.OrNull() is ActorGameObject actor) return actor;
        Log.Error($"npc 没有预先摆放在场景里, npc_id 是 {resource_id}, Trigger是 {step.Node.Name}"); // nobody like that is on this map
        return null;
    }

    /// <summary>Has somebody walk. The routine is the actor's own, so that they arrive even if the story ends before.</summary>
    public static IEnumerator Walk(ActorGameObject actor, Vector2i start, Vector2i end, float speed, bool force_move,
        float flash_distance, bool force_flash)
    {
        if (!actor.Exists()) yield break;
        if (start == new Vector2i(-1, -1)) start = actor.GetLogicPosition();
        actor.SetMoveLogicPos(start);
        actor.PlayAction("walk");
        var way = actor.StartRoutine(actor.MoveQuickCoroutine(start.vector2, end.vector2, speed, force_move, ActorAnimWalkTypeEnum.Walk,
            null, flash_distance, force_flash));
        while (!way.IsOver && actor.Exists()) yield return null; // also when something else has ended the walk
        MapManager.Instance.UpdateAllUnitSortingOrder();
    }
}
