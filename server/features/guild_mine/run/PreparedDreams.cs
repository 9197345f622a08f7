/*
 * Sets up accounts for trying out dreams. Ready grows and supplies the account, finishes the guild
 * entry in its home town and begins the dreams act; GoDeep then opens a run on top of that state.
 * Both carry the name "dreamer-deep", and GoDeep relies on Ready having gone first.
 */
namespace Town.Server;

/// <summary>Accounts in front of the dream gate ("dreamer") and on the third stage of a run ("dreamer-deep").</summary>
static class PreparedDreams
{
    [Prepared("dreamer")]
    [Prepared("dreamer-deep")]
    internal static void Ready(Account account)
    {
        account.GrowTo(20);
        account.Record.stamina = account.Record.maxStamina;
        account.Give(QMConfig.ITEM_MONEY, 5000);
        account.Give(QMConfig.ITEM_SUPERMONEY, 500);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        town.Finish(town.BuildingsOf(QMConfig.LOGIC_TYPE_GUILD_ENTRY));
        PreparedCircles.Join(account);
        account.BeginAct("dreams", ago: HOUR);
        Dreams.Watch(account);
    }

    [Prepared("dreamer-deep")]
    static void GoDeep(Account account)
    {
        // The season is taken as present without a check, which holds only once the act from Ready
        // is running.
        Dreams.Begin(account, Dreams.Season(account)!, 1);
        foreach (string stage in (ReadOnlySpan<string>)["101", "201", "302"]) DreamWays.Go(account, stage);
        var dream = PlayerMap.Of(account, Dreams.Need(account).MapId);
        dream.LiftFog();
        account.Record.currentMapId = dream.Id;
        account.Give("2800", 60, bag: Bags.Dream);
    }
}
