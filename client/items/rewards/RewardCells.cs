namespace Town;

/// <summary>Fills cells with the rewards of a table row.</summary>
public static class RewardCells
{
    /// <param name="prefix">What stands before the numbers.</param>
    /// <param name="tellsOne">Whether to write the number even if it is 1.</param>
    /// <param name="tipsTop">Whether the cells are so high up that their tips have to open downwards.</param>
    public static void ShowRewards(this CommonItem[] cells, WithRewards row, string prefix = "x", bool tellsOne = true,
        bool tipsTop = false)
    {
        cells.Show(row.RewardItems, (cell, reward) =>
        {
            cell.SetData(reward, tipsIsTop: tipsTop, num_prefix: prefix);
            if (!tellsOne && reward.rewardCount < 2) cell.item_num?.Value = "";
        });
    }
}
