namespace Town.Server;

/// <summary>Test accounts on maps of the guild mine without fog: beside a boss and a whirlpool ("huff"),
/// on a later map whose whirlpool has eggs ("huff#1"), beside a side way and a bowl of milk ("underbed").</summary>
static class PreparedMeetings
{
    const string FIRST_STAGE = "101", SECOND_STAGE = "201";

    /// <summary>Maps, named after what the player meets there.</summary>
    const string BOSS_AND_POOL = "711", BED_AND_MILK = "712", OTHER_POOL = "715";

    const string POOL = "7201", WARM_EGG = "2981";

    /// <summary>Currency, finds, treats for the boss, and eggs for the whirlpool.</summary>
    static readonly string[] Things = ["2800", "2811", "2812", "2871", "2872", "2873", WARM_EGG];

    [Prepared("huff")]
    static void MeetBoss(Account account, int number)
    {
        Sleep(account, BOSS_AND_POOL);
        if (number == 0) return;
        for (int egg = 0; egg < 2; egg++) WhirlPool.Throw(account, BOSS_AND_POOL, POOL, WARM_EGG);
        Go(account, SECOND_STAGE, OTHER_POOL);
    }

    [Prepared("underbed")]
    static void MeetBed(Account account)
    {
        Sleep(account, BED_AND_MILK);
        GuildMine.Stir(account, 120); // or the milk would have nothing to calm
    }

    static void Sleep(Account account, string mapId)
    {
        PreparedGuildMine.Ready(account);
        GuildMine.Begin(account, GuildMine.Season(account)!, 1);
        Go(account, FIRST_STAGE, mapId);
        foreach (string thing in Things) account.Give(thing, 5, bag: Bags.Dream);
    }

    static void Go(Account account, string stageId, string mapId)
    {
        GuildMine.Need(account).maps[stageId] = mapId;
        GuildMineWays.Go(account, stageId);
        account.Record.currentMapId = mapId;
        PlayerMap.Of(account, mapId).LiftFog();
    }
}
