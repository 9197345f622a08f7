namespace Town;

/// <summary>A place on the marathon's board: with a job to take or to finish, or waiting for the next one.</summary>
public sealed class MarathonBoardItem : Component
{
    const float PRESSED = 3;

    public Picture image_board;
    public Text lbl_Integral, lbl_remain_time;
    public Node obj_select, obj_reward_root;

    /// <summary>Shown while the next job is being written, after one was torn off; and the advert that brings it at once.</summary>
    public Node obj_cooldown, obj_cooldown_ad;
    public Node bg_contract_normal, bg_contract_accpet;

    [NonSerialized] public Action? OnSelect;

    /// <summary>Counted from 1, like the places of the board.</summary>
    [NonSerialized] public int cur_index;
    [NonSerialized] public MarathonOrder? item_data;
    [NonSerialized] public MarathonView? parent;

    string _scheduleId = "";

    /// <param name="accepted">The place of the job that the player works on.</param>
    public void SetData(MarathonOrder order, Action onClick, int number, int accepted, string scheduleId)
    {
        bool isThere = order.orderId != "" || order.time != 0;
        Node.SetActive(isThere);
        if (!isThere) return;
        item_data = order;
        cur_index = number;
        _scheduleId = scheduleId;
        OnSelect = onClick;
        Node.Name = nameof(MarathonBoardItem) + number;
        bg_contract_accpet.SetActive(number == accepted);
        bg_contract_normal.SetActive(number != accepted);
        lbl_remain_time.Node.SetActive(number == accepted);
        var row = moduleTpl.GetMarathonOrderTpl(order.orderId);
        bool isCooling = order.time >= 1;
        image_board.SetTexture(isCooling ? null : row?.icon);
        if (row is not null) lbl_Integral.Value = $"{row.score}";
        obj_reward_root.SetActive(!isCooling);
        obj_cooldown.SetActive(isCooling);
        obj_cooldown_ad.SetActive(isCooling && moduleAd.CanWatch(QMConfig.AD_LOGIC_ORDER_REFRESH, MarathonView.AdvertOf(order.Index)));
        var touches = EventListener.Get(Node);
        touches.onClick = _ => SetSelected(true);
        touches.onPress = (_, isPressed) =>
            image_board.Node.GetOrAdd<GivesWay>().To(isPressed && !EventListener.CheckIsStory() ? PRESSED : 0);
    }

    public void SetSelected(bool isSelected)
    {
        obj_select.SetActive(isSelected);
        if (!isSelected || parent is null) return;
        if (parent.cur_order_obj.OrNull() is { } last && last != this) last.SetSelected(false);
        parent.cur_order_obj = this;
        parent.cur_order_ind = cur_index;
        OnSelect?.Invoke();
    }

    protected override void Update()
    {
        if (lbl_remain_time.Node.ActiveSelf
                && moduleMarathon.GetMarathonItemData(_scheduleId) is { data.OrderIndex: not -1 } record)
            lbl_remain_time.Value = UtilsFunc.formatH2M2S2Timer(Math.Max(0, ModuleMarathon.GetDoingRemainTime(record)));
    }
}
