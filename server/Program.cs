using System.Diagnostics;
using System.Runtime.InteropServices;
using Town.Server;

string? home = Argument("--home");
if (home is null)
{
    Console.WriteLine("Town.Server --home DIR [--port N] [--http-port N] [--content DIR] [--testers]   (port 0 takes a free one; testers may move its clock)");
    return 1;
}
using var door = Doorkeeper.Enter(home, out int otherPort);
if (door is null)
{
    if (otherPort > 0) Console.WriteLine($"http-port {otherPort}"); // whoever wants to play here joins that one
    else Console.Error.WriteLine($"Another game uses {home} and doesn't say where it plays. End it, then try again.");
    return otherPort > 0 ? 0 : 1;
}
await using var server = await GameServer.Start(new(home, int.Parse(Argument("--port") ?? "7001"), int.Parse(Argument("--http-port") ?? "7000"))
{
    Content = Argument("--content") ?? ".packed",
    ForTesters = args.Contains("--testers"),
    HasHabits = true,
    Log = new ServerLog(home).Write
});
door.Say(server.HttpPort);
Console.WriteLine($"port {server.Port}\nhttp-port {server.HttpPort}");
await Task.WhenAny(server.WaitForEnd(), EndOfParent());
while (server.IsPlayed) await Task.Delay(TimeSpan.FromSeconds(1), TimeProvider.System); // somebody else has joined
return 0;

string? Argument(string name) => Array.IndexOf(args, name) is >= 0 and int place && place + 1 < args.Length ? args[place + 1] : null;

// Whoever starts a game of his own never has to stop its server.
static Task EndOfParent()
{
    if (OperatingSystem.IsWindows() || Parent() <= 1) return new TaskCompletionSource().Task;
    try { return Process.GetProcessById(Parent()).WaitForExitAsync(); }
    catch (ArgumentException) { return Task.CompletedTask; }
}

[DllImport("libc", EntryPoint = "getppid")]
static extern int Parent();
