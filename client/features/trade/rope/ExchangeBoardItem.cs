namespace Town;

/// <summary>A wish of somebody on the rope, or a sheet that dries where one was.</summary>
public sealed class ExchangeBoardItem : Component
{
    const int FIRST_ROW = 3;
    const float DIP = 3;

    public Node bg_normal, bg_friend, bg_guild;
    public CommonItem item;
    public Node spr_select;

    /// <summary>The bag can fill it.</summary>
    public Node obj_finish;
    public Node obj_reward_root, obj_cooldown, pin;

    public Action? OnSelect;

    /// <summary>The chosen one; it stays chosen when the window is opened again.</summary>
    public static ExchangeBoardItem? current_select { get => field.OrNull(); private set; }

    public void SetData(RespExchangeBoard.Show? data, Action on_click)
    {
        if (data is null) return;
        bg_normal.SetActive(true);
        SwapPartner.ShowBadges(bg_friend, bg_guild, data.playerId, data.index < FIRST_ROW);
        spr_select.SetActive(false);
        bool isLive = data.refreshTime < 1;
        if (isLive) item.SetData(data.itemId, $"x{data.num}", bindTips: 0);
        else obj_finish.SetActive(false);
        obj_reward_root.SetActive(isLive);
        pin.SetActive(isLive);
        obj_cooldown.SetActive(!isLive);
        OnSelect = on_click;
        Node.OnTap(() => SetSelected(true));
        EventListener.Get(Node).onPress = (_, isDown) =>
        {
            if (!EventListener.CheckIsStory()) Node.LocalPosition += new Vector3(0, isDown ? -DIP : DIP, 0);
        };
    }

    public void SetSelected(bool is_select)
    {
        spr_select.SetActive(is_select);
        if (!is_select) return;
        if (current_select is { } other && other != this) other.SetSelected(false);
        current_select = this;
        OnSelect?.Invoke();
    }
}
