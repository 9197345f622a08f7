namespace Town;

/// <summary>A row of slots for what a pack holds: those that stay empty are hidden.</summary>
public static class PrizeSlots
{
    /// <param name="slots">What is hidden; as a rule the frames around the pictures.</param>
    /// <param name="bindTips">While one is pressed, it says what it is.</param>
    public static void Show(IReadOnlyList<Node> slots, IReadOnlyList<Picture> icons, IReadOnlyList<Text> counts, string[] ids, int[] types,
        int[] nums, bool bindTips = true)
    {
        for (int i = 0; i < slots.Count; i++)
        {
            slots[i].SetActive(i < ids.Length);
            if (i >= ids.Length) continue;
            icons[i].SetTexture(new RewardItemData(ids[i], types[i], nums[i]).icon);
            counts[i].Value = $"x{nums[i]}";
            if (bindTips) ZOZire.moduleView.BindTipsForReward(icons[i].Node, ids[i], types[i], nums[i]);
        }
    }
}
