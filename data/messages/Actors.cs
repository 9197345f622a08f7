namespace Town;

public sealed record ReqGetCostumeList : Request<RespCostumeData>;
public sealed record ReqChangeCostume(string costumeId, string roleId) : Request;
/// <summary>Sets whether a role wears its costume on event maps, too.</summary>
public sealed record ReqCostumeShowAll(string roleId, bool showAll) : Request;

public sealed record ReqGetMinionData : Request<RespMinion.MinionInfo>;
/// <summary>Reports that somebody has made a remark.</summary>
public sealed record ReqMinionGossip(string npcId, string gossipId) : Request;
/// <summary>Reports that a scene was shown.</summary>
public sealed record ReqMinionInteractive(string mapId, string interactiveId) : Request;

public class RespCostumeData
{
    public CostumeData[] data;
    public CostumeShowAllList[] showAll;
}

public class CostumeData
{
    public string costumeId = "";
    public int unlockTime;
    /// <summary>1: worn now.</summary>
    public int isShow;
}

public class CostumeShowAllList
{
    public string roleId = "";
    /// <summary>1: dressed up on event maps, too.</summary>
    public int showAll;
}

/// <summary>The player has won a costume.</summary>
[Pushed("unlockAccountCostume")]
public class RespUnlockCostume : CostumeData;

public class RespMinion : RespBase
{
    /// <summary>What the companions have already said and shown to the player.</summary>
    public class MinionInfo
    {
        public GossipInfo gossipInfo;
        public InteractiveInfo interactiveInfo;
    }

    /// <summary>Remarks, rows of MinionGossipTemplate: those made that aren't repeated, and those that are open by now.</summary>
    public class GossipInfo
    {
        public TriggeredGossip[] triggered;
        public UnlockedGossip[] unlocked;
    }

    /// <summary>Scenes, rows of MinionInteractiveTemplate: those that were shown, those that are open by now, and what came out of the
    /// fog for them.</summary>
    public class InteractiveInfo
    {
        public TriggeredInteractive[] triggered;
        public UnlockedInteractive[] unlocked;
        public FindedInteractive[] finded;
    }

    public class TriggeredGossip { public string npcId = "", gossipId = ""; }

    [Pushed("minionGossipUnlock")]
    public class UnlockedGossip { public string gossipId = ""; }

    public class TriggeredInteractive { public string mapId = "", interactiveId = ""; }

    [Pushed("minionInteractiveUnlock")]
    public class UnlockedInteractive { public string interactiveId; }

    public class FindedInteractive { public string mapId = "", itemId = ""; }
}
