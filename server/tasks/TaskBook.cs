namespace Town.Server;

/// <summary>What a player is asked to do, how far they have come, and what they have done for good.</summary>
[Kept("Town.Server.TaskBook")]
sealed class TaskBook
{
    /// <summary>The main tasks that are open, or done with the reward still waiting, by id.</summary>
    public Dictionary<string, RespCommon.TaskMainData> main = [];

    /// <summary>Main tasks whose goals were reached, the first one first.</summary>
    public List<string> finished = [];

    public Dictionary<string, RespCommon.TaskMainData> maps = [], farms = [];
    public Dictionary<string, RespCommon.TaskScoreData> scores = [];
    public List<Lasting> lasting = [];

    /// <summary>When the player first entered the current run of each map. With the next run its tasks start over.</summary>
    public Dictionary<string, int> runs = [];

    public RespCommon.NPCTaskData? wish;
    public int nextWishTime;

    /// <summary>The wishes that have come, the latest last.</summary>
    public List<string> heardWishes = [];

    /// <summary>Something that stays done. Players who do it before a task asks for it needn't do it again.</summary>
    public sealed class Lasting
    {
        public string what = "", mapId = "", id = "";
        public int count;
    }

    public bool IsClaimed(string taskId) => finished.Contains(taskId) && !main.ContainsKey(taskId);
}
