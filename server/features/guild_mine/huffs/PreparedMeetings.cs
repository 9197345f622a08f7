namespace Town.Server;

/// <summary>Accounts in the middle of a dream without fog: beside Big Huff and a bath ("huff"), in a later dream with a bath in which eggs
/// have come up ("huff#1"), beside a bed and a bowl of milk ("underbed").</summary>
static class PreparedMeetings
{
    [Prepared("huff")]
    static void MeetHuff(Account account, int number)
    {
        Sleep(account, "711");
        if (number == 0) return;
        for (int egg = 0; egg < 2; egg++) Baths.Throw(account, "711", "7201", "2981");
        Go(account, "201", "715");
    }

    [Prepared("underbed")]
    static void MeetBed(Account account)
    {
        Sleep(account, "712");
        Dreams.Stir(account, 120);
    }

    static void Sleep(Account account, string mapId)
    {
        PreparedDreams.Ready(account);
        Dreams.Begin(account, Dreams.Season(account)!, 1);
        Go(account, "101", mapId);
        foreach (string thing in (ReadOnlySpan<string>)["2800", "2811", "2812", "2871", "2872", "2873", "2981"])
            account.Give(thing, 5, bag: Bags.Dream);
    }

    static void Go(Account account, string stageId, string mapId)
    {
        Dreams.Need(account).maps[stageId] = mapId;
        DreamWays.Go(account, stageId);
        account.Record.currentMapId = mapId;
        PlayerMap.Of(account, mapId).LiftFog();
    }
}
