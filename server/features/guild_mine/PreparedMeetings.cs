namespace Town.Server;

/// <summary>Accounts in the middle of a dream without fog: beside Big Huff and a bath ("huff"), beside a bed and a bowl of milk ("underbed").</summary>
static class PreparedMeetings
{
    [Prepared("huff")]
    static void MeetHuff(Account account) => Sleep(account, "711");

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
        Dreams.Need(account).maps["101"] = mapId;
        DreamWays.Go(account, "101");
        account.Record.currentMapId = mapId;
        PlayerMap.Of(account, mapId).LiftFog();
        foreach (string thing in (ReadOnlySpan<string>)["2800", "2811", "2812", "2871", "2872", "2873", "2981"]) account.Give(thing, 5, bag: Bags.Dream);
    }
}
