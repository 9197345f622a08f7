using System.Collections;

namespace Town;

// The task button: what is new, what is done, and a nudge when nobody looks at it.
public partial class MainMenuView
{
    const int NEW = 1, DONE = 2, ARROW = 3;
    const float WOBBLE_PAUSE = 30, TIP = 2, TIP_GROWS = 0.2f, TIP_GONE = 0.5f, ARROW_SHOWS = 5, SOON = 0.1f;

    public Node btn_task, obj_task_default, obj_task_event, obj_task_new, obj_task_done, tips_task, obj_task_tips_room, arrow_task;
    public Text lbl_task_tips;

    /// <summary>The kind of news that still has to be told, for example after a story; 0 for none.</summary>
    int taskNewTypeCache;

    Sequence? seq;
    Routine? _taskTip;

    static bool IsTaskButtonKnown => IsTold(Settings.TaskBtnAnimOpen);

    void ListenForTasks()
    {
        Listen(EventConfig.TASK_INFO_UPDATE, news =>
        {
            ShowTaskBadges();
            if (news is [int kind and not 0, ..]) taskNewTypeCache = kind; // other news, without a kind, may follow in the same moment
            SayTaskNews();
        });
        Listen(EventConfig.HIDE_ARROW_TASK, _ => ShowTaskArrow(false));
        Listen(moduleStory, ModuleStory.EVENT_STORY_END, SayTaskNews);
    }

    void ShowTaskButton()
    {
        ShowTaskTips(false);
        ShowTaskArrow(false);
        SayTaskNews();
    }

    void ShowTaskBadges()
    {
        bool isRift = moduleRift.IsRiftMap(moduleMap.curMapId);
        obj_task_default.SetActive(!isRift);
        obj_task_event.SetActive(isRift);
        obj_task_done.SetActive(IsTaskButtonKnown && TaskDataManager.Instance.IsDoneTask());
        obj_task_new.SetActive(IsTaskButtonKnown && TaskDataManager.Instance.IsNewTask());
    }

    /// <summary>Tells the news a little later: it may have begun a story, which goes first.</summary>
    void SayTaskNews() => TimerManager.Instance.DelayCallFunc(_ =>
    {
        if (!isShow || taskNewTypeCache == 0 || StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        int kind = taskNewTypeCache;
        taskNewTypeCache = 0;
        if (kind == DONE && !TaskDataManager.Instance.IsDoneTask()) return; // collected meanwhile
        ShowTaskTipAnim(kind);
    }, SOON);

    void ShowTaskTipAnim(int kind)
    {
        _taskTip?.Stop();
        ShowTaskTips(kind != ARROW && IsTaskButtonKnown);
        ShowTaskArrow(kind == ARROW && IsTaskButtonKnown);
        lbl_task_tips.Value = UtilsFunc.I18n(kind == DONE ? "button.complete.1" : "ui.new.title");
        WobbleTaskButton();
        if (Node.Active) _taskTip = StartRoutine(kind == ARROW ? HideTaskArrow() : HideTaskTips());
    }

    void ShowTaskTips(bool isShown)
    {
        tips_task.SetActive(isShown);
        obj_task_tips_room.SetActive(isShown);
    }

    IEnumerator HideTaskTips()
    {
        tips_task.LocalScale = Vector3.Zero;
        tips_task.Scale(1, TIP_GROWS).SetEase(Ease.OutBack);
        yield return Wait.Seconds(TIP);
        tips_task.Scale(0, TIP_GROWS);
        yield return Wait.Seconds(TIP_GONE);
        ShowTaskTips(false);
        CheckBubbleSoon(); // it has waited for the news of a task
    }

    IEnumerator HideTaskArrow()
    {
        yield return Wait.Seconds(ARROW_SHOWS);
        ShowTaskArrow(false);
    }

    void ShowTaskArrow(bool isShown)
    {
        arrow_task.SetActive(isShown);
        moduleMap.isShowArrowTask = isShown;
    }

    /// <summary>Lets the button wobble, unless something else speaks for it.</summary>
    void WobbleTaskButton()
    {
        bool isQuiet = !btn_task.Active || tips_task.Active || arrow_task.Active || StoryDataManager.Instance.IsCurrentStoryPlaying();
        if (isQuiet == (seq is null)) return;
        if (!isQuiet) seq = btn_task.Wobble(WOBBLE_PAUSE);
        else
        {
            seq!.Kill();
            seq = null;
            btn_task.LocalAngles = Vector3.Zero;
        }
    }
}
