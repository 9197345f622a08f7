namespace Town;

[Answers("getCostumeList")]
public class RespCostumeData
{
    public CostumeData[] data;
    public CostumeShowAllList[] showAll;
}

public class CostumeData
{
    public string costumeId = "";
    public int unlockTime, isShow;
}

public class CostumeShowAllList
{
    public string roleId = "";
    public int showAll;
}

public class RespUnlockCostume
{
    public string costumeId = "";
    public int unlockTime, isShow;
}

public class RespMinion : RespBase
{
    [Answers("getMinionData")]
    public class MinionInfo
    {
        public GossipInfo gossipInfo;
        public InteractiveInfo interactiveInfo;
    }

    public class GossipInfo
    {
        public TriggeredGossip[] triggered;
        public UnlockedGossip[] unlocked;
    }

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
