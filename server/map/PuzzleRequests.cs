/*
 * Runs the map puzzles on the server: stones that flip their neighbours, rafts that lead water,
 * pillars in groups, and springs that give goods after a wait. A turning request gets its object
 * from PlayerMap.Building, lets Turn check and charge the step, keeps the object on the map, and
 * then tests whether the puzzle is solved. Solved hands out the prize, and the caller has to
 * change the map so that the same solution isn't rewarded again. Springs stand apart: their
 * waiting times are kept with the account, not on the map.
 */
namespace Town.Server;

/// <summary>The puzzles on maps. The server works out every turn, too, so that nobody solves one by just saying so.</summary>
static class PuzzleRequests
{
    /// <summary>Turns an object by one step. Refuses if the client has seen another one.</summary>
    internal static void Turn(Account account, RespCommon.MapItemInfo item, TplMapBuilding row, int newStyle)
    {
        // The client sends the style it expects after the turn, and just the next one is accepted,
        // wrapping round to 0: with a styleCount of 4, style 3 can only become 0. Math.Max avoids
        // a division by zero for a row whose styleCount is 0.
        if (newStyle != (item.style + 1) % Math.Max(row.styleCount, 1)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        bool isGuildMine = GuildMine.IsGuildMineMap(account, item.mapId);
        // A missing row or a cost of 0 makes the turn free. Paying comes before the style changes,
        // so an exception from Pay leaves the object unturned.
        if (account.Tables.Row<TplMapBuildingParam>(item.resourceId)?.UseCost(isGuildMine).ToInt() is > 0 and var cost)
            account.Pay(isGuildMine ? QMConfig.ITEM_SPIRITUAL : QMConfig.ITEM_STAMINA, cost);
        item.style = newStyle;
    }

    /// <summary>
    /// Finds a neighbour by its own posId. An object that covers the cell but has its posId
    /// elsewhere isn't found, and a side without a cell gives null.
    /// </summary>
    static RespCommon.MapItemInfo? Beside(PlayerMap map, RespCommon.MapItemInfo item, TplMapBuilding row, int side) =>
        Sides.Beside(map.CellOf(item.posId), new(row.sizeX, row.sizeY), side) is { } cell
            ? map.Objects.FirstOrDefault(other => other.posId == map.IndexOf(cell))
            : null;

    /// <summary>Gives what a solved puzzle holds, and opens the fog around it, as its row says.</summary>
    internal static void Solved(Account account, PlayerMap map, RespCommon.MapItemInfo place)
    {
        // Without a row nothing happens, and drop and fog don't depend on each other. Nothing here
        // remembers that the place was solved; the callers see to that by removing the stones or
        // finishing the exits and pillars.
        var row = account.Tables.Row<TplMapBuildingParam>(place.resourceId);
        if (row?.solvedDropId is { Length: > 0 } drops) account.DropOpenly(drops, Causes.Puzzle);
        if (row?.solvedOpensFog == 1) map.ForceOpen(account, map.CellOf(place.posId));
    }

    // ---- stones that turn their neighbours along

    [Request<ReqFlipchess>]
    static void Flip(Account account, string mapId, string itemId, int newStyle)
    {
        var (map, stone, row) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_FLIPCHESS);
        Turn(account, stone, row, newStyle);
        List<RespCommon.MapItemInfo> turned = [stone];
        // Neighbours turn along without charge, because only the touched stone goes through Turn.
        // With two styles, a stone at 0 beside one at 1 leaves them at 1 and 0.
        for (int side = 0; side < Sides.COUNT; side++)
            if (Beside(map, stone, row, side) is { } other
                && account.Tables.Row<TplMapBuilding>(other.resourceId) is { logic: QMConfig.LOGIC_TYPE_FLIPCHESS } otherRow)
            {
                // The neighbour wraps by the styleCount of its own row, which may differ from that
                // of the touched stone.
                other.style = (other.style + 1) % Math.Max(otherRow.styleCount, 1);
                turned.Add(other);
            }
        map.Keep([.. turned]);
        RespCommon.MapItemInfo[] all = [.. Stones(account, map)];
        // All flip stones on the map form one puzzle, which is solved when each of them shows
        // style 0.
        if (all.Any(static one => one.style != 0)) return;
        // The prize is that of the map's reset object if it has one, otherwise that of the stone
        // just turned.
        Solved(account, map, map.Objects.FirstOrDefault(item =>
            account.Tables.Row<TplMapBuilding>(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_FLIPCHESS_RESET }) ?? stone);
        // Once the stones are gone there is nothing left to flip, so the prize can't be won twice.
        map.Remove([.. all.Select(static one => one.itemId)]);
    }

    /// <summary>
    /// Looks through map.Objects anew whenever it is enumerated. Both callers copy the result into
    /// an array first, and Flip needs that because it removes these very objects.
    /// </summary>
    static IEnumerable<RespCommon.MapItemInfo> Stones(Account account, PlayerMap map) =>
        map.Objects.Where(item => account.Tables.Row<TplMapBuilding>(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_FLIPCHESS });

    [Request<ReqFlipchessReset>]
    static void ResetStones(Account account, string mapId)
    {
        var map = PlayerMap.Of(account, mapId);
        RespCommon.MapItemInfo[] all = [.. Stones(account, map)];
        // Each stone goes back to its style in the map file, or to 0 if the file doesn't list it.
        foreach (var stone in all) stone.style = map.File.Objects.GetValueOrDefault(stone.itemId)?.style ?? 0;
        map.Keep(all);
    }

    // ---- rafts that lead water

    [Request<ReqRotatingIceFloes>]
    static RespRotatingIceFloes TurnRaft(Account account, string mapId, string itemId, int newStyle)
    {
        var (map, raft, row) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_ICEFLOES);
        Turn(account, raft, row, newStyle);
        map.Keep(raft);
        return new() { exitList = ReachedExits(account, map) };
    }

    /// <summary>
    /// Turns nothing and costs nothing, but isn't a mere query: exits that have water are finished
    /// and rewarded here just as after a turn.
    /// </summary>
    [Request<ReqCheckIceFloes>]
    static RespRotatingIceFloes CheckRafts(Account account, string mapId) =>
        new() { exitList = ReachedExits(account, PlayerMap.Of(account, mapId)) };

    /// <summary>Returns the exits that waited for water and have it now. They no longer wait.</summary>
    static string[] ReachedExits(Account account, PlayerMap map)
    {
        // The water isn't stored. Its whole course is worked out again from the current styles of
        // all rafts, entrances and exits.
        var pieces = new List<Waterway.Piece>();
        foreach (var item in map.Objects)
            if (account.Tables.Row<TplMapBuilding>(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_ICEFLOES
                    or QMConfig.LOGIC_TYPE_ICEFLOES_ENTER or QMConfig.LOGIC_TYPE_ICEFLOES_EXIT } row)
                pieces.Add(new(item.itemId.ToInt(), KindOf(row), map.CellOf(item.posId), new(row.sizeX, row.sizeY),
                    Waterway.OpenSides(account.Tables.Row<TplMapBuildingParam>(item.resourceId), item.style)));
        var wet = Waterway.Run(pieces);
        // Ids become numbers for Waterway and text again for map.Get, so the id of a raft,
        // entrance or exit has to be a plain number without leading zeros. Only exits that still
        // wait are taken.
        RespCommon.MapItemInfo[] reached = [.. pieces.Where(piece => piece.Kind == Waterway.Kind.Exit && wet.ContainsKey(piece.Id))
            .Select(piece => map.Get($"{piece.Id}")).Where(static exit => exit.status == Waterway.WAITS)];
        foreach (var exit in reached)
        {
            // An exit that is finished no longer passes the filter above, so it is reported and
            // rewarded once.
            exit.status = Construction.FINISHED;
            map.Change(exit);
            Solved(account, map, exit);
        }
        return [.. reached.Select(static exit => exit.itemId)];

        // Only three logic types get this far, so the default case stands for the rafts.
        static Waterway.Kind KindOf(TplMapBuilding row) => row.logic switch
        {
            QMConfig.LOGIC_TYPE_ICEFLOES_ENTER => Waterway.Kind.Entrance,
            QMConfig.LOGIC_TYPE_ICEFLOES_EXIT => Waterway.Kind.Exit,
            _ => Waterway.Kind.Piece
        };
    }

    // ---- pillars

    [Request<ReqRotatingStonePillar>]
    static void TurnPillar(Account account, string mapId, string itemId, int newStyle, bool checkFinish, string[] interactiveTargetIdList,
        ReqCommon.UnlockItemData[] findItemData, string fogData = "")
    {
        var (map, pillar, row) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_STONE_PILLAR);
        // Pillars of a solved group are finished and can't be turned again, which also keeps the
        // group from being rewarded twice.
        if (pillar.IsFinished) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        Turn(account, pillar, row, newStyle);
        map.Keep(pillar);
        // The turn counts in any case. The group is only examined if the client asks for it and
        // the layout has a group with this pillar.
        if (!checkFinish
                || map.File.Layout.stone_pillar_data.FirstOrDefault(
                    group => group.pillars.Any(one => $"{one.id}" == itemId)) is not { } group)
            return;
        var pillars = group.pillars.Select(one => (one.correctStyle, Item: map.Get($"{one.id}"))).ToArray();
        // The client's word isn't enough: every pillar must have its correct style. If 1 and 3 are
        // needed, 1 and 2 are refused.
        if (pillars.Any(static one => one.Item.style != one.correctStyle)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        foreach (var (_, item) in pillars) item.status = Construction.FINISHED;
        map.Change([.. pillars.Select(static one => one.Item)]);
        map.Opened(account, fogData, interactiveTargetIdList, findItemData);
        // The prize comes from the row of the first pillar in the layout's group, whichever one
        // was turned last.
        Solved(account, map, pillars[0].Item);
    }

    // ---- springs

    /// <summary>When each spring gives again, and how often it was improved: by map and object.</summary>
    [Kept("Town.Server.PuzzleRequests+Springs")]
    sealed class Springs
    {
        public Dictionary<string, RespCommon.EternalSpringData> springs = [];
    }

    /// <summary>
    /// The entry is made when a spring is first asked for, so listing the springs creates entries
    /// too.
    /// </summary>
    static RespCommon.EternalSpringData Spring(Account account, string mapId, string itemId)
    {
        var springs = account.Get<Springs>().springs;
        return springs.GetOrAdd(ObjectKey.Of(mapId, itemId), _ => new() { mapId = mapId, itemId = itemId, times = 0 });
    }

    [Request<ReqGetEternalSpringData>]
    static RespCommon.RespEternalSpringData GetSprings(Account account) => new()
    {
        data = [.. from map in account.Tables.Sorted<TplMap>()
                   where account.World.Maps.Find(map.id) is not null
                   from item in PlayerMap.Of(account, map.id).Objects
                   where account.Tables.Row<TplMapBuilding>(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_ETERNALSPRING }
                   select Spring(account, map.id, item.itemId)]
    };

    [Request<ReqGetEternalSpringReward>]
    static RespCommon.EternalSpringData Drink(Account account, string mapId, string itemId)
    {
        var (_, item, _) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_ETERNALSPRING);
        var spring = Spring(account, mapId, itemId);
        var row = account.Need<TplEternalSpring>(item.resourceId);
        // Both waiting times start with every drink, but only the one for the current state is
        // tested. If the row says 600 and 300, a drink at 1000 allows the next at 1600, or at 1300
        // once improved.
        bool isImproved = spring.times >= 1;
        if (account.Now < (isImproved ? spring.cooldown1 : spring.cooldown)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.Give(isImproved ? row.itemId1 : row.itemId, 1, Causes.EternalSpring);
        spring.cooldown = account.Now + row.cooldown;
        spring.cooldown1 = account.Now + row.cooldown1;
        return spring;
    }

    [Request<ReqUpgradeEternalSpring>]
    static RespCommon.EternalSpringData Improve(Account account, string mapId, string itemId)
    {
        var (_, item, _) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_ETERNALSPRING);
        var spring = Spring(account, mapId, itemId);
        var row = account.Need<TplEternalSpring>(item.resourceId);
        // A spring can be improved once. This is checked before anything is paid.
        if (spring.times >= 1) throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayAll(row.costItems, row.costNums, Causes.EternalSpring);
        spring.times = 1;
        // Ends the wait for the improved gift, so the spring gives at once, even if the player has
        // just drunk from it.
        spring.cooldown1 = account.Now;
        return spring;
    }
}
