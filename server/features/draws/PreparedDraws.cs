/*
 * Fills prepared accounts with buildings, items and activities, so that draws can be tried at
 * once. Furnish serves both "fair" and "gallery", while Light gives "fair" alone a lifted fog,
 * level 20, more goods, a second activity and a friend.
 */
namespace Town.Server;

/// <summary>Test accounts for draws:
/// everything that can be turned, opened or wished at is built, and there is enough to pay with.</summary>
static class PreparedDraws
{
    const int LEVEL = 20;

    static readonly string[] Houses =
    [
        QMConfig.LOGIC_TYPE_LOTTERY_TURNTABLE, QMConfig.LOGIC_TYPE_WISHINGPOOL, QMConfig.LOGIC_TYPE_DEEPWELLENTRANCE,
        QMConfig.LOGIC_TYPE_DEEPWELLEXPORT, QMConfig.LOGIC_TYPE_LIMIT_STORE, QMConfig.LOGIC_TYPE_LOTTERY
    ];

    [Prepared("fair")]
    [Prepared("gallery")]
    static void Furnish(Account account)
    {
        var town = PlayerMap.Home(account);
        // SaveUp below refuses an ordinary account whose wheel isn't built, so the houses come
        // first.
        town.Finish(town.BuildingsOf(Houses));
        account.Give(account.Settings.FriendLotteryCostItemId, 13);
        foreach (string kind in (string[])["3311", "3312", "3313", "3314", "3315"]) account.Give(kind, 2);
        foreach (string stone in (string[])["3301", "3302"]) account.Give(stone, 1);
        foreach (string price in (string[])["1303", "1306"]) account.Give(price, 12);
        LotteryTurntable.SaveUp(account);
        // Lays the first piggy bank of the settings at once, without the check of the unlock level
        // that a regular one has to pass.
        PiggyBank.Stuff(account, gems: 96);
        account.BeginAct("3401");
    }

    [Prepared("fair")]
    static void Light(Account account)
    {
        PlayerMap.Home(account).LiftFog();
        account.GrowTo(LEVEL);
        foreach (string good in (string[])["1307", "1308", "1202", "3201"]) account.Give(good, 20);
        PlayerMap.Of(account, "301").OpenWhenDue();
        account.BeginAct("3402");
        Friendships.Befriend(account, Townspeople.Neighbour(account.World, Townspeople.FERN));
    }
}
