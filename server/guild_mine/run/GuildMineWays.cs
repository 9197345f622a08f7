namespace Town.Server;

/// <summary>Starts and ends runs through the guild mine, and leads to the next stages and layers.</summary>
public static class GuildMineWays
{
    [Request<ReqGuildMineGetMapInfo>]
    static RespGuildMineMapInfo GetLayer(Account account) =>
        GuildMine.Of(account) is not { } run ? new() { currStageId = "", mapList = [] } : new()
        {
            layer = run.layer, currStageId = run.stageId, emptyStageIds = [.. run.empty], hideStageIds = [.. run.hidden],
            questionStageIds = [.. run.seen], finishStageList = [.. run.finished], mapList = MapList(run),
            buffList = Blessings.Offers(account), cellarQuestion = GuildMineCellar.Question(account),
            compassTimes = Blessings.CompassTimes(account)
        };

    static GuildMineMapList[] MapList(GuildMineRun run) =>
        [.. run.maps.Select(static entry => new GuildMineMapList { stageId = entry.Key, mapId = entry.Value })];

    /// <summary>Tells the client which map each stage has, after one has changed.</summary>
    public static void TellMaps(Account account) => account.Push(new RespUpdateMapList { mapList = MapList(GuildMine.Need(account)) });

    /// <param name="itemId">The way out that is used; empty at the entrance.</param>
    /// <param name="stageId">The next stage. Where a layer begins it is always the first one.</param>
    [Request<ReqGuildMineEnterMap>]
    static RespEnterMapData Enter(Account account, string mapId, string itemId, string stageId, string jumpLayerId = "",
        bool autoBuy = false)
    {
        if (GuildMine.Season(account) is not { } season) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (GuildMine.Of(account) is not { } run) FallAsleep(account, season, jumpLayerId, autoBuy);
        else
        {
            GuildMineThings.Find(account, mapId, itemId, QMConfig.LOGIC_TYPE_GUILDMINE_EXIT);
            string[] next = account.Need<TplGuildMineMapStage>(run.stageId).nextIds;
            if (next is []) GuildMine.Draw(account, run, season, run.layer + 1);
            else
                return next.Contains(stageId) && !run.empty.Contains(stageId)
                    ? Go(account, stageId)
                    : throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        }
        return Go(account, season.startStageId);
    }

    static void FallAsleep(Account account, TplGuildMine season, string jumpLayerId, bool autoBuy)
    {
        if (!GuildMine.TakesPart(account)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (account.Finance(QMConfig.PRICE_TYPE_SPIRITUAL) < Math.Max(1, account.Settings.GMineEnterMapMinimumSpiritual))
            throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        int layer = 1;
        if (jumpLayerId != "")
        {
            var jump = account.Need<TplGuildMineJumpLayer>(jumpLayerId);
            if (GuildMine.Deepest(account) < jump.maxLayer) throw new RefusedException(ErrorCodes.TOO_EARLY);
            if (jump.costItemId != "") PayJump(account, jump, autoBuy);
            layer = jump.jumpLayer;
        }
        GuildMine.Begin(account, season, layer);
    }

    static void PayJump(Account account, TplGuildMineJumpLayer jump, bool autoBuy)
    {
        int missing = Math.Max(0, jump.costItemNum - account.Count(jump.costItemId));
        if (missing > 0 && !autoBuy) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        if (missing > 0) account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, GuildMineRules.JumpGems(jump, missing), Causes.GuildMineJump);
        account.Pay(jump.costItemId, jump.costItemNum - missing, Causes.GuildMineJump);
    }

    /// <summary>Takes the player to another stage of the same layer. Its map starts over, and there is no way back.</summary>
    public static RespEnterMapData Go(Account account, string stageId)
    {
        var run = GuildMine.Need(account);
        var season = GuildMine.Season(account);
        bool isFirst = run.stages == 0;
        if (run.stageId != "")
        {
            GuildMine.Close(account, run.MapId);
            run.finished.Add(run.stageId);
        }
        run.stageId = stageId;
        run.stages++;
        var map = PlayerMap.Of(account, run.MapId);
        map.BeginAnew();
        map.Info.status = QMConfig.MAP_STATUS_UNLOCK;
        account.Push(new RespMapDataUpdate { mapInfo = [map.Info] });
        Blessings.WipeLastMirrors(account, map);
        account.Did(Deeds.DreamStage, map.Id, stageId);
        account.Record.currentMapId = map.Id; // players who lose the connection now couldn't return to the last one
        // or one could start a run for it again and again
        int spiritual = isFirst ? 0 : Blessings.Sum(account, QMConfig.GMINECAMPADDSPIRITUAL);
        account.ChangeFinance(QMConfig.PRICE_TYPE_SPIRITUAL, spiritual, Causes.GuildMineBuySpiritual);
        if (isFirst) GuildMine.Tell(account);
        else GuildMine.Stir(account, season?.mapAddAwakeValue ?? 0);
        return new()
        {
            stageId = stageId, mapId = map.Id, buffList = Blessings.Offers(account), compassTimes = Blessings.CompassTimes(account),
            buffAddSpiritual = spiritual, haveProfiteer = map.BuildingsOf(QMConfig.LOGIC_TYPE_PROFITEER).Any() ? 1 : 0
        };
    }

    [Request<ReqGuildMineFinishMap>]
    static void WakeUp(Account account)
    {
        GuildMine.Need(account);
        GuildMine.End(account);
        account.Record.currentMapId = GuildMine.Season(account)?.enterMapId ?? PlayerMap.Home(account).Id;
    }
}
