namespace Town.Server;

/// <summary>A building that all players of the server work on together (the Great Night-Light), a new one each fortnight.
/// The map behind it opens after some days, earlier with each stage; then everybody gets a share for what they gave.</summary>
public static class UnionBuild
{
    const string ACT = "nightlight";
    const int BUILDS = 4 * DAY;

    /// <summary>How many townspeople bring something, one after the other.</summary>
    const int CROWD = 40, BETWEEN_GIFTS = 600, NAMES = 12, CLAIMED = QMConfig.UNION_BUILD_STATUS_REWARDED;

    /// <summary>How long a light is kept at least. One of which somebody hasn't had their share is kept until they return.</summary>
    const int KEPT = 90 * DAY;

    /// <summary>The building of one fortnight.</summary>
    sealed class Light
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
    sealed class Lights
    {
        /// <summary>The current one, those before it, and those of prepared accounts.</summary>
        public List<Light> all = [];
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

    /// <summary>Returns the current light. Null if there is none, or if the player's level is too low. The first call begins it, and each
    /// adds what townspeople have brought since the last.</summary>
    static (Light Light, string Building, TplUnionBuildStage[] Stages, RespCommon.OperationScheduleData Run)? Find(Account account)
    {
        if (account.Tables.Row<TplAct>(ACT) is not { } act || account.Record.level < act.act.minLevel
                || ScheduleRequests.FindRun(account, act) is not { } run)
            return null;
        string building = act.act.unionBuildingId ?? "";
        var stages = StagesOf(account, building);
        var all = account.World.Shared.Get<Lights>().all;
        var light = all.Find(light => light.run == run.scheduleId);
        if (light is null)
        {
            all.RemoveAll(old => old.opensAt < account.Now - KEPT
                && account.World.Players.All(player => player.Get<Share>().run != old.run));
            all.Add(light = new() { run = run.scheduleId, opensAt = run.startTime + BUILDS });
        }
        BringGifts(account.World, light, stages, run.startTime);
        return (light, building, stages, run);
    }

    static TplUnionBuildStage[] StagesOf(Account account, string building) =>
        [.. account.Tables.Sorted<TplUnionBuildStage>().Where(stage => stage.buildId == building).OrderBy(static stage => stage.stage)];

    static (Light Light, string Building, TplUnionBuildStage[] Stages, RespCommon.OperationScheduleData Run) Need(Account account,
            string buildId) =>
        Find(account) is { } found && found.Building == buildId ? found : throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Returns what a player has claimed for this light. The first call sends by post what they haven't claimed
    /// for the last one.</summary>
    static Share ShareOf(Account account, Light light)
    {
        var share = account.Get<Share>();
        if (share.run == light.run) return share;
        if (!Townspeople.IsOne(account) && account.World.Shared.Get<Lights>().all.Find(old => old.run == share.run) is { } last)
            SendUnclaimed(account, last, share);
        share.run = light.run;
        share.status = QMConfig.UNION_BUILD_STATUS_BUILDING;
        share.taken.Clear();
        return share;
    }

    static int Total(Light light) => light.scores.Values.Sum();

    static bool IsRunning(Light light, int time) => light.finishedAt == 0 && time < light.opensAt;

    /// <summary>Adds what townspeople have brought since the last call, each gift at its own time.</summary>
    static void BringGifts(World world, Light light, TplUnionBuildStage[] stages, int start)
    {
        for (int time; (time = start + (light.gifts + 1) * BETWEEN_GIFTS) <= world.Now && IsRunning(light, time); light.gifts++)
        {
            int person = light.gifts * 7 % CROWD;
            Add(light, stages, Townspeople.Of(world, person), 8 + (person * 13 + light.gifts * 5) % 53, time);
        }
    }

    static void Add(Light light, TplUnionBuildStage[] stages, Account from, int points, int time)
    {
        var before = UnionBuilding.StageAt(stages, Total(light));
        light.scores[from.Id] = light.scores.GetValueOrDefault(from.Id) + points;
        var now = UnionBuilding.StageAt(stages, Total(light));
        // A new stage brings the opening forward, but never to within the next hour.
        if (now != before)
            light.opensAt = Math.Min(light.opensAt, Math.Max(light.opensAt - now.TimeSaved() + before.TimeSaved(), time + HOUR));
        if (now == stages[^1]) light.finishedAt = time;
    }

    // ---- what the client asks for

    static RespCommon.RespUnionBuildData RecordOf(Account account, Light light, string building)
    {
        var share = ShareOf(account, light);
        share.toldTotal = Total(light);
        return new()
        {
            buildId = building, score = light.scores.GetValueOrDefault(account.Id), rewardList = [.. share.taken.Order()],
            rank = PlaceOf(account, light), status = share.status, totalScore = share.toldTotal
        };
    }

    static int PlaceOf(Account account, Light light) =>
        light.scores.TryGetValue(account.Id, out int own) ? 1 + light.scores.Count(other => other.Value > own) : 0;

    [Request<ReqGetUnionBuildBaseData>]
    static RespCommonGetData<RespCommon.RespUnionBuildData> GetAll(Account account) =>
        new() { data = Find(account) is var (light, building, _, _) ? [RecordOf(account, light, building)] : [] };

    [Request<ReqGetUnionBuildInfo>]
    static RespGetUnionBuildInfo GetInfo(Account account, string buildId) =>
        new() { totalScore = Total(Need(account, buildId).Light) };

    [Request<ReqGetUnionBuildData>]
    static RespCommonUpdate<RespCommon.RespUnionBuildData> Get(Account account, string buildId) =>
        new() { data = RecordOf(account, Need(account, buildId).Light, buildId) };

    /// <summary>Takes goods for the light. They count as much as they are worth in an order.</summary>
    [Request<ReqUpgradeUnionBuild>]
    static RespUpgradeUnionBuild Give(Account account, string buildId, RespCommon.ItemInfo[] costs)
    {
        var (light, _, stages, _) = Need(account, buildId);
        var row = account.Need<TplMapBuilding>(buildId);
        if (!IsRunning(light, account.Now)) throw new RefusedException(ErrorCodes.TOO_LATE);
        if (costs.Length == 0 || costs.Any(cost => cost.count < 1 || !row.meltFrom.Contains(cost.itemId)))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        long points = 0;
        foreach (var cost in costs)
        {
            account.Pay(cost.itemId, cost.count, Causes.UnionBuild);
            points += (long)cost.count * account.Need<TplOrderItem>(cost.itemId).money;
        }
        Add(light, stages, account, (int)Math.Min(points, stages[^1].score), account.Now);
        int total = ShareOf(account, light).toldTotal = Total(light);
        TellOpening(account, light, stages);
        return new() { score = light.scores[account.Id], totalScore = total };
    }

    [Request<ReqGetUnionBuildScoreReward>]
    static RespGetUnionBuildScoreReward OpenChest(Account account, string buildId, int stage)
    {
        var (light, _, stages, _) = Need(account, buildId);
        if (stage < 2 || stages.ElementAtOrDefault(stage - 1) is not { } row) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var taken = ShareOf(account, light).taken;
        Claiming.RefuseUnless(!taken.Contains(stage), light.scores.GetValueOrDefault(account.Id) > 0 && Total(light) >= row.score);
        taken.Add(stage);
        return new()
        {
            rewardList = [.. taken.Order()], rewards = account.Give(row.rewardIds, row.rewardNums, row.rewardTypes, Causes.UnionBuild)
        };
    }

    // ---- who gave how much

    /// <summary>The ranking, the best first. Those who have given the same amount share a place.</summary>
    static RespCommon.RespUnionBuildRank[] Ranks(World world, Light light) =>
    [
        .. from score in light.scores
           orderby score.Value descending, score.Key
           let person = world.Find(score.Key)
           where person is not null
           select new RespCommon.RespUnionBuildRank
           {
               gId = person.Id, name = person.Record.name, icon = person.Record.icon.Split('|')[0], score = score.Value,
               rank = 1 + light.scores.Count(other => other.Value > score.Value), guildId = person.Membership.circleId
           }
    ];

    [Request<ReqGetUnionBuildRankData>]
    static RespCommonGetData<RespCommon.RespUnionBuildRank> GetRanks(Account account, string buildId) =>
        new() { data = Ranks(account.World, Need(account, buildId).Light) };

    /// <summary>Gives the prize for the player's place, once, after the end. The plaque remembers who else was there.</summary>
    [Request<ReqGetUnionBuildRankReward>]
    static RespGetUnionBuildRankReward TakePrize(Account account, string buildId)
    {
        var (light, _, _, _) = Need(account, buildId);
        var share = ShareOf(account, light);
        int rank = PlaceOf(account, light);
        Claiming.RefuseUnless(share.status != CLAIMED, rank > 0 && !IsRunning(light, account.Now));
        share.status = CLAIMED;
        share.plaque = Engrave(account, light);
        return new() { status = CLAIMED, rewards = account.Give(BandOf(account, buildId, rank), Causes.UnionBuild) };
    }

    static TplUnionBuildRank BandOf(Account account, string buildId, int rank) =>
        account.Tables.Sorted<TplUnionBuildRank>()
            .First(band => band.buildId == buildId && band.start <= rank && (band.end < 0 || rank <= band.end));

    /// <summary>Sends by post the chests and the share that a helper hasn't claimed, now that the next light has begun.</summary>
    static void SendUnclaimed(Account account, Light light, Share share)
    {
        if (PlaceOf(account, light) is not (> 0 and var rank) || account.Tables.Row<TplAct>(ACT) is not { } act
                || act.act.unionBuildingId is not { } building)
            return;
        var left = StagesOf(account, building)
            .Where(stage => stage.stage > 1 && stage.score <= Total(light) && !share.taken.Contains(stage.stage))
            .SelectMany(static stage => stage.rewardIds.Zip(stage.rewardTypes, stage.rewardNums)).ToList();
        if (share.status != CLAIMED)
        {
            left.AddRange(BandOf(account, building, rank).Rewards);
            share.plaque = Engrave(account, light);
        }
        account.SendPrizes(act.mailId, left);
    }

    /// <summary>Writes the first names of the ranking on a plaque. The last one is the player's own if it comes later.</summary>
    static RespGetUnionBuildNameList Engrave(Account account, Light light) => new()
    {
        nameList =
        [
            .. Ranks(account.World, light).Index().OrderBy(row => row.Index >= NAMES - 1 && row.Item.gId != account.Id).Take(NAMES)
                .Select(static row => row.Item.name)
        ],
        totalNum = light.scores.Count,
        rank = PlaceOf(account, light), finishTime = light.finishedAt > 0 ? light.finishedAt : Math.Min(light.opensAt, account.Now)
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
        if (Find(account) is not var (light, building, stages, _)) return;
        var share = ShareOf(account, light);
        int total = Total(light);
        if (total != share.toldTotal)
        {
            share.toldTotal = total;
            account.Push(new RespUpdateUnionBuildData { buildId = building, totalScore = total });
        }
        TellOpening(account, light, stages);
    }

    /// <summary>Tells the client at once if the next map now opens at another time, or the map's clock would show the old one.</summary>
    static void TellOpening(Account account, Light light, TplUnionBuildStage[] stages)
    {
        var share = ShareOf(account, light);
        if (light.opensAt == share.toldOpening) return;
        share.toldOpening = light.opensAt;
        foreach (var run in ScheduleRequests.Running(account).Where(run => Follows(stages, run)))
            account.Push(new RespOprationData { data = run });
    }

    static bool Follows(TplUnionBuildStage[] stages, RespCommon.OperationScheduleData run) =>
        stages.Any(stage => stage.achTplIds.Contains(run.actId));

    /// <summary>Makes the run of the map behind the building wait for it, if the player takes part.</summary>
    public static RespCommon.OperationScheduleData Await(Account account, RespCommon.OperationScheduleData run)
    {
        if (Find(account) is not var (light, _, stages, own) || !Follows(stages, run)) return run;
        run.scheduleId = $"{run.actId}-{own.startTime}";
        run.preStartTime = own.startTime;
        run.startTime = light.opensAt;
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
        if (person.Now < handy.nextTime || Find(person) is not var (light, building, _, _) || !IsRunning(light, person.Now)) return;
        handy.nextTime = person.Now + PAUSE;
        string[] goods = person.Need<TplMapBuilding>(building).meltFrom;
        string good = goods[person.World.Dice().Next(goods.Length)];
        person.Give(good, 1);
        person.Ask(new ReqUpgradeUnionBuild(building, [new() { itemId = good, count = 1 }]));
    }

    /// <summary>All lamps are lit, the light is a day old, and there is a plaque of the last one.
    /// With a number, the light has that many points more.</summary>
    [Prepared("gallery")]
    [Prepared("nightlight")]
    static void OnTheRidge(Account account, int points)
    {
        account.GrowTo(19);
        PlayerMap.Home(account).LiftFog();
        account.BeginAct(ACT, ago: DAY);
        foreach (string good in account.Need<TplMapBuilding>("2427001").meltFrom) account.Give(good, 40);
        account.Give(Goods.PLAQUE, 1);
        if (Find(account) is not var (light, _, stages, _)) return;
        if (points > 0) Add(light, stages, Townspeople.Of(account.World, 0), points, account.Now);
        var plaque = ShareOf(account, light).plaque = Engrave(account, light);
        plaque.rank = 3;
        plaque.nameList[2] = account.Record.name;
    }
}
