using System.Globalization;
using Town.Server;

namespace Town.Tests;

/// <summary>For "./bench fortnight": people of three kinds play for 14 days, or as many as DAYS says. Between their visits the clock is
/// moved on. Each day has a row that says how they fared.</summary>
public sealed class FortnightTests : RandomGame
{
    const int SECONDS = 10 * 60, AFTER_FIRST_HOUR = 9;

    /// <summary>Lengths of a frame in seconds. Taps on the screen need shorter frames than calls to the game's modules, which replace them
    /// later. Frames longer than the game allows would cost half of the playing time.</summary>
    const float SHORT = 1 / 15f, LONG = Clock.LongestFrame;

    /// <summary>How the names of the deeds begin that the table counts.</summary>
    static readonly string[] Told = ["order", "ferry", "crate", "present", "letter", "job", "stall", "trade", "market", "trip", "pages",
        "garden", "into", "yawn", "help", "kept", "row", "cheese", "well", "feathers", "clovers", "cannon", "shovel", "glass", "wires",
        "jars", "cake", "hush", "pillow"];

    static int Days => int.Parse(Environment.GetEnvironmentVariable("DAYS") ?? "14", CultureInfo.InvariantCulture);

    [Fact(Explicit = true)]
    public void Quick_player() => Play(1.2f, 7.5, 10, 12.5, 16, 19, 21.5);

    [Fact(Explicit = true)]
    public void Normal_player() => Play(1.6f, 8, 13, 20);

    [Fact(Explicit = true)]
    public void Lazy_player() => Play(1.6f, 20);

    /// <param name="hours">The hours at which the player comes each day.</param>
    void Play(float pace, params double[] hours)
    {
        AppContext.SetData(QMConfig.ACCOUNT, Environment.GetEnvironmentVariable("WHO") ?? "new");
        FrameTime = SHORT;
        var midnight = Server.World.Time.Date.AddDays(1);
        int first = Environment.GetEnvironmentVariable("FROM") is { } from ? GoOnFrom(from) : 0;
        Start();
        for (int day = first, level = 1, garden = 1; day < Days; day++)
        {
            var diary = new Regular.Diary();
            foreach (double hour in hours)
            {
                Server.World.Ahead += midnight.AddDays(day).AddHours(hour) - Server.World.Time;
                EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
                Step(2);
                Until(static () => IsOnMap, 90);
                FrameTime = Account.Record.level < AFTER_FIRST_HOUR ? SHORT : LONG;
                var visit = CoroutineManager.instance!.StartRoutine(new Regular(pace, diary).Visit());
                for (int second = 0; second < SECONDS; second++) Pass(second);
                if (visit.IsOver) diary.News.Add($"STUCK {visit.Task.Exception?.InnerException}");
            }
            if (Account.Record.level > level) diary.News.Insert(0, $"level {level = Account.Record.level}");
            if (moduleGarden.GetGardenMaxLevel() > garden) diary.News.Add($"garden level {garden = moduleGarden.GetGardenMaxLevel()}");
            Report(day + 1, diary);
            if (Environment.GetEnvironmentVariable("KEEP") is { } keep) Keep($"{keep}/day-{day + 1}");
        }
        foreach (string error in Errors.Distinct()) Console.WriteLine($"fortnight: ERROR {error}");
        Errors.Clear(); // they stand below the table
    }

    /// <summary>Plays one second. One neighbour after the other also lives on.</summary>
    void Pass(int second)
    {
        HabitAttribute.Run(Townspeople.Neighbour(Server.World, second % Townspeople.NeighbourCount));
        Step((int)MathF.Round(1 / FrameTime));
    }

    /// <summary>With "KEEP=FOLDER", saves the end of each day there. "FROM=FOLDER/day-9" plays on from the tenth day.</summary>
    void Keep(string folder)
    {
        Preferences.Save();
        Copy(Folders.Home, folder);
    }

    int GoOnFrom(string day)
    {
        StopServer();
        Copy(day, Folders.Home);
        StartServerAgain();
        Preferences.Open(SettingsFile);
        return int.Parse(day.Split('-')[^1], CultureInfo.InvariantCulture);
    }

    static void Copy(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (string file in Directory.GetFiles(from).Where(static file => !file.EndsWith("-shm", StringComparison.Ordinal)))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)), overwrite: true);
    }

    void Report(int day, Regular.Diary diary)
    {
        string news = string.Join(", ",
            diary.News.CountBy(static one => one).Select(static one => one.Value > 1 ? $"{one.Value} {one.Key}" : one.Key));
        string deeds = string.Join(", ",
            diary.Counts.Where(static one => Array.Exists(Told, one.Key.StartsWith)).Select(static one => $"{one.Value} {one.Key}"));
        string waits = string.Join(", ", diary.Waits.Where(static one => one.Value >= 30).OrderByDescending(static one => one.Value).Take(4)
            .Select(static one => $"{one.Value / 60:F1} min for {one.Key}"));
        string spent = string.Join(", ", diary.Spent.Where(static one => one.Value >= 20).OrderByDescending(static one => one.Value)
            .Select(static one => $"{one.Value / 60:F1} {one.Key}"));
        string open = string.Join(", ", from task in TaskDataManager.Instance.GetMainTaskList(0)
            from goal in TaskDataManager.Instance.GetSubTaskByMainTaskID(task)
            where !goal.IsFinish
            select $"{task.Id}: {goal.CurrentProgress}");
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY), gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        Console.WriteLine($"fortnight: {day,2} | {Account.Record.level,2} | {gold,5} | {gems,3} | {Account.Record.stamina,3} | {(news == "" ? "nothing new" : news)} | {deeds} | {waits} | minutes {spent} | open {open} | gold {Purse(diary, QMConfig.PRICE_TYPE_MONEY)} | gems {Purse(diary, QMConfig.PRICE_TYPE_SUPERMONEY)}");
    }

    /// <summary>Returns what brought or cost the most.</summary>
    static string Purse(Regular.Diary diary, string finance) =>
        string.Join(", ",
            diary.Purse.Where(line => line.Key.Finance == finance && line.Value != 0).OrderByDescending(static line => Math.Abs(line.Value))
                .Take(8).Select(static line => $"{line.Value:+0;-0} {line.Key.Cause}"));
}
