namespace Town.Server;

/// <summary>The letters that people write to a player of their own accord.</summary>
static class Correspondence
{
    /// <summary>The letters, and from which level on they come. Each comes once, and no two on one day.</summary>
    static readonly (string Mail, int Level)[] Letters = [("3901", 8), ("3907", 8), ("3905", 9), ("3906", 9), ("3908", 11)];

    [Kept("Town.Server.Correspondence+Written")]
    sealed class Written
    {
        public HashSet<string> letters = [];
        public int nextTime;

        /// <summary>The run that was announced last.</summary>
        public string run = "";
    }

    [EverySecond]
    static void Write(Account account)
    {
        if (account.Record.level < account.Settings.MailMinLevel) return;
        Announce(account);
        var written = account.Get<Written>();
        if (account.Now < written.nextTime) return;
        var (mail, level) = Array.Find(Letters, letter => !written.letters.Contains(letter.Mail));
        if (mail is null || account.Record.level < level) return;
        written.letters.Add(mail);
        written.nextTime = account.Now + DAY;
        account.SendMail(mail);
    }

    /// <summary>Sends a letter when Lantern Night has begun.</summary>
    static void Announce(Account account)
    {
        if (account.Tables.Row<TplMap>("301") is not { duration: > 0 } map || account.Record.level < map.unlockLevel) return;
        var run = ScheduleRequests.RunOf(account, map);
        var written = account.Get<Written>();
        if (written.run == run.scheduleId) return;
        written.run = run.scheduleId;
        account.SendMail("3902", endTime: run.endTime);
    }

    /// <summary>Everybody has written at once.</summary>
    [Prepared("gallery")]
    [Prepared("post")]
    static void WriteAll(Account account)
    {
        account.GrowTo(12);
        account.Get<Written>().letters.UnionWith(Letters.Select(static letter => letter.Mail));
        foreach (var (mail, _) in Letters) account.SendMail(mail);
    }
}
