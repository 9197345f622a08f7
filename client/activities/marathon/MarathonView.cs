/*
 * Shows the board of jobs and, beside it, a panel for the chosen card. Show clears the choice and
 * calls SetData, which leads to Refresh: it reads the jobs and the place being worked on from
 * moduleMarathon, fills the grid and starts the points animation if the job is finished. Choosing
 * a card leads to OnSelectOrder, which picks the panel to show. Updates from the modules run the
 * same path again, while Update only renews the times.
 */
namespace Town;

/// <summary>The window of the marathon: the board of jobs, and the chosen one beside it.</summary>
public sealed partial class MarathonView : LayoutBase
{
    public Text lbl_activity_name, lbl_remain_time, lbl_score;
    public Node mask, btn_close;
    public GridView scroll_view;

    /// <summary>What is shown beside the board: the chosen job, that none is chosen, or the wait for a place's next job.</summary>
    public Node obj_info, obj_leisure, obj_cooldown;

    /// <summary>The buttons for the chosen job, or a text that says that another one has to be finished first.</summary>
    public Node obj_btn_root, obj_text_root;
    public Picture raw_order_icon;
    public Text lbl_order_num, order_desc_text, order_ramaintime, order_integral, order_refresh;
    public Node btn_delete, btn_accpet, btn_goto;
    public Text lbl_remainTime_hour, lbl_remainTime_minute, lbl_remainTime_second;
    public Node btn_speed_up, btn_speed_ad_bg;
    public Text lbl_cost_gem;
    public Image btn_speed_ad;
    public TogglesItem togglesItem;

    /// <summary>Where the points of a finished job fly to, and from where.</summary>
    public Node pos_score, point_start;

    /// <summary>The chosen card: its number, counted from 1.</summary>
    [NonSerialized] public int cur_order_ind;
    [NonSerialized] public MarathonBoardItem? cur_order_obj;

    string _scheduleId = "";
    List<MarathonOrder> _list = [];
    /// <summary>
    /// Index of the place being worked on, -1 for none. It is compared both with order.Index and
    /// with cur_order_ind, which agree only while the places are numbered 1, 2, 3 without gaps.
    /// </summary>
    int _accpetIndex = -1;

    RespMarathonData? Record => moduleMarathon.GetMarathonItemData(_scheduleId);

    /// <summary>
    /// Null while cur_order_ind is 0, as position -1 is outside the list; the button handlers then
    /// do nothing.
    /// </summary>
    MarathonOrder? Chosen => _list.ElementAtOrDefault(cur_order_ind - 1);

    /// <summary>
    /// The same text must be used to trigger the advert and to ask whether it can be watched, so
    /// that it stays tied to one place: 3 gives "Marathon3".
    /// </summary>
    public static string AdvertOf(int index) => $"Marathon{index}";

    public static void Show(string scheduleId) => Open<MarathonView>(view =>
    {
        // Cleared before SetData, because a choice left from an earlier opening would take
        // precedence over the job in progress.
        view.cur_order_ind = 0;
        view.cur_order_obj = null;
        view.SetData(scheduleId);
    });

    [Sample("tuesday")]
    static void ShowMarathon() => Show(moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON));

    public override void OnShow()
    {
        Listen(moduleMarathon, ModuleMarathon.EVENT_UPDATE_MARATHON, () => SetData(_scheduleId));
        Listen(moduleActivity, ModuleActivity.EVENT_SCORE_UPDATE,
            () => lbl_score.Value = $"{moduleActivity.GetScoreInfo(_scheduleId).score}");
        Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, LeaveWhenOver);
        Listen(moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE,
            (_, param) => { if (param is [{ } advert, ..] && $"{advert}" == QMConfig.AD_LOGIC_ORDER_REFRESH) Refresh(); });
        btn_accpet.OnTap(() => { if (Chosen is { } order) MarathonContractStartView.Show(order, _scheduleId); });
        btn_delete.OnTap(Delete);
        btn_goto.OnTap(Go);
        btn_speed_up.OnTap(Hurry);
        btn_speed_ad_bg.OnTap(WatchAdvert);
    }

    public void SetData(string scheduleId)
    {
        _scheduleId = scheduleId;
        togglesItem.SetData(scheduleId);
        Refresh();
    }

    /// <summary>Closes the board if the day has ended.</summary>
    void LeaveWhenOver()
    {
        // An event that has ended and one that is no longer known both fail this pattern, so
        // either closes the board.
        if (moduleActivity.GetOperationSchedeleDataByScheduleId(_scheduleId) is { status: ActivityState.RUNNING }) return;
        GUIManager.Instance.HideLayout(LayoutType.MarathonContractStartView);
        Expire();
    }

    public void InitGridView()
    {
        scroll_view.Show<MarathonBoardItem>(_list.Count, (card, index) =>
        {
            var order = _list[index];
            card.parent = this;
            card.SetData(order, () => OnSelectOrder(order), index + 1, _accpetIndex, _scheduleId);
            card.obj_select.SetActive(index + 1 == cur_order_ind); // scrolling refills the cards
        });
        // An existing choice is kept across refreshes; otherwise the job in progress is chosen.
        // With no choice and job 4 in progress, the card at position 3 is selected.
        int chosen = cur_order_ind > 0 ? cur_order_ind : _accpetIndex;
        if (chosen > 0 && scroll_view.GetItemByIndex(chosen - 1)?.Get<MarathonBoardItem>() is { Node.ActiveSelf: true } card)
            card.SetSelected(true);
        else SetLeisure();
    }

    public void Refresh()
    {
        // Both fields must be set before InitGridView, whose cards and default choice depend on
        // them.
        _list = moduleMarathon.GetMarathonOrderList(_scheduleId);
        _accpetIndex = moduleMarathon.GetMarathonOrderIndex(_scheduleId);
        InitGridView();
        lbl_activity_name.Value = UtilsFunc.I18n(moduleActivity.GetActName(_scheduleId));
        lbl_score.Value = $"{moduleActivity.GetScoreInfo(_scheduleId).score}";
        RefreshRemainTime();
        // Refresh runs often, but the animation method skips a job whose start time it has already
        // reported.
        if (moduleMarathon.IsCurContractFinish(_scheduleId)) PlayOperationActivityScoreAddAnim();
    }

    public void SetLeisure()
    {
        cur_order_ind = 0;
        cur_order_obj = null;
        obj_leisure.SetActive(true);
        obj_cooldown.SetActive(false);
        obj_info.SetActive(false);
    }

    /// <summary>
    /// A time of 0 means that the place holds a job; otherwise it is the moment when the next one
    /// arrives. cur_order_ind isn't set here and must already point to this order, as
    /// RefreshRemainTime goes by it.
    /// </summary>
    public void OnSelectOrder(MarathonOrder order)
    {
        obj_leisure.SetActive(false);
        obj_info.SetActive(order.time == 0);
        obj_cooldown.SetActive(order.time != 0);
        if (order.time == 0) Describe(order);
        RefreshRemainTime();
    }

    void Describe(MarathonOrder order)
    {
        // With job 2 in progress, place 2 offers the way to the job, and place 5 only the text
        // about finishing the other. Without a record _accpetIndex is -1, so Record is read only
        // for the player's own place.
        bool isOwn = order.Index == _accpetIndex, isTaken = isOwn && Record!.data.orderStartTime != 0,
            isBusy = _accpetIndex != -1 && !isOwn;
        if (moduleTpl.GetMarathonOrderTpl(order.orderId) is { } row)
        {
            raw_order_icon.SetTexture(row.icon);
            order_desc_text.Value = UtilsFunc.I18n(row.desc, Name(row.desc1), Name(row.desc2));
            // This is the full time allowed; for a job in progress, RefreshRemainTime then
            // replaces it with the time left, so it has to run after this.
            order_ramaintime.Value = UtilsFunc.formatH2M2S2Timer(row.time);
            order_integral.Value = $"{row.score}";
            lbl_order_num.Value = isTaken ? $"{Record!.data.current}/{row.targetNum}" : $"x{row.targetNum}";
        }
        obj_text_root.SetActive(isBusy);
        obj_btn_root.SetActive(!isBusy);
        btn_accpet.SetActive(!isTaken);
        btn_goto.SetActive(isTaken);

        static string Name(string key) => key == "" ? "" : UtilsFunc.I18n(key);
    }

    protected override void Update() => RefreshRemainTime();

    public void RefreshRemainTime()
    {
        lbl_remain_time.Value = UtilsFunc.formatH2M2S2Timer(moduleActivity.GetRemainTime(_scheduleId));
        // A chosen place that waits for its next job comes first. Otherwise the time left for the
        // job in progress goes to its own panel if it is chosen, or else to order_refresh; it is
        // held at 0 because it turns negative once the job has run out.
        if (Chosen is { time: > 0 } order) ShowWait(order);
        else if (_accpetIndex != -1)
            (_accpetIndex == cur_order_ind ? order_ramaintime : order_refresh).Value = UtilsFunc.formatH2M2S2Timer(Math.Max(0,
                ModuleMarathon.GetDoingRemainTime(Record)));
    }

    void ShowWait(MarathonOrder order)
    {
        // 3725 seconds become 01, 02 and 05. Hours leaves out whole days, so the three labels suit
        // waits of less than 24 hours.
        var left = TimeSpan.FromSeconds(Math.Max(0, moduleMarathon.GetRefestRemainTime(_scheduleId, order.Index)));
        lbl_remainTime_hour.Value = $"{left.Hours:D2}";
        lbl_remainTime_minute.Value = $"{left.Minutes:D2}";
        lbl_remainTime_second.Value = $"{left.Seconds:D2}";
        lbl_cost_gem.Value = $"{moduleMarathon.GetSpeedUpGemNum(_scheduleId, order.Index)}";
        // Asked anew at each update, so the advert button and the gem button can change places
        // while the player watches the countdown.
        bool hasAdvert = moduleAd.CanWatch(QMConfig.AD_LOGIC_ORDER_REFRESH, AdvertOf(order.Index));
        btn_speed_up.SetActive(!hasAdvert);
        btn_speed_ad_bg.SetActive(hasAdvert);
        if (hasAdvert) btn_speed_ad.FillAmount = moduleAd.GetBarValue(QMConfig.AD_LOGIC_ORDER_REFRESH);
    }
}
