namespace Town.Server;

/// <summary>The shop on some maps of the guild mine, each time with other goods, paid in the mine's own currency (sleep sand).</summary>
public static class GuildMineShops
{
    /// <summary>How many goods there are without a blessing.</summary>
    const int GOODS = 6;

    const string PLAIN = "1";

    /// <summary>The shops of the current map, by their id there.</summary>
    [Kept("Town.Server.DreamShops+Stalls")]
    sealed class Shops
    {
        public Dictionary<string, RespGuildMineShopData> open = [];
    }

    [Hears]
    static void Close(Account account, Deed deed)
    {
        if (deed.What is Deeds.DreamStage or Deeds.DreamEnd) account.Get<Shops>().open.Clear();
    }

    /// <summary>Returns a shop of the player's current map. Refuses one that is still in fog.</summary>
    static RespGuildMineShopData Find(Account account, string mapId, string itemId)
    {
        var (_, item, _) = GuildMineThings.Find(account, mapId, itemId, QMConfig.LOGIC_TYPE_GUILDMINE_SHOP);
        if (!item.IsFinished) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var open = account.Get<Shops>().open;
        return open.GetOrAdd(itemId, _ => new() { goodsList = Draw(account) });
    }

    /// <summary>Draws the goods for a shop, first those that are always there. With a blessing they come from the better shelf.</summary>
    static string[] Draw(Account account)
    {
        string libId = Blessings.Sum(account, QMConfig.GMINESHOPLIBID) is > 0 and var better ? $"{better}" : PLAIN;
        int places = Math.Min(GOODS + Blessings.Sum(account, QMConfig.GMINESHOPADDCOUNT), account.Settings.GMineShopSlotMaxCount);
        var goods = account.Tables.Sorted<TplGuildMineShopLib>().Where(row => row.libId == libId).ToArray();
        account.World.Dice().Shuffle(goods);
        return [.. goods.OrderByDescending(static row => row.certain).Take(places).Select(static row => row.id)];
    }

    [Request<ReqGuildMineGetShopData>]
    static RespGuildMineShopData Look(Account account, string mapId, string itemId) => Find(account, mapId, itemId);

    [Request<ReqGuildMineBuyShopGoods>]
    static RespGuildMineShopData Buy(Account account, string mapId, string itemId, string tplId)
    {
        var shop = Find(account, mapId, itemId);
        var season = GuildMine.Season(account) ?? throw new RefusedException(ErrorCodes.TOO_EARLY);
        int index = Array.IndexOf(shop.goodsList, tplId);
        if (index < 0) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if ((shop.buyIdxs & (1 << index)) != 0) throw new RefusedException(ErrorCodes.NOT_THERE);
        var goods = account.Need<TplGuildMineShopLib>(tplId);
        bool calms = goods.type != 0;
        if (calms && GuildMine.Need(account).awakeValue <= 0) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(season.goldItemId, GuildMineShopRules.Price(goods, param => Blessings.Sum(account, param)), bag: Bags.Dream);
        shop.buyIdxs |= 1 << index;
        if (calms) GuildMine.Stir(account, -goods.goodsNum);
        else
        {
            account.Give(goods.goodsId, goods.goodsNum, bag: StarPlate.Takes(account, goods.goodsId) ? Bags.Main : Bags.Dream);
            GuildMine.Tell(account); // it may be a find
        }
        return shop;
    }
}
