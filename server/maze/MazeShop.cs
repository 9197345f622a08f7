/*
 * Keeps a player's maze shop in maze.data, as a list of good ids and the time when they change.
 * Mazes.Open calls Restock when a run begins, and Mazes.CloseInTime calls Renew while it goes on,
 * which restocks and pushes the offers once their time is up. Buy empties one place in the list,
 * and Hurry restocks early for a price.
 */
namespace Town.Server;

/// <summary>The maze's shop, paid in its own currency (buttons). It has a few things at a time, and others after some hours.</summary>
static class MazeShop
{
    const int PLACES = 6, LASTS = 6 * HOUR;

    public static void Restock(Account account, Maze maze, TplMaze row)
    {
        var goods = account.Tables.Sorted<TplMazeGoodsLib>().Where(good => good.libId == row.goodsLibId);
        // Take sets only an upper limit: fewer drawn goods make a shorter list.
        maze.data.goodsIds =
            [.. Drops.OneByOne(goods, static good => good.weight, account.World.Dice()).Take(PLACES).Select(static good => good.id)];
        maze.data.refreshTime = account.Now + LASTS;
    }

    static RespMazeGoodsData Offers(Maze maze) => new() { goodsIds = maze.data.goodsIds, refreshTime = maze.data.refreshTime };

    public static void Renew(Account account)
    {
        // Without a run, Mazes.Open would refuse, so that case ends here.
        if (account.Get<Maze>() is not { scheduleId: not "" } known || known.data.refreshTime > account.Now) return;
        var (maze, row) = Mazes.Open(account);
        Restock(account, maze, row);
        account.Push(Offers(maze));
    }

    [Request<ReqBuyMazeGoods>]
    static RespBuyMazeGoods Buy(Account account, int index, string goodsId)
    {
        var maze = Mazes.Open(account).Maze;
        // A sold place holds "", so an empty id would match it. An index outside the list yields
        // null and is refused, too.
        if (goodsId == "" || maze.data.goodsIds.ElementAtOrDefault(index) != goodsId) throw new RefusedException(ErrorCodes.NOT_THERE);
        var good = account.Need<TplMazeGoodsLib>(goodsId);
        string button = account.Settings.MazeGoodsCostItemId;
        account.Pay(button, good.costNum, Causes.MazeShop);
        // Blanks the place instead of removing it, so that later goods keep their index.
        maze.data.goodsIds = [.. maze.data.goodsIds.Select((id, i) => i == index ? "" : id)];
        var rewards = account.Give(good, Causes.MazeShop);
        account.Did(Deeds.ConsumeItem, "", button, good.costNum);
        return new() { rewards = rewards, goodsIds = maze.data.goodsIds };
    }

    [Request<ReqRefreshMazeGoods>]
    static RespMazeGoodsData Hurry(Account account, bool useItem)
    {
        var (maze, row) = Mazes.Open(account);
        int left = maze.data.refreshTime - account.Now;
        if (useItem && left > 0)
            account.Pay(account.Settings.SpeedMazeShopItemId, account.Settings.SpeedMazeShopItemNum, Causes.RefreshMazeShop);
        else
            account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, RiftRules.HurryPrice(left, account.Settings.MazeGoodsRefreshCost),
                Causes.RefreshMazeShop);
        Restock(account, maze, row);
        return Offers(maze);
    }
}
