namespace Town;

/// <summary>A thing in a window: its picture, a number and its name, of which each template has what it needs.</summary>
public sealed class CommonItem : Component
{
    public Image? item_icon;
    public Text? item_num, item_name;

    /// <param name="nameId">A key, unlike the number.</param>
    public void SetData(string[]? icon, string num = "", string nameId = "")
    {
        item_icon?.SetTexture(icon);
        Write(num, nameId);
    }

    /// <param name="bindTips">Whether a tip says what it is while it is pressed.</param>
    /// <param name="tipsIsTop">Whether the tip opens downwards, for items near the top of the screen.</param>
    public void SetData(RewardItemData data, bool bindTips = true, bool tipsIsTop = false, string num_prefix = "")
    {
        if (data.icon is { } icon) item_icon?.SetTexture(icon);
        Write($"{num_prefix}{data.rewardCount}", data.nameId);
        if (bindTips && item_icon is not null)
            moduleView.BindTipsForReward(item_icon.Node, data.rewardId, data.rewardType, data.rewardCount, tipsIsTop);
    }

    /// <param name="bindTips">1 for a tip while it is pressed;
    /// 2 for one that stays open, with a button to where the item can be got.</param>
    public void SetData(string? itemId, string itemNum = "", int bindTips = 1, string color = "", Action? onGo = null)
    {
        if (itemId is null) return;
        if (moduleTpl.GetItemTpl(itemId) is { } row)
            SetData(row.icon, color == "" ? itemNum : $"<color=#{color}>{itemNum}</color>", row.nameId);
        if (item_icon is null) return;
        if (bindTips == 2) moduleView.BindStaticTipsForItem(item_icon.Node, itemId, onGo: onGo);
        if (bindTips == 1) moduleView.BindTipsForItem(item_icon.Node, itemId);
    }

    void Write(string num, string nameId)
    {
        item_num?.Value = num;
        item_name?.Value = nameId == "" ? "" : UtilsFunc.I18n(nameId);
    }
}
