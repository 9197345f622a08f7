namespace Town.Server;

/// <summary>A building that all players of the server work on together (the Great Night-Light), a new one each fortnight.
/// The map behind it opens after some days, earlier with each stage; then everybody gets a share for what they gave.</summary>
public static class UnionBuild
{
    const string ACT = "nightlight";
    const int BUILDS = 4 * DAY;

    /// <summary>How many townspeople bring something, one after the other.</summary>
    const int CROWD = 40, BETWEEN_GIFTS = 600, NAMES = 12, CLAIMED = QMConfig.UNION_BUILD_STATUS_REWARDED;

    /// <summary>How long a building is kept at least. One of which somebody hasn't had their share is kept until they return.</summary>
    const int KEPT = 90 * DAY;

    /// <summary>The building of one fortnight.</summary>
    sealed class Building
    {
        public string run = "";

        /// <summary>What everybody gave, in points.</summary>
        public Dictionary<string, int> scores = [];

        /// <summary>How many gifts townspeople have brought.</summary>
        public int gifts;

        /// <summary>When the next map opens, which ends the building, and when it was finished, if that was before.</summary>
        public int opensAt, finishedAt;
    }

    [Kept("Town.Server.NightLight+Lights")]
    sealed class Buildings
    {
        /// <summary>The current one, those before it, and those of prepared accounts.</summary>
        public List<Building> all = [];
    }

    /// <summary>What a player has claimed for the current building, what the client was last told, and what their plaque says.</summary>
    [Kept("Town.Server.NightLight+Share")]
    sealed class Share
    {
        public string run = "";
        public HashSet<int> taken = [];
        public int status, toldTotal, toldOpening;
        public RespGetUnionBuildNameList? plaque;
    }

    // ---- which one

    /// <summary>Returns the current building. Null if there is none, or if the player's level is too low. The first call begins it, and
    /// each adds what townspeople have brought since the last.</summary>
    static (Building Building, string BuildId, TplUnionBuildStage[] Stages, RespCommon.OperationScheduleData Run)? Find(Account account)
    {
        if (account.Tables.Row<TplAct>(ACT) is not { } act || account.Record.level < act.act.minLevel
                || ScheduleRequests.FindRun(account, act) is not { } run)
            return null;
        string buildId = act.act.unionBuildingId ?? "";
        var stages = StagesOf(account, buildId);
        var all = account.World.Shared.Get<Buildings>().all;
        var building = all.Find(building => building.run == run.scheduleId);
        if (building is null)
        {
            all.RemoveAll(old => old.opensAt < account.Now - KEPT
                && account.World.Players.All(player => player.Get<Share>().run != old.run));
            all.Add(building = new() { run = run.scheduleId, opensAt = run.startTime + BUILDS });
        }
        BringGifts(account.World, building, stages, run.startTime);
        return (building, buildId, stages, run);
    }

    static TplUnionBuildStage[] StagesOf(Account account, string buildId) =>
        [.. account.Tables.Sorted<TplUnionBuildStage>().Where(stage => stage.buildId == buildId).OrderBy(static stage => stage.stage)];

    static (Building Building, string BuildId, TplUnionBuildStage[] Stages, RespCommon.OperationScheduleData Run) Need(Account account,
            string buildId) =>
        Find(account) is { } found && found.BuildId == buildId ? found : throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Returns what a player has claimed for this building. The first call sends by post what they haven't claimed
    /// for the last one.</summary>
    static Share ShareOf(Account account, Building building)
    {
        var share = account.Get<Share>();
        if (share.run == building.run) return share;
        if (!Townspeople.IsOne(account) && account.World.Shared.Get<Buildings>().all.Find(old => old.run == share.run) is { } last)
            SendUnclaimed(account, last, share);
        share.run = building.run;
        share.status = QMConfig.UNION_BUILD_STATUS_BUILDING;
        share.taken.Clear();
        return share;
    }

    static int Total(Building building) => building.scores.Values.Sum();

    static bool IsRunning(Building building, int time) => building.finishedAt == 0 && time < building.opensAt;

    /// <summary>Adds what townspeople have brought since the last call, each gift at its own time.</summary>
    static void BringGifts(World world, Building building, TplUnionBuildStage[] stages, int start)
    {
        for (int time; (time = start + (building.gifts + 1) * BETWEEN_GIFTS) <= world.Now && IsRunning(building, time); building.gifts++)
        {
            int person = building.gifts * 7 % CROWD;
            Add(building, stages, Townspeople.Of(world, person), 8 + (person * 13 + building.gifts * 5) % 53, time);
        }
    }

    static void Add(Building building, TplUnionBuildStage[] stages, Account from, int points, int time)
    {
        var before = UnionBuilding.StageAt(stages, Total(building));
        building.scores[from.Id] = building.scores.GetValueOrDefault(from.Id) + points;
        var now = UnionBuilding.StageAt(stages, Total(building));
        // A new stage brings the opening forward, but never to within the next hour.
        if (now != before)
            building.opensAt = Math.Min(building.opensAt, Math.Max(building.opensAt - now.TimeSaved() + before.TimeSaved(), time + HOUR));
        if (now == stages[^1]) building.finishedAt = time;
    }

    // ---- what the client asks for

    static RespCommon.RespUnionBuildData RecordOf(Account account, Building building, string buildId)
    {
        var share = ShareOf(account, building);
        share.toldTotal = Total(building);
        return new()
        {
            buildId = buildId, score = building.scores.GetValueOrDefault(account.Id), rewardList = [.. share.taken.Order()],
            rank = PlaceOf(account, building), status = share.status, totalScore = share.toldTotal
        };
    }

    static int PlaceOf(Account account, Building building) =>
        building.scores.TryGetValue(account.Id, out int own) ? 1 + building.scores.Count(other => other.Value > own) : 0;

    [Request<ReqGetUnionBuildBaseData>]
    static RespCommonGetData<RespCommon.RespUnionBuildData> GetAll(Account account) =>
        new() { data = Find(account) is var (building, buildId, _, _) ? [RecordOf(account, building, buildId)] : [] };

    [Request<ReqGetUnionBuildInfo>]
    static RespGetUnionBuildInfo GetInfo(Account account, string buildId) =>
        new() { totalScore = Total(Need(account, buildId).Building) };

    [Request<ReqGetUnionBuildData>]
    static RespCommonUpdate<RespCommon.RespUnionBuildData> Get(Account account, string buildId) =>
        new() { data = RecordOf(account, Need(account, buildId).Building, buildId) };

    /// <summary>Takes goods for the building. They count as much as they are worth in an order.</summary>
    [Request<ReqUpgradeUnionBuild>]
    static RespUpgradeUnionBuild Give(Account account, string buildId, RespCommon.ItemInfo[] costs)
    {
        var (building, _, stages, _) = Need(account, buildId);
        var row = account.Need<TplMapBuilding>(buildId);
        if (!IsRunning(building, account.Now)) throw new RefusedException(ErrorCodes.TOO_LATE);
        if (costs.Length == 0 || costs.Any(cost => cost.count < 1 || !row.meltFrom.Contains(cost.itemId)))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        long points = 0;
        foreach (var cost in costs)
        {
            account.Pay(cost.itemId, cost.count, Causes.UnionBuild);
            points += (long)cost.count * account.Need<TplOrderItem>(cost.itemId).money;
        }
        Add(building, stages, account, (int)Math.Min(points, stages[^1].score), account.Now);
        int total = ShareOf(account, building).toldTotal = Total(building);
        TellOpening(account, building, stages);
        return new() { score = building.scores[account.Id], totalScore = total };
    }

    [Request<ReqGetUnionBuildScoreReward>]
    static RespGetUnionBuildScoreReward OpenChest(Account account, string buildId, int stage)
    {
        var (building, _, stages, _) = Need(account, buildId);
        if (stage < 2 || stages.ElementAtOrDefault(stage - 1) is not { } row) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var taken = ShareOf(account, building).taken;
        Claiming.RefuseUnless(!taken.Contains(stage), building.scores.GetValueOrDefault(account.Id) > 0 && Total(building) >= row.score);
        taken.Add(stage);
        return new()
        {
            rewardList = [.. taken.Order()], rewards = account.Give(row.rewardIds, row.rewardNums, row.rewardTypes, Causes.UnionBuild)
        };
    }

    // ---- who gave how much

    /// <summary>The ranking, the best first. Those who have given the same amount share a place.</summary>
    static RespCommon.RespUnionBuildRank[] Ranks(World world, Building building) =>
    [
        .. from score in building.scores
           orderby score.Value descending, score.Key
           let person = world.Find(score.Key)
           where person is not null
           select new RespCommon.RespUnionBuildRank
           {
               gId = person.Id, name = person.Record.name, icon = person.Record.icon.Split('|')[0], score = score.Value,
               rank = 1 + building.scores.Count(other => other.Value > score.Value), guildId = person.Membership.circleId
           }
    ];

    [Request<ReqGetUnionBuildRankData>]
    static RespCommonGetData<RespCommon.RespUnionBuildRank> GetRanks(Account account, string buildId) =>
        new() { data = Ranks(account.World, Need(account, buildId).Building) };

    /// <summary>Gives the prize for the player's place, once, after the end. The plaque remembers who else was there.</summary>
    [Request<ReqGetUnionBuildRankReward>]
    static RespGetUnionBuildRankReward TakePrize(Account account, string buildId)
    {
        var (building, _, _, _) = Need(account, buildId);
        var share = ShareOf(account, building);
        int rank = PlaceOf(account, building);
        Claiming.RefuseUnless(share.status != CLAIMED, rank > 0 && !IsRunning(building, account.Now));
        share.status = CLAIMED;
        share.plaque = Engrave(account, building);
        return new() { status = CLAIMED, rewards = account.Give(BandOf(account, buildId, rank), Causes.UnionBuild) };
    }

    static TplUnionBuildRank BandOf(Account account, string buildId, int rank) =>
        account.Tables.Sorted<TplUnionBuildRank>()
            .First(band => band.buildId == buildId && band.start <= rank && (band.end < 0 || rank <= band.end));

    /// <summary>Sends by post the chests and the share that a helper hasn't claimed, now that the next building has begun.</summary>
    static void SendUnclaimed(Account account, Building building, Share share)
    {
        if (PlaceOf(account, building) is not (> 0 and var rank) || account.Tables.Row<TplAct>(ACT) is not { } act
                || act.act.unionBuildingId is not { } buildId)
            return;
        var left = StagesOf(account, buildId)
            .Where(stage => stage.stage > 1 && stage.score <= Total(building) && !share.taken.Contains(stage.stage))
            .SelectMany(static stage => stage.rewardIds.Zip(stage.rewardTypes, stage.rewardNums)).ToList();
        if (share.status != CLAIMED)
        {
            left.AddRange(BandOf(account, buildId, rank).Rewards);
            share.plaque = Engrave(account, building);
        }
        account.SendPrizes(act.mailId, left);
    }

    /// <summary>Writes the first names of the ranking on a plaque. The last one is the player's own if it comes later.</summary>
    static RespGetUnionBuildNameList Engrave(Account account, Building building) => new()
    {
        nameList =
        [
            .. Ranks(account.World, building).Index().OrderBy(row => row.Index >= NAMES - 1 && row.Item.gId != account.Id).Take(NAMES)
                .Select(static row => row.Item.name)
        ],
        totalNum = building.scores.Count,
        rank = PlaceOf(account, building),
        finishTime = building.finishedAt > 0 ? building.finishedAt : Math.Min(building.opensAt, account.Now)
    };

    [Request<ReqGetUnionBuildNameList>]
    static RespGetUnionBuildNameList ReadPlaque(Account account, string buildId, string itemGid) =>
        account.Stacks.FirstOrDefault(stack => stack.gId == itemGid) is { } plaque
        && account.Need<TplItem>(plaque.tplId) is { logic: QMConfig.ITEM_LOGIC_UNION_BUILD } row && row.buildId == buildId
            ? account.Get<Share>().plaque ?? new() { nameList = [] }
            : throw new RefusedException(ErrorCodes.IMPOSSIBLE);

    // ---- time goes by

    /// <summary>Tells the client what others have given, and when the next map will open earlier.</summary>
    [EverySecond]
    static void Turn(Account account)
    {
        if (Find(account) is not var (building, buildId, stages, _)) return;
        var share = ShareOf(account, building);
        int total = Total(building);
        if (total != share.toldTotal)
        {
            share.toldTotal = total;
            account.Push(new RespUpdateUnionBuildData { buildId = buildId, totalScore = total });
        }
        TellOpening(account, building, stages);
    }

    /// <summary>Tells the client at once if the next map now opens at another time, or the map's clock would show the old one.</summary>
    static void TellOpening(Account account, Building building, TplUnionBuildStage[] stages)
    {
        var share = ShareOf(account, building);
        if (building.opensAt == share.toldOpening) return;
        share.toldOpening = building.opensAt;
        foreach (var run in ScheduleRequests.Running(account).Where(run => Follows(stages, run)))
            account.Push(new RespOprationData { data = run });
    }

    static bool Follows(TplUnionBuildStage[] stages, RespCommon.OperationScheduleData run) =>
        stages.Any(stage => stage.achTplIds.Contains(run.actId));

    /// <summary>Makes the run of the map behind the building wait for it, if the player takes part.</summary>
    public static RespCommon.OperationScheduleData Await(Account account, RespCommon.OperationScheduleData run)
    {
        if (Find(account) is not var (building, _, stages, own) || !Follows(stages, run)) return run;
        run.scheduleId = $"{run.actId}-{own.startTime}";
        run.preStartTime = own.startTime;
        run.startTime = building.opensAt;
        run.endTime = run.showEndTime = own.endTime;
        run.status = account.Now < run.startTime ? ActivityState.PENDING : ActivityState.RUNNING;
        return run;
    }

    // ---- neighbours, and testers

    [Kept("Town.Server.NightLight+Handy")]
    sealed class Handy
    {
        public int nextTime;
    }

    /// <summary>Lets neighbours who have the level for it bring something now and then.</summary>
    [Habit]
    static void Help(Account person)
    {
        const int PAUSE = 240;
        var handy = person.Get<Handy>();
        if (person.Now < handy.nextTime || Find(person) is not var (building, buildId, _, _) || !IsRunning(building, person.Now)) return;
        handy.nextTime = person.Now + PAUSE;
        string[] goods = person.Need<TplMapBuilding>(buildId).meltFrom;
        string good = goods[person.World.Dice().Next(goods.Length)];
        person.Give(good, 1);
        person.Ask(new ReqUpgradeUnionBuild(buildId, [new() { itemId = good, count = 1 }]));
    }

    /// <summary>The building is a day old, and there is a plaque of the last one.
    /// With a number, it has that many points more.</summary>
    [Prepared("gallery")]
    [Prepared("nightlight")]
    static void WithBuilding(Account account, int points)
    {
        account.GrowTo(19);
        PlayerMap.Home(account).LiftFog();
        account.BeginAct(ACT, ago: DAY);
        foreach (string good in account.Need<TplMapBuilding>("2427001").meltFrom) account.Give(good, 40);
        account.Give(Goods.PLAQUE, 1);
        if (Find(account) is not var (building, _, stages, _)) return;
        if (points > 0) Add(building, stages, Townspeople.Of(account.World, 0), points, account.Now);
        var plaque = ShareOf(account, building).plaque = Engrave(account, building);
        plaque.rank = 3;
        plaque.nameList[2] = account.Record.name;
    }
}
