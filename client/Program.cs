using System.Globalization;
using System.Text;
using Town;

// Started by ./play, which explains the options and prepares everything.
string? Option(string name) => Array.IndexOf(args, "--" + name) is >= 0 and int at && at + 1 < args.Length ? args[at + 1] : null;

Console.OutputEncoding = Encoding.UTF8; // half of the log is Chinese, which not every system's console expects
Clock.Source = new MachineClock();
Folders.Set(Option("content"), Option("home"));
AppContext.SetData(QMConfig.PLATFORM_PORT, Option("http-port"));
AppContext.SetData(QMConfig.ACCOUNT, Option("account"));
Preferences.Open(Path.Combine(Folders.Home, $"settings{Option("account")}.json"));
int[]? size = Option("size")?.Split('x').Select(static side => int.Parse(side, CultureInfo.InvariantCulture)).ToArray();

// Everything goes into the file; the terminal only needs to show what is wrong.
Log.Keep = new LogFile(Path.Combine(Folders.Home, $"client{Option("account")}.log")).Write;
Log.Least = LogKind.Error;
LogHistory.Begin();
MainThread.Enter();
using var window = new Window("Town", size is [var width, var height] ? (width, height) : null);
FirstScene.Build();
if (Option("tour") is { } tour)
{
    Luck.Source = Rehearsal.Dice();
    Tour.Start(tour, Option("pictures"));
}
window.Run();
return Tour.HasFailed ? 1 : 0;
