namespace Town.Server;

/// <summary>A domain event: something that a player did, reported by the same request that did it.</summary>
/// <param name="What">One of the words in <see cref="Deeds"/>.</param>
/// <param name="MapId">Where; empty when it has no place.</param>
/// <param name="Id">To what: usually the id of the thing's row, see each word.</param>
public readonly record struct Deed(string What, string MapId, string Id, int Count);

/// <summary>Marks an event handler, a static method that takes an account and a deed: it is called for everything that players do. Tasks,
/// lists, passes and achievements are counted this way.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HearsAttribute : Attribute
{
    static readonly Action<Account, Deed>[] Listeners =
        [.. Handlers.MethodsWith<HearsAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account, Deed>>())];

    internal static void Report(Account account, Deed deed)
    {
        foreach (var listener in Listeners) listener(account, deed);
    }
}

/// <summary>Everything that a player can have done. The method that answers a request reports it with <c>account.Did</c>,
/// after all else has changed.</summary>
public static class Deeds
{
    // The words of tasks, which their rows use too. The id is that of the building, good, crop, order, map, resource or chest.
    public const string BuyBuild = QMConfig.TASKSUB_LOGIC_BUYBUILD, BuildingFinish = QMConfig.TASKSUB_LOGIC_BUILDINGFINISH,
        Pick = QMConfig.TASKSUB_LOGIC_PICK, Produce = QMConfig.TASKSUB_LOGIC_PRODUCE,
        SubmitOrderBoard = QMConfig.TASKSUB_LOGIC_SUBMITORDERBOARD, EnterMap = QMConfig.TASKSUB_LOGIC_ENTERMAP,
        Seed = QMConfig.TASKSUB_LOGIC_PLANT, FindMapItem = QMConfig.TASKSUB_LOGIC_FINDMAPITEM,
        ConsumeItem = QMConfig.TASKSUB_LOGIC_CONSUMEITEM, Hunting = QMConfig.TASKSUB_LOGIC_HUNTING, Mine = QMConfig.TASKSUB_LOGIC_MINE,
        ReceiveChest = QMConfig.TASKSUB_LOGIC_RECEIVECHEST, BombBuilding = QMConfig.TASKSUB_LOGIC_BOMBBUILDING,
        BuildingPartitionFinish = QMConfig.TASKSUB_LOGIC_BUILDINGPARTITIONFINISH, FinishOneStroke = QMConfig.TASKSUB_LOGIC_FINISH_ONESTROKE;

    // The same for one certain object; the id is its number on the map.
    public const string FindMapItemById = QMConfig.TASKSUB_LOGIC_FINDMAPITEMBYID, MineById = QMConfig.TASKSUB_LOGIC_MINEBYID;

    // Words that only the server has to know.
    public const string SubmitOrderShip = "submitOrderShip", ReadDiary = "readDiary", AnswerSurvey = "answerSurvey";

    // Without a place. Gold and stamina are reported once a second.
    public const string EarnMoney = "earnMoney", UseStamina = "useStamina", DailyTask = "dailyTask", NewDay = "newDay";

    // Without a place, too; the id is that of the guild.
    public const string LeaveGuild = "leaveGuild";

    // In the guild mine. The id is that of the stage that was entered, or of the last one of a run; that run can still be read then.
    public const string DreamStage = "dreamStage", DreamEnd = "dreamEnd";

    // Something was given to the guild's altar; counted in points.
    public const string StuffPillow = "stuffPillow";

    extension(Account account)
    {
        /// <summary>Reports a deed to everything that counts deeds. If the request is refused later, that is undone, too.</summary>
        public void Did(string what, string mapId, string id, int count = 1)
        {
            if (count > 0) HearsAttribute.Report(account, new(what, mapId, id, count));
        }
    }
}
