namespace Town.Server;

/// <summary>Counts how long somebody has played, where the law asks for a player's age.
/// The identity number that proves it is checked once and never kept.</summary>
static class RealNameRequests
{
    const string GUEST = "1";

    [Kept("Town.Server.RealNameRequests+Played")]
    sealed class Played
    {
        public bool isAsked;
        public string rule = GUEST;
        public int total, today, dayEnds;
    }

    [EverySecond]
    static void Count(Account account)
    {
        if (!account.Get<Played>().isAsked) return;
        var played = Today(account);
        played.total++;
        played.today++;
    }

    /// <summary>Whether the player has to prove their age: only tickets that begin with "minor" are from places with such a law.</summary>
    public static bool Asks(Account account, string ticket)
    {
        bool asks = ticket.StartsWith("minor", StringComparison.Ordinal);
        if (asks) account.Get<Played>().isAsked = true;
        return asks;
    }

    static Played Today(Account account)
    {
        var played = account.Get<Played>();
        if (account.Now >= played.dayEnds)
        {
            played.today = 0;
            played.dayEnds = account.World.NextMidnight;
        }
        return played;
    }

    [Request<ReqGetRealNameConfirm>]
    static RespCommon.RespRealNameData GetRealName(Account account)
    {
        var played = Today(account);
        return new() { tplId = played.rule, totalOnlineTime = played.total, todayOnlineTime = played.today };
    }

    [Request<ReqRealNameConfirm>]
    static RespCommon.RespRealNameData Confirm(Account account, string name, string idnumber)
    {
        if (string.IsNullOrWhiteSpace(name) || Birthday(idnumber) is not { } birthday) throw new RefusedException(ErrorCodes.BAD_NAME);
        var today = DateOnly.FromDateTime(account.World.WallTime);
        int age = today.Year - birthday.Year - (today.DayOfYear < birthday.DayOfYear ? 1 : 0);
        if (account.Tables.Sorted<TplRealNameConfirm>()
                .FirstOrDefault(rule => rule.startAge >= 0 && rule.startAge <= age && age <= rule.endAge) is not { } group)
            throw new RefusedException(ErrorCodes.BAD_NAME);
        account.Get<Played>().rule = group.id;
        return GetRealName(account);
    }

    /// <summary>Reads the date of birth in an identity number. It follows the district; old numbers have two digits for the year.</summary>
    static DateOnly? Birthday(string number)
    {
        string day = number.Length switch { 18 => number[6..14], 15 => "19" + number[6..12], _ => "" };
        return DateOnly.TryParseExact(day, "yyyyMMdd", System.Globalization.CultureInfo.InvariantCulture,
                System.Globalization.DateTimeStyles.None, out var birthday)
            ? birthday
            : null;
    }
}
