namespace Town.Server;

/// <summary>What goes wrong, on purpose, with every content file that the server sends.</summary>
public enum ContentFault { None, Unreachable, Error500, Missing404, WrongByte, Slow, HalfSent }

/// <summary>
/// Offers published content: the folder in the releases with the highest number is the newest version. Testers can publish while the
/// server runs.
/// </summary>
static class ContentService
{
    const string ADDRESS = "/content";

    /// <summary>The address under which clients find the films that come with the game.</summary>
    public const string Films = "/films";

    [Post("/platform/version.php")]
    static object? Version(GameServer server, IFormCollection form)
    {
        string folder = Path.Combine(server.World.Releases, form["os"].ToString() is "android" ? "android" : "none");
        if (!Directory.Exists(folder)) return null; // nothing to update
        if (Directory.GetDirectories(folder).Select(static name => System.Version.TryParse(Path.GetFileName(name), out var version)
                ? version
                : null).Max() is not { } newest)
            return null;
        return new
        {
            version = new { major = newest.Major, minor = newest.Minor, patch = newest.Build, hotfix = newest.Revision },
            baseUrl = $"http://127.0.0.1:{server.HttpPort}{ADDRESS}",
            storeUrl = "",
            // Players who have this version needn't be asked before maps are downloaded.
            downloadConfirm = newest.ToString() != string.Join('.', form["major"], form["minor"], form["patch"], form["hotfix"])
        };
    }

    /// <summary>Answers a request for content. Returns false if it isn't one.</summary>
    public static async Task<bool> Answer(GameServer server, HttpContext context)
    {
        bool isFilm = context.Request.Path.StartsWithSegments(Films, out var rest);
        if (context.Request.Method != "GET" || (!isFilm && !context.Request.Path.StartsWithSegments(ADDRESS, out rest))) return false;
        string root = Path.GetFullPath(isFilm ? server.World.Content + Films : server.World.Releases) + Path.DirectorySeparatorChar,
            file = Path.GetFullPath(root + rest.Value!.TrimStart('/'));
        var fault = server.Faults.Content;
        if (fault == ContentFault.Unreachable) context.Abort();
        else if (fault == ContentFault.Error500) context.Response.StatusCode = StatusCodes.Status500InternalServerError;
        else if (fault == ContentFault.Missing404 || !file.StartsWith(root, StringComparison.Ordinal) || !File.Exists(file))
            context.Response.StatusCode = StatusCodes.Status404NotFound;
        else
        {
            if (fault == ContentFault.Slow) await server.Faults.Wait(3, server.World.Clock, context);
            await Send(context, await File.ReadAllBytesAsync(file), fault);
        }
        return true;
    }

    static async Task Send(HttpContext context, byte[] bytes, ContentFault fault)
    {
        if (fault == ContentFault.WrongByte && bytes.Length > 0) bytes[bytes.Length / 2] ^= 1;
        context.Response.ContentLength = bytes.Length;
        if (fault != ContentFault.HalfSent)
        {
            await context.Response.Body.WriteAsync(bytes);
            return;
        }
        await context.Response.Body.WriteAsync(bytes.AsMemory(0, bytes.Length / 2));
        await context.Response.Body.FlushAsync();
        context.Abort();
    }
}
