using System.Collections;

namespace Town;

/// <summary>
/// Somebody who comes back every day for some minutes. The first hour he plays as a newcomer does. After that he looks what tasks, sites,
/// customers and ships want, sets fields and workshops to it, and hands over what is there. For that he asks the game's own modules
/// instead of its windows; the time that a hand needs passes all the same.
/// </summary>
/// <param name="pace">How slow his hands are: 1 for quick ones.</param>
public sealed partial class Regular(float pace, Regular.Diary today)
{
    const int FIRST_TASK = 1001, LAST_OF_HOUR = 1030, HOME = 1, ENOUGH = 6;

    /// <summary>How long nothing may have come between before he goes on.</summary>
    const float AT_WORK = 0.2f;

    readonly Newcomer _hands = new(static _ => Nothing());

    /// <summary>What didn't work in this visit: nobody tries that again and again.</summary>
    readonly HashSet<string> _refused = [];

    Dictionary<int, int> _saved = [];

    double _rested;

    /// <summary>A day of his: what was new, how often he did each thing, and for how many seconds he waited for what.</summary>
    public sealed class Diary
    {
        public List<string> News { get; } = [];
        public Dictionary<string, int> Counts { get; } = [];
        public Dictionary<string, float> Waits { get; } = [];

        /// <summary>Seconds that went into each thing, looking for it and its stories included.</summary>
        public Dictionary<string, double> Spent { get; } = [];

        string _doing = "";
        double _since;

        /// <summary>What each cause has brought or taken, by what was paid with.</summary>
        public Dictionary<(string Finance, string Cause), int> Purse { get; } = [];

        internal void Note(RespFinanceUpdate update)
        {
            foreach (var change in update.finances)
                Purse[(change.financeId, update.eventType)] = Purse.GetValueOrDefault((change.financeId, update.eventType)) + change.change;
        }

        public void Count(string what) => Counts[_doing = what] = Counts.GetValueOrDefault(what) + 1;

        /// <summary>A deed is over.</summary>
        internal void TakeTime()
        {
            if (_since > 0) Spent[_doing] = Spent.GetValueOrDefault(_doing) + Clock.Time - _since;
            (_doing, _since) = ("else", Clock.Time);
        }
    }

    static MapManager Map => MapManager.Instance;

    static TaskDataManager Tasks => TaskDataManager.Instance;

    static int Gold => ZOZire.moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY);

    static int Gems => ZOZire.moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY);

    static int Level => PlayerDataManager.Instance.Player!.Level;

    static int Owned(int item) => item > 2000000 ? ZOZire.moduleItem.GetStockCount(item) : BagDataManager.Instance.GetItemCountById(item);

    /// <summary>Until his time is over: then the game ends, whatever he is doing.</summary>
    public IEnumerator Visit()
    {
        ZOZire.moduleNet.RegistHandler("financeUpdate", news => today.Note(Json.Read<RespFinanceUpdate>(news)!));
        // His last visit ended in the middle of a dream.
        if (Hill.GetMapBuffList() is { Length: > 0 }) yield return Hill.GuildMineSelectBuffForMap(0).AsEnum();
        yield return _hands.Listen();
        if (MapManager.CurMapId != HOME) yield return Shortcut.ToMap(HOME);
        while (true)
        {
            today.TakeTime();
            yield return _hands.Listen(AT_WORK);
            if (GUIManager.Instance.GetLayoutData(LayoutType.TaskView)?.LayoutIntance is TaskView { isShow: true } list) list.Hide();
            int[] hour = [.. Enumerable.Range(FIRST_TASK, LAST_OF_HOUR - FIRST_TASK + 1).Where(static task => !Newcomer.IsClaimed(task))];
            int task = Array.Find(hour, Tasks.IsHaveMainTask);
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

    /// <summary>He does something that takes his hands so many seconds.</summary>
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
            : ZOZire.moduleUser.GetStamina() < 3 && missing.Exists(static item => item < 1100) ? "pep"
            : UtilsFunc.I18n(ZOZire.moduleTpl.GetItemTpl(first)?.nameId ?? $"{first}");
        today.Count("wait");
        today.Waits[reason] = today.Waits.GetValueOrDefault(reason) + LOOKS;
        yield return Wait.Seconds(LOOKS);
    }
}
