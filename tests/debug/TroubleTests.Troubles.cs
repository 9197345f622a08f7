/*
 * Builds the random troubles that Suffer puts a running game through. Something draws one maker,
 * which settles its details with the same dice and returns a Trouble, so a seed repeats its
 * choices. Nothing breaks until Suffer calls Begin; End, where there is one, runs once the game
 * shows a usable screen again. Damaged files are noted in _damaged, from which InstallsAgain
 * restores packed files and which the final file comparison leaves out.
 */
using Town.Server;

namespace Town.Tests;

// What can go wrong on a player's evening.
public sealed partial class TroubleTests
{
    /// <summary>
    /// Indexed by the kind drawn in Damage, so the order must match the cases there.
    /// </summary>
    static readonly string[] Kinds = ["no", "an empty", "half of", "rubbish in"];

    sealed record Trouble(string Name, Action Begin, Action? End = null);

    /// <summary>
    /// Repeated entries raise the odds: BadReply fills 3 of the 16 places. Changing the list
    /// changes what a seed leads to.
    /// </summary>
    Trouble Something(Random dice) =>
        dice.GetItems([BadReply, BadReply, BadReply, SlowLine, BadPlatform, ServerGone, ServerGone, ServerCrashes, GameKilled, GameKilled,
            OwnFile, PackedFile, FullDisk, WindowChanges, WindowChanges, ClockJumps], 1)[0](dice);

    // ---- the server

    Trouble BadReply(Random dice)
    {
        // The delay for Late, 1 to 49, is drawn even when another fault is picked.
        var fault = dice.GetItems([Fault.Close, Fault.Half, Fault.Drop, Fault.Refuse(-7), Fault.Refuse(ErrorCodes.SERVER), Fault.Garbage,
            Fault.Twice, Fault.Swap, Fault.Late(dice.Next(1, 50))], 1)[0];
        int count = dice.Next(1, 4);
        return new($"{count} replies: {fault}", () =>
        {
            for (int i = 0; i < count; i++) Server.Faults.Next("", fault);
        });
    }

    /// <summary>The connection breaks, and then the platform service doesn't answer as it should.</summary>
    Trouble BadPlatform(Random dice)
    {
        int kind = dice.Next(4);
        return new($"platform service, kind {kind}", () =>
        {
            if (kind == 0) Server.Faults.NextHttp("", 500);
            if (kind == 1) Server.Faults.NextHttp("", "<html>");
            if (kind == 2) Server.Faults.NextHttp("", "{\"err\":0}");
            if (kind == 3) Server.Faults.NextHttpLate("", 50, Time);
            // Closed last, so that the fault is already waiting when the game connects again.
            Server.Connections[^1].Close();
        });
    }

    /// <summary>
    /// The server comes back only in End, so the game has to reach a usable screen without it.
    /// </summary>
    Trouble ServerGone(Random dice) => new("server gone", StopServer, StartServerAgain);

    /// <summary>The server forgets all that it hadn't saved yet.</summary>
    Trouble ServerCrashes(Random dice)
    {
        string[] files = [];
        byte[][] contents = [];
        return new("server crashes", () =>
        {
            // Copied before StopServer, as stopping may still save something. The -shm file is
            // left out because SQLite rebuilds it from the -wal file.
            files = [.. Directory.GetFiles(Folders.Home, "server.db*")
                .Where(static file => !file.EndsWith("-shm", StringComparison.Ordinal))];
            contents = [.. files.Select(File.ReadAllBytes)];
            StopServer();
            // Files that appeared since the copy must go too, or they would be mixed with the
            // older state.
            foreach (string file in Directory.GetFiles(Folders.Home, "server.db*")) File.Delete(file);
            for (int i = 0; i < files.Length; i++) File.WriteAllBytes(files[i], contents[i]);
        }, StartServerAgain);
    }

    /// <summary>Every reply comes, but late.</summary>
    Trouble SlowLine(Random dice)
    {
        int seconds = dice.Next(1, 4);
        return new($"every reply {seconds} s late", () => Server.Faults.Delay = seconds, () => Server.Faults.Delay = 0);
    }

    // ---- the game

    /// <summary>The game ends in the middle of whatever it does: it tells the server nothing more, and only saved settings are
    /// left.</summary>
    static Trouble GameKilled(Random dice) => new("game killed", static () =>
    {
        // Opened anew before the restart, so that values which were set but not saved are gone.
        Preferences.Open(SettingsFile);
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1);
        StartObject.Restart();
    });

    // ---- files

    Trouble OwnFile(Random dice)
    {
        string[] files = [.. Directory.GetFiles(Folders.Home, "*", SearchOption.AllDirectories)
            .Where(static file => !Path.GetFileName(file).StartsWith("server.db", StringComparison.Ordinal))];
        // Falls back to a packed file, so that a trouble comes in any case.
        if (files is []) return PackedFile(dice); // nothing was saved yet
        string file = dice.GetItems(files, 1)[0];
        return Damage(dice, file, File.ReadAllBytes(file));
    }

    Trouble PackedFile(Random dice)
    {
        string[] files = [.. Directory.GetFiles(Folders.Content, "*", SearchOption.AllDirectories)];
        string file = Content.Own(Path.GetRelativePath(Folders.Content, dice.GetItems(files, 1)[0]));
        return Damage(dice, file, File.ReadAllBytes(file));
    }

    /// <summary>
    /// Takes the content as an argument because Begin deletes the file before it writes the damaged
    /// version. Kind 0 writes nothing, so the file stays missing.
    /// </summary>
    Trouble Damage(Random dice, string file, byte[] content)
    {
        int kind = dice.Next(4);
        bool restarts = dice.Next(2) == 0;
        return new($"{Kinds[kind]} {Path.GetRelativePath(Folders.Content, file)}{(restarts ? ", then a restart" : "")}", () =>
        {
            _damaged.Add(file);
            // Deleting first matters if the path is a link: writing would go through to its
            // target, outside the player's folder.
            File.Delete(file);
            if (kind == 1) File.WriteAllBytes(file, []);
            if (kind == 2) File.WriteAllBytes(file, content[..(content.Length / 2)]);
            // The cast keeps the low eight bits: 100 becomes 703 and then 191. No byte maps to
            // itself, so nothing of the content survives.
            if (kind == 3) File.WriteAllBytes(file, [.. content.Select(static letter => (byte)(letter * 7 + 3))]);
            if (restarts) EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
        });
    }

    /// <summary>Neither the game nor the server has room to save anything.</summary>
    Trouble FullDisk(Random dice) => new("full disk", () =>
    {
        // Writing to /dev/full fails for lack of space, and so does a save that goes through this
        // name. The link has to be removed in End.
        File.CreateSymbolicLink(SettingsFile + ".new", "/dev/full");
        Preferences.Set("something", dice.Next());
        Server.World.IsDiskFull = true;
    }, () =>
    {
        File.Delete(SettingsFile + ".new");
        Server.World.IsDiskFull = false;
    });

    // ---- the window and the clock

    static Trouble WindowChanges(Random dice)
    {
        // A new size stays for the rest of the test, while a hidden window is shown again in End.
        if (dice.Next(2) == 0)
        {
            var (width, height) = dice.GetItems([(640, 360), (3440, 1440), (1024, 768), (1920, 1080), (800, 1400)], 1)[0];
            return new($"window of {width} x {height}", () => Screen.Set(width, height));
        }
        return new("hidden window", static () => Loop.RaisePause(true), static () => Loop.RaisePause(false));
    }

    Trouble ClockJumps(Random dice)
    {
        // The exponent runs from -2 to 2 and the sign is drawn apart, so jumps range from 0.01
        // hours, which is 36 seconds, to 100 hours either way. Sleep uses the absolute value, as
        // it can only move time forward. Nothing sets the clocks back, so two jumps in one test
        // add up.
        double hours = Math.Pow(10, dice.Next(-2, 3)) * (dice.Next(2) * 2 - 1);
        return dice.Next(3) switch
        {
            0 => new($"the machine slept for {Math.Abs(hours)} hours", () => Time.Now += TimeSpan.FromHours(Math.Abs(hours))),
            1 => new($"this machine's clock jumps by {hours} hours", () => Wall.Wrong += TimeSpan.FromHours(hours)),
            _ => new($"the server's clock jumps by {hours} hours", () => Server.World.Ahead += TimeSpan.FromHours(hours))
        };
    }
}
