using System.Security.Cryptography;
using System.Text;

namespace Town.Server;

/// <summary>The way into the game: the platform service hands out a key, "login" shows it, "gameInit" brings the account.</summary>
static class LoginRequests
{
    public const string NAMELESS = "server.nameless";

    [Request<ReqLogin>]
    static RespLogin Login(GameConnection connection, string passportId, int time, string key)
    {
        var world = connection.World;
        if (!world.Keys.Check(passportId, time, key)) throw new RefusedException(ErrorCodes.WRONG_TICKET);
        var account = world.Find(passportId) ?? throw new RefusedException(ErrorCodes.WRONG_TICKET);
        connection.Enter(account);
        // Both before the next second, or the absence would count as time in the game.
        OnlineGiftRequests.Enter(account);
        int last = account.Record.lastLoginTime;
        account.Record.lastLoginTime = account.Now;
        return new() { passport = new() { gId = account.Id, lastLoginTime = last } };
    }

    [Request<ReqGameInit>]
    static RespGameInit GameInit(Account account, string passportId)
    {
        if (passportId != account.Id) throw new RefusedException(ErrorCodes.WRONG_TICKET);
        SharedChests.BeginDay(account);
        GuildMine.Watch(account); // if a run has ended meanwhile, or a maze or another map has closed, the player begins at home
        Mazes.CloseInTime(account);
        MapCalendar.Return(account);
        var reply = new RespGameInit
        {
            account = account.Record, timeZoneOffset = account.World.TimeZoneOffset, abTestList = [.. account.Get<Tests>().list]
        };
        if (account.State.Damaged > 0) account.Notify(Notices.SomethingLost);
        account.State.Damaged = 0;
        if (account.World.Ledger.CannotKeep) account.Notify(Notices.NothingKept);
        return reply;
    }

    /// <summary>The client measures how long this takes.</summary>
    [Request<ReqPingTest>]
    static RespPingTest PingTest(long tick) => new() { tick = tick };

    /// <summary>Sets the player's language. Players who haven't chosen a name yet are called "Lamplighter" in that language.</summary>
    [Request<ReqSetLang>]
    static void SetLang(Account account, int lang)
    {
        if (!Enum.IsDefined((LanguageEnum)lang)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var record = account.Record;
        bool isNameless = record.name == account.Text(NAMELESS) || record.name == NAMELESS; // the key, if there were no texts yet
        record.lang = $"{lang}";
        if (isNameless) record.name = account.Text(NAMELESS);
        Townspeople.Speak(account.World, account.Language);
        account.Push(new RespAccountUpdate { lang = record.lang, name = record.name });
    }
}

/// <summary>Session tokens: the keys that the platform service hands out and "login" must show. A new one
/// replaces the last of its passport.</summary>
public sealed class LoginKeys
{
    readonly Dictionary<string, (int Time, byte[] Key)> _keys = [];

    public string Issue(string passportId, int time)
    {
        string key = RandomNumberGenerator.GetHexString(32);
        _keys[passportId] = (time, Encoding.ASCII.GetBytes(key));
        return key;
    }

    public bool Check(string passportId, int time, string key) =>
        _keys.TryGetValue(passportId, out var issued) && issued.Time == time
        && CryptographicOperations.FixedTimeEquals(issued.Key, Encoding.ASCII.GetBytes(key));
}
