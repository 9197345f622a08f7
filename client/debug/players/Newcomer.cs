using System.Collections;

namespace Town;

/// <summary>
/// A simulated player in the first hour: does what fingers show, opens the list of tasks, presses the go button, and works at whatever it
/// points out. Missing goods are looked for where the game says that they come from. Everything is done with a hand on the screen.
/// </summary>
sealed partial class Newcomer(Func<string, IEnumerator> picture)
{
    const float LOOKS = 0.6f, READS = 1.2f;

    /// <summary>How many goods are put into a queue at a time.</summary>
    const int QUEUE = 3;

    readonly HashSet<string> _seen = [];
    int _task;
    float _idle;

    static GUIManager Windows => GUIManager.Instance;

    static MapManager Map => MapManager.Instance;

    static StoryDataManager Stories => StoryDataManager.Instance;

    static TaskDataManager TaskLists => TaskDataManager.Instance;

    static int Owned(int item) => BagDataManager.Instance.GetItemCountById(item);

    static T? Open<T>() where T : LayoutBase =>
        Windows.GetLayoutData(Enum.Parse<LayoutType>(typeof(T).Name))?.LayoutIntance is T { isShow: true } window ? window : null;

    /// <summary>Whether the reward of a task has been claimed. Without a connection nobody knows, so the answer is no.</summary>
    public static bool IsClaimed(int task) =>
        Open<ReconnectView>() is null && TaskLists.IsFinishMainTask(task) && !TaskLists.IsHaveMainTask(task);

    /// <summary>Works at a task until its reward has been claimed.</summary>
    public IEnumerator Do(int task)
    {
        double begin = Clock.Time;
        _task = task;
        _idle = 0;
        while (!IsClaimed(task))
        {
            yield return Listen();
            if (IsClaimed(task)) break;
            if (Open<TaskView>() is { } list) yield return Choose(list, task);
            else if (Scene.Find("btn_task") is { Active: true } button) yield return Press(button);
            else yield return FingerFollower.Act();
        }
        yield return Listen();
        var player = PlayerDataManager.Instance.Player!;
        Console.WriteLine($"hour: {task} at {Clock.Time / 60:F1} min, took {Clock.Time - begin:F0} s, idle {_idle:F0} s, "
            + $"level {player.Level}, gold {moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY)}, pep {moduleUser.GetStamina()}");
    }

    IEnumerator Choose(TaskView list, int task)
    {
        yield return Wait.Seconds(LOOKS);
        if (!list.isShow || Windows.IsBusy) yield break;
        if (list.obj_sub.Active) // read what there is to do, and go there
        {
            yield return Show("card");
            var goal = list.obj_sub.All<TaskSubCondition>().Find(static goal => goal.Node.Active && goal.CanGo);
            var goals = TaskLists.GetSubTaskByMainTaskID(list.main_task_list.Find(one => one.Id == task)!);
            var next = goals.Find(static one => !one.IsFinish);
            if (goal is null || next is null)
            {
                yield return Press(list.btn_back_to_main);
                yield break;
            }
            yield return Press(goal.btn_help);
            yield return Wait.Seconds(2);
            yield return Show($"there-{next.Id}");
            if (Open<ChapterView>() is not null)
            {
                yield return Travel();
                yield break;
            }
            yield return Work(moduleTpl.GetTaskSubTpl(next.ConfigId)!, next);
            yield break;
        }
        var card = list.gv_main_list.Node.All<TaskMainItem>()
            .Find(card => card.Node.Active && card.TaskIndex < list.main_task_list.Count && list.main_task_list[card.TaskIndex].Id == task);
        if (card is null) throw new InvalidOperationException($"task {task} isn't in the list of tasks");
        bool isDone = card.btn_claim.ActiveSelf;
        if (isDone) yield return Show("thanks");
        yield return Press(card.Node.Find("btn_click")!);
        yield return Wait.Seconds(isDone ? 2 : LOOKS);
    }

    // ---- whatever comes between

    /// <summary>Listens to stories, follows fingers and closes windows that have come up, until only the town is left,
    /// or the list of tasks.</summary>
    public IEnumerator Listen(float calm = 0.7f)
    {
        for (float quiet = 0; quiet < calm;)
        {
            if (Stories.IsCurrentStoryPlaying())
            {
                quiet = 0;
                if (Stories.GetCurrentStory()?.GetCurrentTrigger() is { } step && Stories.GetCurrentStoryConfig() is { } row
                    && !_seen.Contains(NameOf(row, step)))
                {
                    yield return Wait.Seconds(READS);
                    yield return Show(NameOf(row, step));
                }
                if (Open<BuildBuildingsView>() is { is_open_animate: false } site && site.btnBuild.Active)
                    yield return Press(site.btnBuild);
                else yield return FingerFollower.Act();
            }
            else if (Windows.IsBusy || Windows.IsHaveOpenAnimteLayout() || TaskView.IsPaying || Open<ClaimRewardsView>() is not null
                    || Open<ReconnectView>() is not null)
                quiet = 0;
            else if (Others.Any())
            {
                quiet = 0;
                yield return PutAway();
            }
            quiet += 0.1f;
            yield return Wait.Seconds(0.1f);
        }
    }

    static string NameOf(TplStory story, StoryTrigger step) => $"story-{story.id}-{step.Node.Name.Replace(' ', '-')}";

    /// <summary>What is open besides the menu and the list of tasks.</summary>
    static IEnumerable<LayoutType> Others =>
        Enum.GetValues<LayoutType>().Where(static type => type != LayoutType.TaskView && !GUIManager.AllMainMenuViews.Contains(type)
            && Windows.GetLayoutData(type)?.LayoutIntance is { isShow: true });

    IEnumerator PutAway()
    {
        if (Open<BuildPartUnlockView>() is { } part) yield return Press(part.btnOK); // it may lie over the next
        else if (Open<LevelUpView>() is { } level)
        {
            yield return Show($"level-{PlayerDataManager.Instance.Player!.Level}");
            yield return Press(level.btnClose);
        }
        else if (Open<LoginRewardView>() is { } gift)
        {
            foreach (string button in (string[])["obj_gift", "btn_claim", "obj_close_btn"])
                if (Scene.Find(button) is { Active: true } node && node.IsBelow(gift.Node))
                {
                    yield return Press(node);
                    yield return Wait.Seconds(2);
                }
        }
        else if (Open<RateView>() is { } question) yield return Press(question.btnLater);
        else if (Open<BuildBuildingsView>() is { btnBuild.Active: true } site) yield return Press(site.btnBuild);
        else if (Open<GuildMineSelectRecycleView>() is { } finds)
            yield return Press(finds.btn_select.Active ? finds.btn_select : finds.btn_next);
        else if (Open<ConfirmView>() is { btn_cancel.Active: false } note) yield return Press(note.btn_ok);
        else
        {
            yield return Show($"window-{string.Join('-', Others)}");
            if (Windows.Banners.Any()) Open<TaskView>()?.Hide(); // they make way for it until then
            else Input.FeedEscape();
        }
        yield return Wait.Seconds(LOOKS);
    }

    IEnumerator Show(string name) => _seen.Add(name) ? picture($"{_task}-{_seen.Count:D2}-{name}") : Nothing();

    static IEnumerator Nothing()
    {
        yield break;
    }

    IEnumerator Idle(float seconds)
    {
        _idle += seconds;
        yield return Wait.Seconds(seconds);
    }

    static IEnumerator Press(Node node)
    {
        if (Hand.PlaceOf(node) is { } at) yield return Hand.Press(at, at);
        yield return Wait.Seconds(0.2f);
    }
}
