/*
 * Picks the next thing a regular does in the guild, with draws, on the slot machine and in the
 * small games. A method looks at the game as it is now and hands back one step as an enumerator,
 * or null, and ?? chains the methods so that the first one with something to do wins. The requests
 * are wrapped in Try, which may give null as well. Its first argument is a key, often with a count
 * or level in it, so that progress gives the next step another key. Row looks such a key up in
 * _refused, so both texts must stay alike.
 */
using System.Collections;

namespace Town.Tests;

// What regulars do with others, and the little things that bring something every day.
public sealed partial class Regular
{
    /// <summary>
    /// Read anew on each use, so a lambda that runs later asks for the map that is current then.
    /// </summary>
    static string Here => moduleMap.curMapId;

    /// <summary>The puzzles and stalls of a type. They can be used at any stage that isn't a ruin.</summary>
    static IEnumerable<(string Id, TplMapBuildingParam Params)> Stalls(BuildType type) =>
        from data in Map.GetGameObjectDict().Values
        where data.type == OBJECT_TYPE.BUILD && data.status <= 0 && !data.IsInFog()
            && MapBuildingConfig.GetRow(data.resource_id)?.type == (int)type
        let param = moduleTpl.GetMapBuildingParamTpl(data.resource_id)
        where param is not null
        select ($"{data.id}", param);

    /// <summary>
    /// Without a guild the only step is to join one. In a guild, HelpCircle comes before the
    /// contest, since Row is asked only if HelpCircle has nothing.
    /// </summary>
    IEnumerator? MeetOthers()
    {
        if (!moduleGuild.IsOpened()) return null;
        return moduleGuild.IsJoined() ? HelpCircle() ?? Row() : JoinCircle();
    }

    // ---- the guild

    IEnumerator? JoinCircle()
    {
        var circles = moduleGuild;
        return circles.GetCanJoinTime() <= Now ? Note("Circle", Try("circle", 10, Join)) : null;

        async Task<bool> Join()
        {
            // Picks the open guild with the fewest members that takes this level. Empty guilds
            // don't count: of guilds with 12, 0 and 7 members, the one with 7 is chosen. With no
            // search result or no match smallest is null, and Join gives false without applying.
            var smallest = (await circles.CacheGetSearchRet())
                ?.Where(static circle => circle is { status: QMConfig.GUILD_STATUS_OPEN, memberCount: > 0 } && circle.applyLevel <= Level)
                .MinBy(static circle => circle.memberCount);
            return smallest is not null && await circles.GuildApply(smallest.guildId, smallest.badge, smallest.name)
                && await circles.CheckPush();
        }
    }

    IEnumerator? HelpCircle()
    {
        var circle = moduleGuild;
        var chests = moduleHomeEvent;
        int now = Now;
        // Add gives true only the first time, so Listen comes before the members are looked at,
        // and later calls go past it.
        if (_refused.Add("news of the Circle")) return Try("listen", 1, Listen);
        // A request counts while it names an item, hasn't run out, is short of its full number and
        // asks for something that can be spared. A missing table row makes the comparison with
        // null false, which drops the request. The number given so far is part of the key, so
        // going from 2 to 3 makes a new key. If Try gives null, the next member is looked at.
        foreach (var friend in circle.GetMembers(sort: false, includeSelf: false))
            if (friend.resRequestId != "" && now < friend.resRequestTime + ModuleGuild.GuildResReqTime
                    && friend.resRequestNum < moduleTpl.GetGuildResRequestTpl(friend.resRequestId)?.count
                    && CanSpare(friend.resRequestId.ToInt(), 1)
                    && Try($"help {friend.accountId} {friend.resRequestNum}", 3,
                        () => circle.GuildHelpResRequest(friend.accountId, friend.resRequestId, autoBuy: false)) is { } help)
                return help;
        // A wish of one's own comes last, once the waiting time is over. It is the first row of
        // the table, and an empty table gives no step.
        return circle.GetCanReqResTime() <= now && moduleTpl.guildResRequests is [var wish, ..]
            ? Try($"wish {wish.id}", 3, () => circle.GuildSetResRequest(wish.id))
            : null;

        async Task<bool> Listen()
        {
            await moduleGuildAct.RequestActTaskData();
            await circle.GuildGetResHelp();
            return await circle.CheckPush(); // the members aren't known before that
        }
    }

    // ---- the guild contest

    /// <summary>Takes one task of the guild's contest after the other. Most of them get done by what happens anyway.</summary>
    IEnumerator? Row()
    {
        var race = moduleGuildAct;
        // Prizes come before the season is checked, and this branch returns in any case, so no
        // task is taken while it holds. The last prize is the fallback if neither of the other two
        // is there.
        if (race.IsRewardValid())
            return race.HasScoreReward() ? Try("prize of the round", 5, race.GuildGetActivityScoreReward)
                : race.HasGroupReward() ? Try("prize of the race", 5, race.GuildGetActivityGroupRankReward)
                : Try("prize of all", 5, race.GuildGetActivityGlobalRankReward);
        if (race.GetSeasonStatus() != ModuleGuildAct.SeasonStatus.Active) return null;
        if (!race.IsJoinAct()) return Try("regatta", 3, () => race.SetJoinAct(joins: true));
        // A finished task is handed in before a new one is considered.
        if (race.HasTaskReward()) return Try($"row {race.GetTaskRecvCount()}", 4, race.GuildFinishTask);
        if (race.GetJoinStatus() != ModuleGuildAct.JoinStatus.Joined || !race.CanStartTask()) return null;
        int now = Now;
        // A task is free if its time has come, nobody holds it and its row unlocks at this level;
        // without a row the comparison is false. Refused tasks are left out here, so that Find
        // moves on to another one instead of stopping at the same task again.
        var next = race.GetWaitTasks().Find(task => task.taskId != "" && task.time <= now && task.retainPlayerId == ""
            && moduleTpl.GetGuildActivityTaskTpl(task.taskId)?.unlockLevel <= Level
            && !_refused.Contains($"oar {task.index} {task.taskId}"));
        return next is null ? null : Try($"oar {next.index} {next.taskId}", 3, () => race.GuildStartTask(next.index, next.taskId));
    }

    // ---- draws

    IEnumerator? TryLuck()
    {
        // The check of the base data is what allows the ! in the lines below.
        if (moduleLotteryTurntable is { } cheese && cheese.GetBaseData() is not null)
        {
            if (cheese.CanSpinSelfTurntable()) return Try($"cheese {cheese.GetBaseData()!.charges}", 6, cheese.SpinLotteryTurntable);
            if (!cheese.IsMaxLevel() && cheese.CanUpgrade())
                return Note("riper cheese", Try($"ripen {cheese.GetBaseData()!.level}", 4, cheese.UpgradeLotteryTurntable));
        }
        return MakeWish() ?? OpenClover() ?? Knock();
    }

    IEnumerator? MakeWish()
    {
        const int WISHES = 3;
        var pool = moduleWishingPool;
        foreach (var (id, param) in Stalls(BuildType.Wishingpool))
        {
            if (moduleTpl.GetWishingPoolRules(param.ruleId) is not { } rule) continue;
            // A chest that is due comes before a new wish. First throws if no step is due, so it
            // relies on GetHaveScoreReward having said yes.
            if (pool.GetHaveScoreReward(Here, id, rule.id))
                return Try($"chest {id} {pool.GetWishingRewardData(Here, id).rewardProcess}", 4, () =>
                    pool.GetWishingCountReward(Here, id,
                        Enumerable.Range(0, rule.rewardWishCount.Length).First(i => pool.GetWishingRewardData(Here, id).IsDue(rule, i))));
            string[] spare = [.. rule.itemList.Where(item => CanSpare(item.ToInt(), ENOUGH))];
            // Goes on to the next well instead of returning, as a chest may still be due there.
            if (spare.Length == 0 || today.Counts.GetValueOrDefault("well") >= WISHES) continue;
            return Try("well", 8, () =>
            {
                // Drops what was put in before, then fills the pool by going round the spare
                // items. With 2 kinds and 5 to put in, the indexes are 0, 1, 0, 1, 0, so fewer
                // kinds than places are enough.
                pool.ClearPoolItem(rule.id);
                for (int i = 0; i < rule.needItemNum; i++) pool.PutPoolItem(rule.id, spare[i % spare.Length]);
                return pool.MakeWish(Here, id, rule.id);
            });
        }
        return null;
    }

    IEnumerator? OpenClover()
    {
        if (!Buildings(BuildType.Lottery).Any() || Owned(Settings.FriendLotteryCostItemId.ToInt()) < Settings.FriendLotteryCostNum)
            return null;
        return Try("clovers", 6, Open);

        // The draw is asked for only if the start was accepted.
        static async Task<bool> Open() => await moduleFriend.StartFriendLottery(false) && await moduleFriend.FriendLottery(0);
    }

    // ---- the slot machine

    /// <summary>Plays the slot machine until no spins are left, and puts all its money into the fort.</summary>
    IEnumerator? Knock()
    {
        var annie = moduleSlot;
        if (!annie.CanOpenSlotView() || !annie.NeedShowEntranceTips()) return null;
        // A target that is no longer open has to go before the next line asks for one, or it would
        // be played again.
        if (!annie.IsTargetOpen) annie.ClearTargetData();
        // An open target is dealt with before building and spinning. ATTACK aims at the first
        // building that still has stars; for other targets one hole is dug per step, the first
        // that isn't dug yet. Both First calls need such a building or hole to exist.
        if (annie.GetCurTargetData() is { } rival)
            return rival.type == SlotMapView.ATTACK
                ? Try("cannon", 5, () => annie.AttackSlotMachinePlayer(rival.buildingData.First(static room => room.stars > 0).tplId))
                : Try("shovel", 3, () =>
                    annie.StealSlotMachinePlayerMoney(Enumerable.Range(0, rival.fields.Length).First(hole => !annie.IsFieldDigged(hole))));
        // The first room that can be worked on is taken. Stars and money are in the key, so it
        // changes once something is paid. Damage is looked up when the step runs, and a damaged
        // building is repaired rather than upgraded.
        for (int room = 0; room < ModuleSlot.ROOMS; room++)
            if (annie.CanModifyBuilding(room) && annie.GetBuildingTplByIndex(room) is { } row)
                return Try($"room {room} {annie.GetBuildingData(row.id).stars} {annie.GetBaseData()!.money}", 3,
                    () => annie.GetBuildingData(row.id).damage > 0
                        ? annie.RepairSlotMachineBuilding(row.id)
                        : annie.UpgradeSlotMachineBuilding(row.id));
        return annie.CanSpin() ? Try("feathers", 4, () => annie.SpinSlotMachine(annie.GetMultiplier())) : null;
    }

    // ---- small games

    IEnumerator? PlayGames() => FindHidden() ?? Wire() ?? MendPhotograph() ?? SortJars() ?? StackCake();

    /// <summary>
    /// Examines one thing per step: the first of the row's items that isn't among those found.
    /// </summary>
    IEnumerator? FindHidden()
    {
        foreach (var (id, _) in Stalls(BuildType.Magnifier))
            if (moduleMagnifier.GetMagnifierData(Here, id) is { tpl: { } row } picture
                    && Array.Find(row.itemIds, thing => !picture.magnifierItems.Contains(thing)) is { } hidden)
                return Try($"glass {id} {hidden}", 4, () => moduleMagnifier.ExamineMagniferItem(Here, id, hidden));
        return null;
    }

    IEnumerator? Wire()
    {
        var user = moduleUser;
        foreach (var (id, param) in Stalls(BuildType.OneStroke))
        {
            int level = user.GetOneStrokeLevel(id);
            if (moduleTpl.GetOneStrokeTpl(param.strokeId) is not { } row) continue;
            // Gifts come before the next puzzle. At level 4 a gift with condition 3 is due and one
            // with condition 5 isn't. A level below 0 meets any condition, and the line after this
            // then submits nothing.
            if (moduleTpl.GetOneStrokeRewardLib(row.rewardLibId)
                    ?.FirstOrDefault(gift => (level < 0 || level >= gift.condition) && !user.HasGotOneStrokeReward(id, gift.id)) is { } due)
                return Try($"spark {due.id}", 3, () => user.GetOneStrokeReward(id, due.id, null));
            if (level >= 0) return Try($"wires {id} {level}", 40, () => user.SubmitOneStrokeData(id));
        }
        return null;
    }

    /// <summary>Each stage of the stand is another torn picture.</summary>
    IEnumerator? MendPhotograph()
    {
        var user = moduleUser;
        // Stalls can't be used here, as it leaves out buildings with a status above 0, and those
        // are the ones wanted.
        foreach (var stand in Map.GetGameObjectDict().Values.Where(static data => data is { type: OBJECT_TYPE.BUILD, status: > 0 }
            && !data.IsInFog() && MapBuildingConfig.GetRow(data.resource_id)?.type == (int)BuildType.Picture))
        {
            // Status counts from 1 and the list from 0, so status 2 takes pictures[1]. Past the
            // end there is no picture, and the stand is skipped.
            if (moduleTpl.GetMapBuildingParamTpl(stand.resource_id)?.pictures.ElementAtOrDefault(stand.status - 1) is not { } id)
                continue;
            if (user.GetPictureData(id) is not { } picture) return Try($"unpack {id}", 2, () => user.InitPicture(id));
            // The place is one less than the piece, so piece 5 goes to place 4.
            if (picture.fragments is [var piece, ..]) return Try($"piece {id} {piece}", 4, () => user.PutFragment(id, piece, piece - 1));
        }
        return null;
    }

    /// <summary>Sorts the jars, neither fast nor slowly.</summary>
    IEnumerator? SortJars()
    {
        const float SORTING = 90;
        var jars = moduleWaterSort;
        foreach (var (id, _) in Stalls(BuildType.WaterSorting))
        {
            if (jars.GenerateData(id) is not { } game) continue;
            var row = moduleTpl.GetWaterSortingTpl(MapManager.Instance.GetGameObjectData(id.ToInt())!.resource_id)!;
            // The costs must be owned together and also be spare one by one. A stall that fails is
            // passed over for the next.
            if (!Owns(row.costIds.Select(static item => item.ToInt()).Zip(row.costNums))
                    || !row.costIds.Zip(row.costNums).All(cost => CanSpare(cost.First.ToInt(), cost.Second)))
                continue;
            return Try($"jars {id} {jars.GetRespData(id).finishCount}", SORTING, () => Sort(id, game));
        }
        return null;

        async Task<bool> Sort(string id, ModuleWaterSort.WaterSortData game)
        {
            if (!await jars.RequestStartGame(id)) return false;
            // The jars aren't really moved, so the time is added by hand, and before the reward
            // ids are read from the game. Try gets the same constant, which keeps both times
            // alike.
            game.AddElapseTime(SORTING);
            return await jars.RequestFinish(id, game.GetCurrentRewardId(), game.GetExtraRewardId())
                && await jars.RequestReward(id, isAd: false);
        }
    }

    IEnumerator? StackCake()
    {
        const int LAYERS = 12, FALL = 1000;
        var bakery = moduleFlyingCake;
        foreach (var (id, param) in Stalls(BuildType.FlyingCake))
        {
            if (moduleTpl.GetFlyingCakeTpl(param.cakeId) is not { } row) continue;
            var game = bakery.GetFlyingCakeData();
            // A target that has been reached is collected before another cake is paid for. A
            // result of 0 or less is taken as no target.
            if (FlyingCakeRules.NextTarget(row, game.targetScore) is > 0 and var target && target <= game.totalScore)
                return Try($"tower {target}", 3, () => bakery.FlyingCakeGetTargetReward(id));
            if (Owned(row.costItemId.ToInt()) >= row.costItemNum) return Try($"cake {game.totalScore}", 5, () => Stack(id));
        }
        return null;

        async Task<bool> Stack(string id)
        {
            if (!await bakery.FlyingCakeStart(id)) return false;
            // Layers 0, 3, 6 and 9 are perfect and the other eight just stacked. Their answers
            // aren't looked at; the missed layer at the end decides whether the step worked.
            for (int i = 0; i < LAYERS; i++)
            {
                await Delay(FALL);
                await bakery.FlyingCakePlay(id, i % 3 == 0 ? FlyingCakeRules.PERFECT : FlyingCakeRules.STACKED);
            }
            return await bakery.FlyingCakePlay(id, FlyingCakeRules.MISSED) is not null;
        }
    }
}
