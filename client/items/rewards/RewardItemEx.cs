/*
 * Fills one cell with a picture and an amount, either from a reward's type and id, as
 * RewardFlyAnimationPart does for each flight, or from an item's number alone.
 */
namespace Town;

/// <summary>A reward as it flies: its picture and how much of it.</summary>
public sealed class RewardItemEx : Component
{
    public Picture tex_icon;
    public Text lbl_count;

    [NonSerialized] public int item_id, item_count;
    [NonSerialized] public string reward_id = "";
    [NonSerialized] public int reward_count, reward_type;

    /// <param name="textColor">Hexadecimal.</param>
    public void SetData(int type, string id, int count, string textColor)
    {
        reward_type = type;
        reward_id = id;
        reward_count = count;
        tex_icon.SetTexture(new RewardItemData(id, type, count).icon);
        lbl_count.Value = $"<color=#{textColor}>+{count}</color>";
    }

    public void SetData(int itemId, int count)
    {
        item_id = itemId;
        item_count = count;
        // An item without a row leaves the picture and text as they were, though the fields above
        // already hold the new values.
        if (ItemConfig.GetRow(itemId) is not { } item) return;
        tex_icon.SetTexture(item.icon is [var bundle, var picture, ..] ? [bundle, picture] : null);
        lbl_count.Value = $"+{count}";
    }
}
