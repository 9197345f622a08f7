namespace Town.Server;

/// <summary>The guild mine, called dreams in the game: its seasons, and how far a player has got in a run.
/// Everything on its maps has a class of its own.</summary>
public static class GuildMine
{
    /// <summary>What is saved of a player's season.</summary>
    [Kept("Town.Server.Dreams+Book")]
    sealed class Book
    {
        public string scheduleId = "";
        public int maxLayer;

        /// <summary>Whether the player takes part, as the client knows it.</summary>
        public bool takesPart;

        /// <summary>The last day on which the player's energy was filled up.</summary>
        public int refilled;
        public GuildMineRun? run;
    }

    // ---- the season

    /// <summary>The current run of the season. After its end it is still returned while prizes wait; its status says so.</summary>
    public static RespCommon.OperationScheduleData? Schedule(Account account) =>
        account.Tables.Sorted<TplAct>().Where(static row => row.act?.logic == QMConfig.LOGIC_ACTIVITY_GUILDMINE)
            .Select(row => ScheduleRequests.FindRun(account, row)).FirstOrDefault(static run => run is not null);

    /// <summary>The rules of the season; null while none runs.</summary>
    public static TplGuildMine? Season(Account account) =>
        Schedule(account) is { status: ActivityState.RUNNING } run
            ? account.Tables.Row<TplGuildMine>(run.actTpl?.seasonId)
            : null;

    /// <summary>Whether a season runs, and both the player and their guild have the level for it.</summary>
    public static bool TakesPart(Account account) =>
        Season(account) is { } season && account.Record.level >= (account.Tables.Row<TplMap>(season.enterMapId)?.unlockLevel ?? 0)
        && account.Guild is { } guild && Math.Max(1, guild.Sign.level) >= season.guildLevelMin;

    public static bool IsGuildMineMap(Account account, string mapId) =>
        account.Tables.Row<TplMap>(mapId) is { type: QMConfig.MAP_TYPE_GUILDMINE };

    // ---- the run

    /// <summary>The player's current run through the mine, or null between two runs.</summary>
    public static GuildMineRun? Of(Account account) => account.Get<Book>().run;

    public static GuildMineRun Need(Account account) => Of(account) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>The deepest layer that the player has seen in this season.</summary>
    public static int Deepest(Account account) => account.Get<Book>().maxLayer;

    internal static void Begin(Account account, TplGuildMine season, int layer) =>
        Draw(account, account.Get<Book>().run = new() { awakeValue = -Blessings.Sum(account, QMConfig.GMINEAWAKESHIELD) }, season, layer);

    /// <summary>Deals out maps to the stages of a layer.
    /// From the second layer on some stages have none, and some maps can only be seen from nearby.</summary>
    public static void Draw(Account account, GuildMineRun run, TplGuildMine season, int layer)
    {
        if (run.stageId != "") Close(account, run.MapId);
        var dice = account.World.Dice();
        var book = account.Get<Book>();
        string[] maps = [.. account.Tables.Rows<TplGuildMineMap>().Keys];
        var stages = account.Tables.Sorted<TplGuildMineMapStage>();
        run.layer = layer;
        run.stageId = "";
        run.finished = [];
        run.seen = [];
        run.empty = [];
        run.hidden = [];
        for (int i = 0; i < stages.Length; i++)
        {
            if (i % maps.Length == 0 && book.maxLayer > 0) dice.Shuffle(maps); // the very first night is the same for everybody
            run.maps[stages[i].id] = maps[i % maps.Length];
        }
        if (layer > 1)
            foreach (var row in stages.GroupBy(static stage => stage.row).Where(static row => row.Count() > 2))
                run.empty.Add(row.ElementAt(dice.Next(row.Count())).id);
        string[] far = [.. stages.Where(stage => stage.row > 2 && !run.empty.Contains(stage.id)).Select(static stage => stage.id)];
        dice.Shuffle(far);
        run.hidden = [.. far.Take(season.hideNums)];
        if (layer <= book.maxLayer) return;
        // A ticket for the way back down here.
        if (book.maxLayer > 0)
            account.Give(account.Tables.Sorted<TplGuildMineJumpLayer>().First(static jump => jump.costItemId != "").costItemId,
                layer - book.maxLayer);
        book.maxLayer = layer;
    }

    /// <summary>Locks the map of a stage that is over: nobody comes back to it.</summary>
    internal static void Close(Account account, string mapId) =>
        PlayerMap.Recall(account, mapId)?.Info.status = QMConfig.MAP_STATUS_LOCKED;

    /// <summary>Ends the run. The player's finds are kept until they have chosen what to take home.</summary>
    public static void End(Account account)
    {
        var run = Need(account);
        account.Did(Deeds.DreamEnd, run.MapId, run.stageId);
        Close(account, run.MapId);
        account.Get<Book>().run = null;
        Tell(account);
    }

    /// <summary>Raises the danger level (the Hill's restlessness), or lowers it if the amount is negative.
    /// Some blessings make it rise more.</summary>
    public static void Stir(Account account, int amount)
    {
        var run = Need(account);
        run.awakeValue = amount > 0
            ? run.awakeValue + GuildMineRules.Stirring(amount, Blessings.Sum(account, QMConfig.GMINEAWAKEVALUEADDRATIO))
            : Math.Max(run.awakeValue + amount, Math.Min(run.awakeValue, 0));
        Tell(account);
    }

    /// <summary>By how much the danger level multiplies every price.</summary>
    public static float AwakeFactor(Account account) =>
        Of(account) is { } run ? GuildMineRules.AwakeFactor(Season(account), run.awakeValue) : 1;

    /// <summary>By how much the cost in energy (hush) of clearing something is multiplied.</summary>
    public static float CostFactor(Account account, TplMapResource row) =>
        GuildMineRules.CostFactor(row,
            attr => GuildMineTools.Level(account, attr) is > 0 and var level
                ? GuildMineRules.At(GuildMineTools.RowsOf(account, attr), level)
                : null,
            param => Blessings.Sum(account, param), AwakeFactor(account));

    // ---- what the client asks

    [Request<ReqGuildMineGetBaseData>]
    static RespGuildMineBaseData Base(Account account)
    {
        var book = account.Get<Book>();
        return new()
        {
            awakeValue = book.run?.awakeValue ?? 0, buySpiritualTimes = book.run?.buySpiritualTimes ?? 0, maxLayer = book.maxLayer,
            recoverySign = GuildMineFinds.AreWaiting(account) ? 1 : 0, itemCount = GuildMineFinds.Count(account),
            status = TakesPart(account) ? QMConfig.GUILDMINE_STATUS_TYPE_JOIN : QMConfig.GUILDMINE_STATUS_TYPE_NOTJOIN
        };
    }

    /// <summary>Tells the client the current danger level, depth, purchases of energy, and finds.</summary>
    public static void Tell(Account account) => account.Push(Base(account));

    // ---- seasons come and go

    public static int MaxSpiritual(Account account) =>
        Season(account) is { } season ? season.initMaxSpiritual + ToolValue(account, QMConfig.GUILDMINE_TOOLSATTR_SPIRITUAL) : 0;

    /// <summary>What a tool adds to something that has a limit.</summary>
    public static int ToolValue(Account account, string attr) =>
        GuildMineRules.At(GuildMineTools.RowsOf(account, attr), GuildMineTools.Level(account, attr))?.value ?? 0;

    /// <summary>Fills up the player's energy. That happens on each day on which they take part, and when a season begins.</summary>
    static void Refill(Account account) =>
        account.ChangeFinance(QMConfig.PRICE_TYPE_SPIRITUAL,
            Math.Max(0, MaxSpiritual(account) - account.Finance(QMConfig.PRICE_TYPE_SPIRITUAL)));

    [EverySecond]
    internal static void Watch(Account account)
    {
        var book = account.Get<Book>();
        bool takesPart = TakesPart(account);
        if (takesPart && account.World.IsNewDay(ref book.refilled)) Refill(account);
        if (takesPart == book.takesPart && (!takesPart || Schedule(account)?.scheduleId == book.scheduleId)) return;
        if (book.run is not null)
        {
            string mapId = book.run.MapId;
            End(account);
            MapCalendar.SendHome(account, mapId);
        }
        book.takesPart = takesPart;
        if (takesPart && Schedule(account) is { } run && run.scheduleId != book.scheduleId)
        {
            book.scheduleId = run.scheduleId;
            book.maxLayer = 0;
            Refill(account);
        }
        if (takesPart) PlayerMap.Unlock(account, Season(account)!.enterMapId); // before the client tells of it
        Tell(account);
    }
}
