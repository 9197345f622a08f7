namespace Town;

/// <summary>Shows what a pack contains in a row of slots. Empty ones are hidden.</summary>
public static class PrizeSlots
{
    /// <param name="slots">What is hidden if a slot is empty; usually the frames around the pictures.</param>
    /// <param name="bindTips">Whether the player can press one to see what it is.</param>
    public static void Show(IReadOnlyList<Node> slots, IReadOnlyList<Picture> icons, IReadOnlyList<Text> counts, string[] ids, int[] types,
        int[] nums, bool bindTips = true)
    {
        for (int i = 0; i < slots.Count; i++)
        {
            slots[i].SetActive(i < ids.Length);
            if (i >= ids.Length) continue;
            icons[i].SetTexture(new RewardItemData(ids[i], types[i], nums[i]).icon);
            counts[i].Value = $"x{nums[i]}";
            if (bindTips) moduleView.BindTipsForReward(icons[i].Node, ids[i], types[i], nums[i]);
        }
    }
}
