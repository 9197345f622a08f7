namespace Town.Server;

/// <summary>
/// While this server knows no fields and animals, Hob does what the tasks of the first hour ask of them, and brings what they yield.
/// He stops by himself as soon as somebody answers "seed".
/// </summary>
static class Farmhand
{
    const int PAUSE = 5, ENOUGH = 8, FIRST_SESSION = 1030;
    const string WHEAT = "1101";

    static readonly bool IsNeeded = !Handlers.MethodsWith<RequestAttribute>().Any(static found => found.Attribute.Op == "seed");
    static readonly string[] Feeds = ["2000141", "2000142"];

    [EverySecond]
    static void Help(Account account)
    {
        if (!IsNeeded || account.Now % PAUSE != 0) return;
        var first = account.Get<TaskBook>().main.Values.Where(static task => task.taskMainId.ToInt() <= FIRST_SESSION).ToList();
        if (first.Exists(static task => task.taskMainId.ToInt() > 1004) && account.Count(WHEAT) < ENOUGH) account.Give(WHEAT, 1);
        foreach (var state in first.SelectMany(static task => task.taskSubs ?? []).Where(static state => state.status == QMConfig.TASK_STATUS_DOING))
        {
            var goal = Goal.Of(account, state.taskSubId);
            bool isFarming = goal.Logic is Deeds.Pick or Deeds.Seed || goal.Ids.Intersect(Feeds).Any();
            if (!isFarming) continue;
            string what = goal.Ids.FirstOrDefault(WHEAT);
            if (goal.Logic == Deeds.Pick) account.Give(what, 1);
            account.Did(goal.Logic, PlayerMap.Home(account).Id, what);
            return; // one thing after the other
        }
    }
}
