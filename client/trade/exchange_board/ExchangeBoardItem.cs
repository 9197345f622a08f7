namespace Town;

/// <summary>A place on an exchange board: somebody's wish, or the wait for the next one.</summary>
public sealed class ExchangeBoardItem : BoardSlip<ExchangeBoardItem>
{
    const int FIRST_ROW = 3;

    public Node bg_normal, bg_friend, bg_guild;
    public CommonItem item;

    /// <summary>Shown when the player can fill the wish.</summary>
    public Node obj_finish;
    public Node obj_reward_root, obj_cooldown, pin;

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
        LetChoose(on_click);
    }
}
