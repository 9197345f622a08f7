/*
 * Carries out what the tree's conditions have decided: walking, pacing, talking and turning to the
 * player. A MinionAction starts its Act routine at the first Tick, answers Running until the
 * routine is over, and then reports the result once. What to say or play comes from the tree's
 * gossipID, interactiveID and targetId, which a condition must have set before. In return, the
 * actions write the times from which other conditions measure their pauses.
 */
using System.Collections;

namespace Town;

/// <summary>
/// Something that takes a companion a while. Its routine runs on the tree, as orders to the character stop all routines that run on them.
/// However it ends, the tree goes on.
/// </summary>
public abstract class MinionAction : Thought
{
    Routine? _running;

    protected bool HasFailed { get; set; }

    public sealed override Outcome Tick()
    {
        if (_running is null)
        {
            if (Tree.Minion is not { } minion || Tree.NPC.OrNull() is not { } npc) return Outcome.Failure;
            // The same object is used for later runs, so an old failure must go. This comes before
            // the start, so that it can't wipe out a failure from the routine's first step.
            HasFailed = false;
            _running = Tree.StartRoutine(Act(minion, npc));
        }
        if (!_running.IsOver) return Outcome.Running;
        _running = null;
        return HasFailed ? Outcome.Failure : Outcome.Success;
    }

    public override void Stop()
    {
        // Forgetting the routine makes the next Tick begin Act afresh instead of reporting a
        // result for the stopped one.
        _running?.Stop();
        _running = null;
    }

    protected abstract IEnumerator Act(TplMinion minion, ActorGameObject npc);
}

/// <summary>Walks to the player's character. Several companions keep their distance from each other.</summary>
public sealed class ActionFollow : MinionAction
{
    protected override IEnumerator Act(TplMinion minion, ActorGameObject npc)
    {
        if (MapManager.Instance.CurPlayerGameobject is not { } player || MapManager.Instance.CurFollowGameobjects is not { } others)
        {
            HasFailed = true;
            yield break;
        }
        // With a followDistance of 5, the first three companions get 5, 3 and 9, and the fourth
        // gets 5 again. One that isn't in the list has index -1 and gets 3. The clamp below then
        // keeps the distance within the companion's limits.
        int index = others.IndexOf(npc) % 3, distance = minion.followDistance + index * (index == 1 ? -2 : 2);
        Tree.lastActionTime = Now;
        yield return npc.FollowTarget(player, Math.Clamp(distance, minion.followDistanceMin, minion.followDistanceMax),
            minion.followDistanceMin, minion.followDistanceMax, null);
        // Set on arrival, so that MinionShouldLookAt counts its delay from when the companion came
        // to a stand.
        Tree.StandTimestamp = Now;
    }
}

/// <summary>Takes a step to one side, if there is room.</summary>
public sealed class ActionPace : MinionAction
{
    static readonly Vector2i[] Ways = [Vector2i.up, Vector2i.down, Vector2i.right, Vector2i.left];

    protected override IEnumerator Act(TplMinion minion, ActorGameObject npc)
    {
        var from = npc.GetLogicPosition();
        Vector2i[] free = [.. Ways.Select(way => from + way).Where(static cell =>
            MapManager.Instance.IsWalkable(cell, building_walkable: false) && MapManager.Instance.GetRegistObj(cell.x, cell.y) is null)];
        // Next(0) would give index 0 of an empty array. Having no room isn't a failure, so a
        // sequence goes on.
        if (free.Length == 0) yield break;
        Log.Warning($"debug walk - start pace for npc {npc.GetID()}");
        Tree.lastActionTime = Now;
        npc.PlayAction("walk");
        yield return npc.MoveQuickCoroutine(from.vector2, free[Luck.Dice().Next(free.Length)].vector2, ActorGameObject.WORK_SPEED);
    }
}

/// <summary>Makes the remark that was chosen before.</summary>
public sealed class ActionGossip : MinionAction
{
    protected override IEnumerator Act(TplMinion minion, ActorGameObject npc)
    {
        if (moduleTpl.GetMinionGossipTpl(Tree.gossipID) is not { } row)
        {
            HasFailed = true;
            yield break;
        }
        while (NpcTalkHudEx.IsSpeaking) yield return null;
        // Say ends at once while speech is held back, so marking the remark then would use it up
        // unseen. The tree doesn't wait for the server's part.
        if (row.noRepeat == 1 && !NpcTalkHudEx.IsHeldBack) moduleMinion.TriggerGossip($"{npc.GetConfigID()}", row.id).Forget();
        yield return NpcTalkHudEx.Say(npc.GetConfigID(), row.desc);
    }
}

/// <summary>Goes to something and talks about it, perhaps with others.</summary>
public sealed class ActionInteractive : MinionAction
{
    const int NEAR = 3;

    protected override IEnumerator Act(TplMinion minion, ActorGameObject npc)
    {
        // MinionCanInteractive has already reported the scene when it chose it, so a failure here
        // doesn't make it open again.
        if (moduleTpl.GetMinionInteractiveTpl(Tree.interactiveID) is not { } row
            || MapManager.Instance.GetGameObjectData(Tree.targetId) is not { } target)
        {
            Log.Warning("INTERACTIVE - FAIL BY INTERACTIVETPL IS NULL!");
            HasFailed = true;
            yield break;
        }
        yield return npc.MoveQuickCoroutine(npc.GetLogicPosition().vector2,
            MapManager.Instance.GetFreeCellBeside(target, NEAR, npc.GetLogicPosition()).vector2,
            ActorGameObject.WORK_SPEED, force_move: true);
        const float PATIENCE = 10;
        // After ten seconds the scene goes on, even if the player still can't read it.
        for (float waited = 0; waited < PATIENCE && !NpcTalkHudEx.CanBeRead(npc.m_data); waited += Clock.Delta) yield return null;
        // A step is a speaker and a text, split at commas: "7,a,b" lets character 7 say "a", and
        // further fields are ignored. A step without a comma is skipped.
        foreach (string step in row.content)
            if (step.Split(',') is [var name, var words, ..])
            {
                while (NpcTalkHudEx.IsHeldBack) yield return null;
                int speaker = name == "" ? npc.GetConfigID() : name.ToInt();
                // Checked anew before each line, so a scene can fail after some of its lines have
                // been shown.
                if (MapManager.Instance.GetActorObjDataByNpcID(speaker, find_in_fog: false) is null)
                {
                    Log.Error("talk npc is null at the start!!!");
                    HasFailed = true;
                    yield break;
                }
                yield return NpcTalkHudEx.Say(speaker, words);
            }
    }
}

/// <summary>Turns to the player's character.</summary>
public sealed class ActionLookAt : Thought
{
    public override Outcome Tick()
    {
        // With the companion at X 5 and the player at X 2, the direction is set to true. If either
        // is missing, nothing turns, yet the sequence goes on.
        if (Tree.NPC.OrNull() is { } npc && MapManager.Instance.CurPlayerGameobject is { } player)
            npc.SetFacingDir(npc.GetCenterWorldPos().X > player.GetCenterWorldPos().X);
        return Outcome.Success;
    }
}
