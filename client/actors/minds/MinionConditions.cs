namespace Town;

/// <summary>Something that is so or not, for a companion.</summary>
public abstract class MinionCondition : Thought
{
    /// <summary>Up to this kind of remark nobody has asked for it.</summary>
    const int ON_THE_WAY = 2;

    public sealed override Outcome Tick() =>
        Tree.Minion is { } minion && Tree.NPC is { } npc && Holds(minion, npc) ? Outcome.Success : Outcome.Failure;

    protected abstract bool Holds(TplMinion minion, ActorGameObject npc);

    /// <summary>Finds something to say and remembers it.</summary>
    protected bool Think(ActorGameObject npc, int type)
    {
        string gossip = ZOZire.moduleMinion.GetRandomGossipId($"{npc.GetConfigID()}", type);
        if (gossip != "") Tree.gossipID = gossip;
        return gossip != "";
    }

    /// <summary>The same, if enough time has passed since the last remark. A new companion waits a full period.</summary>
    /// <param name="notBefore">Something else may keep him busy.</param>
    protected bool ThinkNowAndThen(ActorGameObject npc, int type, int pause, int rate, int notBefore = 0)
    {
        if (Tree.lastGossipTime == 0) Tree.lastGossipTime = Now;
        if (type <= ON_THE_WAY && GuideArrow.Instance is { Node.Active: true }) return false; // his words could lie over what it shows
        if (Now < Math.Max(notBefore, Tree.lastGossipTime + pause) || !Passes(rate) || !Think(npc, type)) return false;
        Tree.lastGossipTime = Now;
        return true;
    }
}

public sealed class StoryInProcessing : Thought
{
    public override Outcome Tick() => StoryDataManager.Instance.IsCurrentStoryPlaying() ? Outcome.Success : Outcome.Failure;
}

public sealed class MinionCanGossip : MinionCondition
{
    protected override bool Holds(TplMinion minion, ActorGameObject npc) =>
        ThinkNowAndThen(npc, 1, minion.gossipCDTime + minion.gossipDelayTime, minion.gossipRate,
            notBefore: Tree.lastActionTime + minion.gossipDelayTime);
}

public sealed class MinionCanGossipWhenFollow : MinionCondition
{
    protected override bool Holds(TplMinion minion, ActorGameObject npc) =>
        ThinkNowAndThen(npc, 2, minion.gossipCDTime, minion.gossipFollowRate);
}

/// <summary>Poked often enough he always has an answer.</summary>
public sealed class MinionCanGossipWhenClickMove : MinionCondition
{
    protected override bool Holds(TplMinion minion, ActorGameObject npc)
    {
        if (Tree.clickCount < minion.gossipClickCount || !Think(npc, 4))
            return ThinkNowAndThen(npc, 3, minion.gossipCDTime, minion.gossipClickRate);
        Tree.clickCount = Tree.lastCheckClickTime = 0;
        return true;
    }
}

/// <summary>Counts pokes that follow each other quickly.</summary>
public sealed class MinionOnClick : MinionCondition
{
    protected override bool Holds(TplMinion minion, ActorGameObject npc)
    {
        if (!Tree.IsClicked) return false;
        Tree.IsClicked = false;
        if (Tree.lastCheckClickTime == 0) Tree.lastCheckClickTime = Now;
        if (Now - Tree.lastCheckClickTime < minion.gossipClickResetInterval) Tree.clickCount++;
        else (Tree.lastCheckClickTime, Tree.clickCount) = (Now, 1);
        return true;
    }
}

/// <summary>Something nearby is worth a scene.</summary>
public sealed class MinionCanInteractive : MinionCondition
{
    int lastInteractiveTime;

    protected override bool Holds(TplMinion minion, ActorGameObject npc)
    {
        if (Now < lastInteractiveTime + minion.interactiveCDTime) return false;
        lastInteractiveTime = Now;
        string map = $"{MapManager.CurMapId}";
        if (ZOZire.moduleMinion.GetRandomInteractiveId(map, $"{npc.GetConfigID()}") is not { } scene) return false;
        Log.Info($"start interactive {scene.interactiveId}");
        (Tree.interactiveID, Tree.targetId) = (scene.interactiveId, scene.targetId);
        ZOZire.moduleMinion.TriggerInteractive(map, scene.interactiveId).Forget();
        return true;
    }
}

/// <summary>He stands too near or too far away.</summary>
public sealed class MinionShouldFollow : MinionCondition
{
    protected override bool Holds(TplMinion minion, ActorGameObject npc)
    {
        if (npc.isMoving || MapManager.Instance.CurPlayerGameobject is not { } player) return false;
        int away = (npc.GetLogicPosition() - player.GetLogicPosition()).sqrMagnitude;
        var size = player.GetSize();
        return away < minion.followDistanceMin * minion.followDistanceMin
            || away > (minion.followDistanceMax + size.x) * (minion.followDistanceMax + size.y);
    }
}

public sealed class MinionShouldLookAt : MinionCondition
{
    protected override bool Holds(TplMinion minion, ActorGameObject npc)
    {
        if (Tree.StandTimestamp + minion.turnAroundDelayTime >= Now) return false;
        Tree.StandTimestamp = Now;
        return true;
    }
}
