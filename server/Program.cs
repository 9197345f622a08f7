using System.Diagnostics;
using System.Runtime.InteropServices;
using Town;
using Town.Server;

const int PATIENCE = 300; // tenths of a second

string? home = Argument("--home");
if (home is null)
{
    Console.WriteLine("Town.Server --home DIR [--port N] [--http-port N] [--content DIR] [--testers] [--tour]   (port 0 takes a free one; testers may move its clock; a tour always finds the same town)");
    return 1;
}
bool isTour = args.Contains("--tour");
var second = TimeSpan.FromSeconds(1);
var end = EndOfParent();
var entered = Doorkeeper.Enter(home, out int otherPort);
for (int i = 0; i < PATIENCE && entered is null && otherPort == 0; i++) // the other server is just starting, or just ending
{
    await Task.Delay(second / 10, TimeProvider.System);
    entered = Doorkeeper.Enter(home, out otherPort);
}
if (entered is null)
{
    if (otherPort == 0)
    {
        Console.Error.WriteLine($"Another game is using {home}, but can't be joined. End it, then try again.");
        return 1;
    }
    // The game that started this server joins the other one, which goes on until that game ends. If it crashes, this one takes its place.
    using (Doorkeeper.Join(home))
    {
        Console.WriteLine($"http-port {otherPort}");
        while (end is { IsCompleted: false } && (entered = Doorkeeper.Enter(home, out _)) is null)
            await Task.WhenAny(end, Task.Delay(second, TimeProvider.System));
    }
    if (entered is null) return 0;
}
using var door = entered;
await using var server = await Start(new(home, int.Parse(Argument("--port") ?? "7001"),
    otherPort > 0 ? otherPort : int.Parse(Argument("--http-port") ?? "7000"))
    {
        Content = Argument("--content") ?? ".packed",
        Clock = isTour ? new Rehearsal.Clock() : new MachineClock(),
        Dice = isTour ? Rehearsal.Dice() : null,
        ForTesters = args.Contains("--testers"),
        HasHabits = !isTour,
        Log = new LogFile(Path.Combine(home, "server.log")).Write
    });
_ = LeaveWord();
Console.WriteLine($"port {server.Port}\nhttp-port {server.HttpPort}");
var stopped = server.WaitForEnd(); // by the system
await Task.WhenAny(stopped, end ?? stopped);
while (!stopped.IsCompleted && (server.IsPlayed || door.HasGuests)) // others who have joined play on
    await Task.Delay(second, TimeProvider.System);
return 0;

string? Argument(string name) => Array.IndexOf(args, name) is >= 0 and int index && index + 1 < args.Length ? args[index + 1] : null;

static async Task<GameServer> Start(ServerOptions options)
{
    try { return await GameServer.Start(options); }
    catch (Exception failure) when (failure is IOException or Microsoft.Data.Sqlite.SqliteException)
    {
        Console.Error.WriteLine($"The town in {options.Home} can't be opened. Is the disk full? {failure.Message}");
        Environment.Exit(1);
        throw;
    }
}

// Writes down the port as soon as the disk has room. Until then nobody else can join, but the player who started the server can play.
async Task LeaveWord()
{
    while (!door.WritePort(server.HttpPort)) await Task.Delay(second, TimeProvider.System);
}

// Completes when the game that started this server ends, so that players never have to stop it. Null: no game started it.
static Task? EndOfParent()
{
    if (OperatingSystem.IsWindows() || Parent() <= 1) return null;
    try { return Process.GetProcessById(Parent()).WaitForExitAsync(); }
    catch (ArgumentException) { return Task.CompletedTask; }
}

[DllImport("libc", EntryPoint = "getppid")]
static extern int Parent();
