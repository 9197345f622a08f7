using System.Diagnostics;
using System.Runtime.InteropServices;
using Town.Server;

string? home = Argument("--home");
if (home is null)
{
    Console.WriteLine("Town.Server --home DIR [--port N] [--http-port N] [--content DIR]   (port 0 takes a free one)");
    return 1;
}
await using var server = await GameServer.Start(new(home, int.Parse(Argument("--port") ?? "7001"), int.Parse(Argument("--http-port") ?? "7000"))
{
    Content = Argument("--content") ?? ".packed"
});
Console.WriteLine($"port {server.Port}\nhttp-port {server.HttpPort}");
await Task.WhenAny(server.WaitForEnd(), EndOfParent());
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
