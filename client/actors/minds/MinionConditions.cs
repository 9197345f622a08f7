namespace Town;

/// <summary>A condition for what a companion does.</summary>
public abstract class MinionCondition : Thought
{
    /// <summary>The last of the kinds of remarks that come without a tap.</summary>
    const int ON_THE_WAY = QMConfig.MINION_GOSSIP_TYPE_FOLLOW;

    public sealed override Outcome Tick() =>
        Tree.Minion is { } minion && Tree.NPC is { } npc && Holds(minion, npc) ? Outcome.Success : Outcome.Failure;

    protected abstract bool Holds(TplMinion minion, ActorGameObject npc);

    /// <summary>Chooses a remark and remembers it. Returns false if there is none.</summary>
    protected bool Think(ActorGameObject npc, int type)
    {
        string gossip = moduleMinion.GetRandomGossipId($"{npc.GetConfigID()}", type);
        if (gossip != "") Tree.gossipID = gossip;
        return gossip != "";
    }

    /// <summary>Chooses a remark if the last one is long enough ago and chance allows it. New companions wait a full period.</summary>
    /// <param name="notBefore">The server's time until which the companion is busy with something else.</param>
    protected bool ThinkNowAndThen(ActorGameObject npc, int type, int pause, int rate, int notBefore = 0)
    {
        if (Tree.lastGossipTime == 0) Tree.lastGossipTime = Now;
        if (type <= ON_THE_WAY && GuideArrow.Instance is { Node.Active: true }) return false; // the bubble could cover what it shows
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
        ThinkNowAndThen(npc, QMConfig.MINION_GOSSIP_TYPE_IDLE, minion.gossipCDTime + minion.gossipDelayTime, minion.gossipRate,
            notBefore: Tree.lastActionTime + minion.gossipDelayTime);
}

public sealed class MinionCanGossipWhenFollow : MinionCondition
{
    protected override bool Holds(TplMinion minion, ActorGameObject npc) =>
        ThinkNowAndThen(npc, QMConfig.MINION_GOSSIP_TYPE_FOLLOW, minion.gossipCDTime, minion.gossipFollowRate);
}

/// <summary>Whether the companion answers a tap. After enough taps they always do.</summary>
public sealed class MinionCanGossipWhenClickMove : MinionCondition
{
    protected override bool Holds(TplMinion minion, ActorGameObject npc)
    {
        if (Tree.clickCount < minion.gossipClickCount || !Think(npc, QMConfig.MINION_GOSSIP_TYPE_CLICKS))
            return ThinkNowAndThen(npc, QMConfig.MINION_GOSSIP_TYPE_CLICK, minion.gossipCDTime, minion.gossipClickRate);
        Tree.clickCount = Tree.lastCheckClickTime = 0;
        return true;
    }
}

/// <summary>Whether the companion was tapped. Also counts taps that follow each other quickly.</summary>
public sealed class MinionOnClick : MinionCondition
{
    protected override bool Holds(TplMinion minion, ActorGameObject npc)
    {
        if (!Tree.IsClicked) return false;
        Tree.IsClicked = false;
        if (Tree.lastCheckClickTime == 0) Tree.lastCheckClickTime = Now;
        if (Now - Tree.lastCheckClickTime < minion.gossipClickResetInterval) Tree.clickCount++;
        else
        {
            Tree.lastCheckClickTime = Now;
            Tree.clickCount = 1;
        }
        return true;
    }
}

/// <summary>Whether something nearby is worth a scene.</summary>
public sealed class MinionCanInteractive : MinionCondition
{
    int lastInteractiveTime;

    protected override bool Holds(TplMinion minion, ActorGameObject npc)
    {
        if (NpcTalkHudEx.IsHeldBack || Now < lastInteractiveTime + minion.interactiveCDTime) return false;
        lastInteractiveTime = Now;
        string map = $"{MapManager.CurMapId}";
        if (moduleMinion.GetRandomInteractiveId(map, $"{npc.GetConfigID()}") is not { } scene) return false;
        Log.Info($"start interactive {scene.interactiveId}");
        Tree.interactiveID = scene.interactiveId;
        Tree.targetId = scene.targetId;
        moduleMinion.TriggerInteractive(map, scene.interactiveId).Forget();
        return true;
    }
}

/// <summary>Whether the companion stands too near to the player's character, or too far away.</summary>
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
