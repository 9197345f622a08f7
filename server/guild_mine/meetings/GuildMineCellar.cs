namespace Town.Server;

/// <summary>Side ways in the guild mine (the dark under a bed), each to another map of the same layer.</summary>
public static class GuildMineCellar
{
    const int WAYS = 3;

    /// <summary>The ways that the player has seen on the current map.</summary>
    [Kept("Town.Server.DreamCellar+Dark")]
    sealed class Dark
    {
        public List<string> ways = [];
    }

    public static string[] Question(Account account) => [.. account.Get<Dark>().ways];

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What is Deeds.DreamStage or Deeds.DreamEnd) account.Get<Dark>().ways.Clear();
    }

    [Request<ReqGuildMineRandomCellarQuestion>]
    static RespCellarQuestionData Look(Account account, string mapId, string itemId)
    {
        GuildMineThings.Find(account, mapId, itemId, QMConfig.LOGIC_TYPE_CELLAR);
        var dark = account.Get<Dark>();
        if (dark.ways is [])
        {
            string[] ways = [.. account.Tables.Sorted<TplGuildMineCellarQuestion>().Where(way => EndsOf(account, way).Length > 0)
                .Select(static way => way.id)];
            account.World.Dice().Shuffle(ways);
            dark.ways = [.. ways.Take(WAYS)];
        }
        return new() { cellarQuestion = [.. dark.ways] };
    }

    [Request<ReqGuildMineEnterMapByCellar>]
    static RespEnterMapData Crawl(Account account, string mapId, string itemId, string questionId)
    {
        GuildMineThings.Find(account, mapId, itemId, QMConfig.LOGIC_TYPE_CELLAR);
        if (!account.Get<Dark>().ways.Contains(questionId)
                || EndsOf(account, account.Need<TplGuildMineCellarQuestion>(questionId)) is not { Length: > 0 } ends)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        return GuildMineWays.Go(account, ends[account.World.Dice().Next(ends.Length)]);
    }

    /// <summary>The stages to which a way can lead: those that the player hasn't been to yet, as many rows on as the way says.</summary>
    static string[] EndsOf(Account account, TplGuildMineCellarQuestion way)
    {
        var run = GuildMine.Need(account);
        int row = account.Need<TplGuildMineMapStage>(run.stageId).row;
        return [.. account.Tables.Sorted<TplGuildMineMapStage>()
            .Where(stage => way.postionList.Contains(stage.row - row) && stage.id != run.stageId && !run.finished.Contains(stage.id)
                && !run.empty.Contains(stage.id))
            .Select(static stage => stage.id)];
    }
}
