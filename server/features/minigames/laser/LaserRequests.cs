namespace Town.Server;

/// <summary>A light-beam puzzle: players turn parts on the map until the beam reaches its target, an ear.
/// The server follows every turn.</summary>
static class LaserRequests
{
    static readonly string[] Pieces = [QMConfig.LOGIC_TYPE_LASER_LAUNCHER, QMConfig.LOGIC_TYPE_LASER_RECEIVER,
        QMConfig.LOGIC_TYPE_LASER_GEAR, QMConfig.LOGIC_TYPE_LASER_BARRIERSTONE];

    /// <summary>The maps on which the puzzle is solved.</summary>
    [Kept("Town.Server.LaserRequests+Beams")]
    sealed class Lasers
    {
        public HashSet<string> solved = [];
    }

    [Request<ReqRotatingLaser>]
    static void Turn(Account account, string mapId, int posId, string itemId, int style)
    {
        var (map, gear, row) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_LASER_GEAR);
        if (gear.posId != posId || map.IsInFog(gear) || account.Get<Lasers>().solved.Contains(mapId))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        PuzzleRequests.Turn(account, gear, row, style);
        map.Change(gear); // sent before the reply: even if that is lost, both sides know how the gear stands
    }

    /// <summary>Checks that the light reaches the ear, and gives the prize, once. Clients report it again when players return.</summary>
    [Request<ReqCheckLaser>]
    static void Arrive(Account account, string mapId)
    {
        var map = PlayerMap.Open(account, mapId);
        var solved = account.Get<Lasers>().solved;
        if (solved.Contains(mapId)) return;
        var things = map.BuildingsOf(Pieces).ToDictionary(static item => item.itemId.ToInt());
        if (LaserPath.Trace([.. things.Values.Select(item => PieceOf(account, map, item))
                .Where(static piece => piece.Type != LaserObjType.None)]) is not [.., { Result: LaserCastResult.Solved } end])
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        solved.Add(mapId);
        PuzzleRequests.Solved(account, map, things[end.From.Id]);
    }

    static LaserPiece PieceOf(Account account, PlayerMap map, RespCommon.MapItemInfo item)
    {
        var opens = account.Tables.Row<TplMapBuildingParam>(item.resourceId);
        return new(item.itemId.ToInt(), LaserPath.TypeOf(account.Tables.Row<TplMapBuilding>(item.resourceId)?.logic, item.status),
            map.CellOf(item.posId), LaserPath.Opening(opens?.open1, item.style),
            LaserPath.Opening(opens?.open2, item.style), map.IsInFog(item));
    }

    /// <summary>Within reach of the first ear, with all it takes to get there.</summary>
    [Prepared("beams")]
    static void GoToTheLaser(Account account)
    {
        account.GrowTo(14);
        PreparedMaps.GoTo(account, "103");
        account.Give(Goods.STONE, 20);
    }
}
