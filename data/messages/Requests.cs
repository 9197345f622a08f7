namespace Town;

/// <summary>Holds what requests are made of, where a name is worth it.</summary>
public class ReqCommon
{
    /// <summary>A map object that an action on the map brought to its task's goal.</summary>
    public record UnlockItemData
    {
        public string mapId = "", itemId = "";
        public int resourceType;
        public string resourceId = "";
    }
}

/// <summary>One row of any list of ranks.</summary>
public class UserRankData
{
    public string gId = "", icon = "", guildId = "", name = "";
    public int rank, score;
}

[Pushed("updateFreighterData")]
public class UpdateFreighterData { public FreighterData? data; }

[Pushed("guildMineUpdateMilepost")]
public class UpdateGuildMineMilepostData { public GuildMineMilepostData? data; }

[Pushed("updateComeBackTaskData")]
public class UpdateTaskList { public RespCommon.TaskSubData? data; }
