/*
 * Fills one row of the set list from the current item counts and hands the set in when its button
 * is tapped. SetData works out how many complete sets the player has, and the name, backgrounds
 * and button follow from that number. Claim doesn't redraw the row: a successful ItemCollect posts
 * the claim event, on which the open list fills its rows again.
 */
namespace Town;

/// <summary>One set: its items, its rewards, and the button that hands it in.</summary>
public sealed class ItemCollectionSetItem : Component
{
    public Text lbl_name;
    public ItemCollectionUIItem[] target_items;
    public Picture tex_icon_1, tex_icon_2;
    public Text lbl_nums_1, lbl_nums_2;
    public Node btn_claim, tex_bg_1, tex_bg_2;

    [NonSerialized] public int current_id;

    /// <summary>Returns how many times the player has the complete set.</summary>
    public static int CountOf(TplCollection set) =>
        set.castItemIds.Length == 0 ? 0 : set.castItemIds.Min(static id => moduleItem.GetItemCount(id));

    /// <param name="onlyText">Whether to leave out the items' pictures, as they are there already.</param>
    public void SetData(int id, [ForScripts] bool show_last_bottom, bool onlyText)
    {
        // Stored before the lookup, so that the list can pass the same id in again when it
        // refreshes.
        current_id = id;
        if (moduleTpl.GetCollectionTpl(id) is not { } set) return;
        target_items.Show(set.castItemIds.Length, (cell, i) => cell.SetData(set.castItemIds[i].ToInt(), onlyText));
        int complete = CountOf(set);
        lbl_name.Value = UtilsFunc.I18n(set.nameId) + (complete > 0 ? $" x{complete}" : "");
        var rewards = set.RewardItems;
        // A missing reward comes as null, which hides its icon and label.
        Show(tex_icon_1, lbl_nums_1, rewards.ElementAtOrDefault(0));
        Show(tex_icon_2, lbl_nums_2, rewards.ElementAtOrDefault(1));
        tex_bg_1.SetActive(complete < 1);
        tex_bg_2.SetActive(complete > 0);
        btn_claim.SetActive(complete > 0);
        btn_claim.OnTap(() => Claim(id, rewards));
    }

    static void Show(Picture icon, Text label, RewardItemData? reward)
    {
        icon.Node.SetActive(reward is not null);
        label.Node.SetActive(reward is not null);
        if (reward is null) return;
        icon.SetTexture(reward.icon);
        label.Value = $"{reward.rewardCount}";
    }

    async Task Claim(int id, RewardItemData[] rewards)
    {
        // The row may be gone by the time the server answers, and then there are no icons to fly
        // from.
        if (!await moduleItem.ItemCollect(id) || !this.Exists()) return;
        // The first reward flies from the first icon and any later one from the second, as the row
        // has just two.
        for (int i = 0; i < rewards.Length; i++)
            UIItemAnimationManager.Instance.PlayAnyItemFlyToAnim(rewards[i], (i == 0 ? tex_icon_1 : tex_icon_2).Node, showNum: false);
    }
}
