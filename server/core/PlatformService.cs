using Newtonsoft.Json;

namespace Town.Server;

/// <summary>Marks a static method that answers a form post. It takes the server and the form, and returns a record or nothing.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PostAttribute(string path) : Attribute
{
    public string Path => path;
}

/// <summary>The service that knows players before they reach a game server: who they are, what is new, what went wrong.</summary>
static class PlatformService
{
    static readonly Dictionary<string, Func<GameServer, IFormCollection, object?>> Posts = Handlers.MethodsWith<PostAttribute>()
        .ToDictionary(static found => found.Attribute.Path,
            static found => found.Method.CreateDelegate<Func<GameServer, IFormCollection, object?>>());

    public static async Task Answer(GameServer server, HttpContext context)
    {
        string path = context.Request.Path;
        if (!IsFromHere(context.Request) || (path.StartsWith("/debug/", StringComparison.Ordinal) && !server.World.IsForTesters))
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        if (server.Faults.TakeHttp(path) is { } fault && await fault(context)) return;
        if (await ContentService.Answer(server, context)) return;
        if (!Posts.TryGetValue(path, out var answer))
        {
            server.World.Log($"NO METHOD ANSWERS {context.Request.Method} {path}");
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        string reply;
        try
        {
            var form = await Read(context.Request);
            lock (server.World.Lock) reply = server.World.Ledger.Attempt(() => Wire.Body(answer(server, form)).ToString(Formatting.None));
        }
        catch (RefusedException refusal)
        {
            server.World.Log($"\"{path}\" {refusal.Message}");
            reply = Wire.Body(new { err = refusal.Code }).ToString(Formatting.None);
        }
        context.Response.ContentType = "application/json";
        await context.Response.WriteAsync(reply);
    }

    /// <summary>Reads the form of a post. Refuses one that is damaged.</summary>
    static async Task<IFormCollection> Read(HttpRequest request)
    {
        try { return request.HasFormContentType ? await request.ReadFormAsync() : FormCollection.Empty; }
        catch (Exception damage) when (damage is InvalidDataException or InvalidOperationException)
        {
            throw new RefusedException(ErrorCodes.INCOMPLETE);
        }
    }

    /// <summary>Whether a program on this machine asks. Web pages can, too, but show by their origin or host name what they are.</summary>
    static bool IsFromHere(HttpRequest request) =>
        request.Host.Host is "127.0.0.1" or "localhost" or "[::1]" && request.Headers.Origin is [] or [null];

#if DEBUG
    const bool IsForDevelopers = true;
#else
    const bool IsForDevelopers = false;
#endif

    /// <summary>From this level on players know the town well enough to be asked how they like it.</summary>
    const int AT_HOME = 8;

    [Post("/platform/auth.php")]
    static object Auth(GameServer server, IFormCollection form)
    {
        string ticket = form["ticket"].ToString();
        if (ticket == "" || ticket.StartsWith("refuse", StringComparison.Ordinal) || Townspeople.IsOne(ticket))
            return new { err = ErrorCodes.WRONG_TICKET };
        var world = server.World;
        var account = world.Open(ticket);
        string passport = account.Id;
        return new
        {
            err = 0,
            serverId = 1,
            serverName = "Little Napping",
            host = "127.0.0.1",
            port = server.Port.ToString(),
            passportId = passport,
            time = world.Now,
            key = world.Keys.Issue(passport, world.Now),
            // The client then logs the cell of every press.
            debugLog = IsForDevelopers,
            pingOpen = true,
            adOpen = true,
            rateOpen = account.Record.level >= AT_HOME,
            pingInteval = 60,
            addFriendOpen = true,
            realNameConfirm = RealNameRequests.Asks(account, ticket)
        };
    }

    [Post("/platform/checkTpl.php")]
    static object CheckTpl(GameServer server, IFormCollection form) => new { list = Array.Empty<object>() };

    /// <summary>The notices that were sent. The game shows all that it gets.</summary>
    [Kept("notices")]
    sealed class SentNotices
    {
        public HashSet<string> ids = [];
    }

    /// <summary>Returns the notices for the title screen that are new; in a new town none, as nothing has changed there yet.
    /// The town may change to the language of the player who asks.</summary>
    [Post("/platform/getNoticeBerforeLogin.php")]
    static RespGetNoticeBerforeLogin Notices(GameServer server, IFormCollection form)
    {
        var world = server.World;
        var language = (LanguageEnum)form["lang"].ToString().ToInt();
        if (language > LanguageEnum.none && Enum.IsDefined(language)) Townspeople.Speak(world, language);
        var sent = world.Shared.Get<SentNotices>().ids;
        bool isNewTown = !world.Players.Any();
        return new()
        {
            noticeData = [.. world.Tables.Sorted<TplNotice>().Where(row => sent.Add(row.id) && !isNewTown)
                .Select(row => new RespCommon.NoticeBerforeLogin { noticeId = row.id, content = world.Speech.Text(language, row.content) })]
        };
    }

    [Post("/platform/uploadLog.php")]
    static object? UploadLog(GameServer server, IFormCollection form) => null;

    [Post("/collect/clientdebug.php")]
    static object? ClientDebug(GameServer server, IFormCollection form)
    {
        if (server.World.IsForTesters) server.Reports.Add(form["opt"].ToString());
        return null;
    }

    /// <summary>For testers: moves the server's clock ahead by some seconds.</summary>
    [Post("/debug/ahead")]
    static object Ahead(GameServer server, IFormCollection form)
    {
        server.World.Ahead += TimeSpan.FromSeconds(int.Parse(form["seconds"].ToString()));
        return new { time = server.World.Now };
    }

    /// <summary>For testers: the next request is carried out, but its reply never leaves, and the connection ends.</summary>
    [Post("/debug/cut")]
    static object? Cut(GameServer server, IFormCollection form)
    {
        server.Faults.Next("", Fault.Close);
        return null;
    }
}
