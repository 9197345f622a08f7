namespace Town.Server;

/// <summary>Bosses of the guild mine, called Big Huffs:
/// turns of a wheel, paid in energy, take points off them, and treats make the next turn count for more.</summary>
static class BossHunting
{
    /// <summary>How much more the next turn counts for each boss of the current map, in thousandths.</summary>
    [Kept("Town.Server.BigHuffs+Moods")]
    sealed class Moods
    {
        public Dictionary<string, int> ratios = [];
    }

    /// <summary>The bonuses for the next turn against the bosses of a map, or null outside the guild mine.</summary>
    public static RespEnterMap.HuntingAttributeData[]? MoodsOn(Account account, string mapId) =>
        GuildMine.IsGuildMineMap(account, mapId) ? [.. account.Get<Moods>().ratios
            .Select(static mood => new RespEnterMap.HuntingAttributeData { itemId = mood.Key, ratio = mood.Value })] : null;

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What is Deeds.DreamStage or Deeds.DreamEnd) account.Get<Moods>().ratios.Clear();
    }

    /// <param name="costItemId">A treat, or empty to turn the wheel.</param>
    [Request<ReqHuntingAttribute>]
    static RespGuildMineBossHuntingData Cheer(Account account, string mapId, string itemId, string costItemId = "")
    {
        var (map, boss, row) = GuildMineThings.Find(account, mapId, itemId, QMConfig.LOGIC_TYPE_HUNTINGATTRIBUTE);
        if (boss.leftCost < 1 || row.huntingCost < 1) throw new RefusedException(ErrorCodes.NOT_THERE);
        var ratios = account.Get<Moods>().ratios;
        int ratio = ratios.GetValueOrDefault(itemId);
        var reply = costItemId == "" ? Turn(account, row, ratio) : Feed(account, row, ratio, costItemId);
        ratios[itemId] = reply.ratio;
        boss.leftCost = Math.Max(boss.leftCost - reply.damageByRatio, 0);
        if (boss.leftCost > 0) map.Change(boss);
        else
        {
            ratios.Remove(itemId);
            account.GiveExperience(row.totalCost / 10 + 1);
            reply.isDead = 1;
            reply.itemList = map.Replace(boss, row, isHunted: true);
            account.Did(Deeds.Hunting, map.Id, row.id);
        }
        return reply;
    }

    static RespGuildMineBossHuntingData Turn(Account account, TplMapBuilding row, int ratio)
    {
        int[] damages = account.Need<TplNumber>(row.huntingDamageDictId).valList;
        account.PayFinance(QMConfig.PRICE_TYPE_SPIRITUAL, GuildMineRules.TurnCost(row, GuildMine.AwakeFactor(account)), Causes.Hunting);
        int damage = damages[account.World.Dice().Next(damages.Length)];
        return new() { damage = damage, damageByRatio = GuildMineRules.Cheered(damage, ratio), itemList = [] };
    }

    static RespGuildMineBossHuntingData Feed(Account account, TplMapBuilding row, int ratio, string treat)
    {
        var taste = account.Need<TplMapBuildingParam>(row.id);
        var likes = account.Need<TplHuntingAttribute>(taste.attrId);
        int index = Array.IndexOf(likes.costItemIds, treat), most = taste.maxRatio;
        if (index < 0 || ratio >= most) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(treat, 1, Causes.ItemHunting, Bags.Dream);
        // At least 1, or the client would take it for a failure.
        int damage = Math.Max(account.Need<TplItem>(treat).damageValue, 1);
        return new()
        {
            damage = damage, damageByRatio = damage, ratio = Math.Min(ratio + likes.ratios.ElementAtOrDefault(index), most), itemList = []
        };
    }
}
