/*
 * Shows one of three pages of gifts for a returning player and fills it from ModuleComeBack.
 * SetSelect switches tab and page, then Refresh fills only the page that is chosen. Claims made in
 * the cells change the module's data, and its update event brings the window back to Refresh, so
 * the cells never have to redraw themselves.
 */
namespace Town;

/// <summary>The gifts for returning players, on three pages: days, tasks and packs.</summary>
public sealed class ComeBackFuncView : LayoutBase
{
    const int DAYS = QMConfig.COMEBACK_TYPE_SIGN, TASKS = QMConfig.COMEBACK_TYPE_TASK, PACKS = QMConfig.COMEBACK_TYPE_GIFT;

    public Node btn_help, obj_sign, obj_task, obj_gift, lbl_empty;
    public ToggleTag toggle_sign, toggle_task, toggle_gift;
    public ComeBackSignItem[] sign_items;
    public Slider slider_score;
    public ComeBackScoreItem[] score_items;
    public GridView task_view, gift_view;
    public Text lbl_remaintime;

    int _type;

    /// <summary>
    /// Opens on the days while today's gift is unclaimed (status 0), otherwise on the tasks.
    /// Missing data also leads to the tasks, as null is not equal to 0.
    /// </summary>
    public static void Show() =>
        Open<ComeBackFuncView>(static view => view.SetSelect(moduleComeBack.GetComeBackData()?.giftSignStatus == 0 ? DAYS : TASKS));

    [Sample("return-days")] static void ShowDays() => Open<ComeBackFuncView>(static view => view.SetSelect(DAYS));

    [Sample("return-tasks")] static void ShowTasks() => Open<ComeBackFuncView>(static view => view.SetSelect(TASKS));

    [Sample("return-packs")] static void ShowPacks() => Open<ComeBackFuncView>(static view => view.SetSelect(PACKS));

    protected override void OnCreated()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.comeback.help"));
        toggle_sign.obj.OnTap(() => SetSelect(DAYS));
        toggle_task.obj.OnTap(() => SetSelect(TASKS));
        toggle_gift.obj.OnTap(() => SetSelect(PACKS));
    }

    public override void OnShow() => Listen(moduleComeBack, ModuleComeBack.EVENT_COMEBACK_UPDATE, Refresh);

    /// <summary>Shows the time that is left, and closes the window when the week is over.</summary>
    public override void UpdatePerSecond()
    {
        int left = moduleComeBack.GetRemainTime();
        // The time can be below 0 at the last tick, so it is cut off at 0 for the text.
        lbl_remaintime.Value = UtilsFunc.FormatCooldownTime(Math.Max(0, left));
        if (left <= 0) Expire();
    }

    void SetSelect(int type)
    {
        _type = type;
        foreach (var (tab, page, i) in ((ToggleTag, Node, int)[])[(toggle_sign, obj_sign, DAYS), (toggle_task, obj_task, TASKS),
            (toggle_gift, obj_gift, PACKS)])
        {
            tab.Show(i == type);
            page.SetActive(i == type);
        }
        Refresh();
    }

    void Refresh()
    {
        // The week may end or the data may be cleared while the window is open. The pages below
        // rely on both, so this check has to stay first.
        if (!moduleComeBack.IsComeBack() || moduleComeBack.GetComeBackData() is not { } data)
        {
            Hide();
            return;
        }
        if (_type == DAYS) ShowDays(data);
        else if (_type == TASKS) ShowTasks(data);
        else ShowPacks(moduleComeBack.GetComeBackGiftTplList());
    }

    void ShowDays(RespComeBackData data)
    {
        var days = moduleTpl.GetComeBackGiftSignTplList(data.comeBackId);
        sign_items.Show(days.Count, (cell, i) => cell.SetData(days[i], data));
    }

    void ShowTasks(RespComeBackData data)
    {
        if (moduleTpl.GetComeBackBaseTpl(data.comeBackId) is not { } row) return;
        // The last score is the full length of the bar, so the scores have to be in rising order.
        // With 20, 50 and 100, a player with 50 points fills half of it, and the rewards stand at
        // 0.2, 0.5 and 1. The 1 avoids a division by zero when there are no scores.
        float last = Math.Max(1, row.rewardScores.LastOrDefault());
        slider_score.Value = data.score / last;
        score_items.Show(row.rewardScores.Length, (cell, i) => cell.SetData(row, i, data, row.rewardScores[i] / last));
        var tasks = moduleComeBack.GetDoingTaskList();
        task_view.Show<ComeBackTaskItem>(tasks.Count, (cell, i) => cell.SetData(tasks[i], i));
    }

    void ShowPacks(List<TplComeBackGift> gifts)
    {
        lbl_empty.SetActive(gifts.Count == 0);
        gift_view.Node.SetActive(gifts.Count > 0);
        gift_view.Show<ComeBackGiftItem>(gifts.Count, (cell, i) => cell.SetData(gifts[i]));
    }
}
