namespace Town.Server;

/// <summary>The letters that people write to a player of their own accord.</summary>
static class Correspondence
{
    [Kept("Town.Server.Correspondence+Written")]
    sealed class Written
    {
        public HashSet<string> letters = [];
        public int nextTime;

        /// <summary>The run of each event's map that was announced last.</summary>
        public Dictionary<string, string> runs = [];

        /// <summary>The same in older towns, where one map was announced.</summary>
        public string run = "";
    }

    static IEnumerable<TplMail> Letters(Account account) =>
        account.Tables.Sorted<TplMail>().Where(static letter => letter.minLevel > 0).OrderBy(static letter => letter.minLevel);

    /// <summary>Each letter comes once, and no two on one day.</summary>
    [EverySecond]
    static void Write(Account account)
    {
        if (account.Record.level < account.Settings.MailMinLevel) return;
        Announce(account);
        var written = account.Get<Written>();
        if (account.Now < written.nextTime) return;
        if (Letters(account).FirstOrDefault(letter => !written.letters.Contains(letter.id)) is not { } next
                || account.Record.level < next.minLevel)
            return;
        written.letters.Add(next.id);
        written.nextTime = account.Now + DAY;
        account.SendMail(next.id);
    }

    /// <summary>Writes when the map of an event, such as Lantern Night, opens again.</summary>
    static void Announce(Account account)
    {
        var written = account.Get<Written>();
        foreach (var map in account.Tables.Sorted<TplMap>())
        {
            if (map.mailId == "" || !ScheduleRequests.IsEvent(map) || account.Record.level < map.unlockLevel) continue;
            var run = ScheduleRequests.RunOf(account, map);
            if (written.runs.GetValueOrDefault(map.id, written.run) == run.scheduleId) continue;
            written.runs[map.id] = run.scheduleId;
            account.SendMail(map.mailId, endTime: run.endTime);
        }
    }

    /// <summary>Everybody has written at once.</summary>
    [Prepared("gallery")]
    [Prepared("post")]
    static void WriteAll(Account account)
    {
        account.GrowTo(12);
        foreach (var letter in Letters(account))
        {
            account.Get<Written>().letters.Add(letter.id);
            account.SendMail(letter.id);
        }
    }
}
