using System.Collections;

namespace Town.Tests;

/// <summary>
/// A simulated player who comes back every day for some minutes, and plays the first hour like a <see cref="Newcomer"/>. After that, fields
/// and workshops produce what tasks, sites, customers and ships want, and what is ready is handed over.
/// This asks the game's own modules instead of its windows, but takes as long as a hand would need.
/// </summary>
/// <param name="pace">How slow the player's hands are: 1 for quick ones.</param>
public sealed partial class Regular(float pace, Regular.Diary today)
{
    const int FIRST_TASK = 1001, LAST_OF_HOUR = 1030, HOME = 1, ENOUGH = 6;

    /// <summary>Seconds without an interruption before the player goes on.</summary>
    const float AT_WORK = 0.2f;

    readonly Newcomer _hands = new(static _ => Nothing());

    /// <summary>What didn't work in this visit, so that it isn't tried again and again.</summary>
    readonly HashSet<string> _refused = [];

    Dictionary<int, int> _saved = [];

    double _rested;

    /// <summary>The record of a day: what was new, how often each thing was done, and how many seconds were spent
    /// waiting for what.</summary>
    public sealed class Diary
    {
        public List<string> News { get; } = [];
        public Dictionary<string, int> Counts { get; } = [];
        public Dictionary<string, float> Waits { get; } = [];

        /// <summary>Seconds that went into each thing, looking for it and its stories included.</summary>
        public Dictionary<string, double> Spent { get; } = [];

        string _doing = "";
        double _since;

        /// <summary>How much each cause has brought or taken, by currency.</summary>
        public Dictionary<(string Finance, string Cause), int> Purse { get; } = [];

        internal void Note(RespFinanceUpdate update)
        {
            foreach (var change in update.finances)
                Purse[(change.financeId, update.eventType)] = Purse.GetValueOrDefault((change.financeId, update.eventType)) + change.change;
        }

        public void Count(string what) => Counts[_doing = what] = Counts.GetValueOrDefault(what) + 1;

        /// <summary>Notes how long the last deed took.</summary>
        internal void TakeTime()
        {
            if (_since > 0) Spent[_doing] = Spent.GetValueOrDefault(_doing) + Clock.Time - _since;
            _doing = "else";
            _since = Clock.Time;
        }
    }

    static MapManager Map => MapManager.Instance;

    static TaskDataManager TaskLists => TaskDataManager.Instance;

    static int Gold => moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY);

    static int Gems => moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY);

    static int Level => PlayerDataManager.Instance.Player!.Level;

    static int Owned(int item) => item > 2000000 ? moduleItem.GetStockCount(item) : BagDataManager.Instance.GetItemCountById(item);

    /// <summary>Plays until the time is over: then the game ends, whatever is being done.</summary>
    public IEnumerator Visit()
    {
        moduleNet.RegistHandler("financeUpdate", news => today.Note(Json.Read<RespFinanceUpdate>(news)!));
        // The last visit ended in the middle of a run through the guild mine.
        if (moduleGuildMine.GetMapBuffList() is { Length: > 0 }) yield return moduleGuildMine.GuildMineSelectBuffForMap(0).AsEnum();
        yield return _hands.Listen();
        if (MapManager.CurMapId != HOME) yield return Shortcut.ToMap(HOME);
        while (true)
        {
            today.TakeTime();
            yield return _hands.Listen(AT_WORK);
            if (GUIManager.Instance.GetLayoutData(LayoutType.TaskView)?.LayoutIntance is TaskView { isShow: true } list) list.Hide();
            int[] hour = [.. Enumerable.Range(FIRST_TASK, LAST_OF_HOUR - FIRST_TASK + 1).Where(static task => !Newcomer.IsClaimed(task))];
            int task = Array.Find(hour, TaskLists.IsHaveMainTask);
            if (hour is []) yield return Next();
            else if (task == 0) yield return Wait.Seconds(1); // the next one is on its way
            else
            {
                yield return _hands.Do(task);
                today.News.Add($"task {task}");
            }
        }
    }

    IEnumerator Next()
    {
        _saved = Save();
        var deed = TakeGift() ?? TakePart() ?? OpenChest() ?? TendGarden() ?? HandIn() ?? HandInSets() ?? Collect() ?? Feed() ?? KeepWish()
            ?? Deliver() ?? LoadFerry() ?? LoadFreighter() ?? Build() ?? Yawn() ?? Improve() ?? MeetOthers();
        if (deed is not null) return deed;
        (int, int)[] tasks = [.. Urgent(Projects())];
        var urgent = Lack(tasks);
        var missing = Lack(tasks.Concat(Others()));
        return Gather(urgent) ?? Travel(urgent) ?? Work(missing) ?? Sow(missing) ?? Dream() ?? LookForPages() ?? TryLuck() ?? PlayGames()
            ?? Gather(missing) ?? Travel(missing) ?? WorkAhead() ?? Clear() ?? Idle(missing);
    }

    static IEnumerator Nothing()
    {
        yield break;
    }

    /// <summary>Does something that would take a player's hands this many seconds. What has failed before isn't tried again.</summary>
    IEnumerator? Try(string what, float seconds, Func<Task> ask)
    {
        if (_refused.Contains(what)) return null;
        return Act();

        IEnumerator Act()
        {
            var work = ask();
            yield return work.AsEnum();
            if (work.GetType().GetProperty("Result")?.GetValue(work) is null or false)
            {
                _refused.Add(what);
                today.News.Add($"REFUSED {what}");
            }
            else today.Count(what.Split(' ')[0]);
            yield return Wait.Seconds(seconds * pace);
        }
    }

    IEnumerator Idle(List<int> missing)
    {
        const float LOOKS = 3;
        string reason = missing is not [var first, ..] ? "anything to do"
            : moduleUser.GetStamina() < 3 && missing.Exists(static item => item < 1100) ? "pep"
            : UtilsFunc.I18n(moduleTpl.GetItemTpl(first)?.nameId ?? $"{first}");
        today.Count("wait");
        today.Waits[reason] = today.Waits.GetValueOrDefault(reason) + LOOKS;
        yield return Wait.Seconds(LOOKS);
    }
}
