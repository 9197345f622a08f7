namespace Town.Server;

/// <summary>Test accounts at the gate to the rifts ("rift"),
/// and in a rift without fog with everything at hand for the way home ("yawning").</summary>
static class PreparedRifts
{
    [Prepared("gallery")]
    [Prepared("rift")]
    static void AtTheGate(Account account)
    {
        account.GrowTo(15);
        account.Record.stamina = Math.Max(account.Record.stamina, 300);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        town.Finish(town.Objects.Where(static item => item.resourceId is "2030115" or "2425001"));
        account.Give(QMConfig.ITEM_MONEY, 1500);
        account.Give(QMConfig.ITEM_SUPERMONEY, 200);
        foreach (var (item, count) in (ReadOnlySpan<(string, int)>)[("2501", 2), ("2502", 1), ("2503", 1), ("2504", 2), ("1601", 186)])
            account.Give(item, count);
        account.Get<Rift>().history.Add(new() { eventId = "4", times = 1 });
    }

    [Prepared("yawning")]
    static void InsideOne(Account account)
    {
        AtTheGate(account);
        string mapId = Rifts.Open(account, "1", "401");
        account.Record.currentMapId = mapId;
        var map = PlayerMap.Of(account, mapId);
        map.LiftFog();
        account.Give(Goods.DREAM_FLUFF, 30);
        account.Give(Goods.LOST_MINUTE, 4);
    }
}
