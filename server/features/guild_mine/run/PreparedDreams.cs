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
        Neighbourhood.Settle(account.World);
        var circle = Townspeople.Neighbour(account.World, Townspeople.POSY).NeedCircle();
        if (circle.Members.Count < account.Tables.Setting("guild.GuildMaxPlayerTotal", 0)) circle.Add(account, QMConfig.GUILD_ROLE_VICE);
        else CircleRequests.Found(account, "Light Sleepers", sign => (sign.badge, sign.status, sign.lang, sign.applyLevel, sign.retainRole) = (circle.Sign.badge, circle.Sign.status, circle.Sign.lang, circle.Sign.applyLevel, circle.Sign.retainRole));
        account.BeginAct("dreams", ago: 3600);
        Dreams.Watch(account);
    }

    [Prepared("dreamer-deep")]
    static void GoDeep(Account account)
    {
        Dreams.Begin(account, Dreams.Season(account)!, 1);
        foreach (string stage in (ReadOnlySpan<string>)["101", "201", "302"]) DreamWays.Go(account, stage);
        var dream = PlayerMap.Of(account, Dreams.Need(account).MapId);
        dream.LiftFog();
        account.Record.currentMapId = dream.Id;
        account.Give("2800", 60, bag: Bags.Dream);
    }
}
