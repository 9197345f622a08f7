namespace Town;

/// <summary>Fills the cells for what a row of a table gives.</summary>
public static class RewardCells
{
    /// <param name="prefix">Before the numbers.</param>
    /// <param name="tellsOne">Also writes the number of what there is only one of.</param>
    /// <param name="tipsTop">They stand so high that their tips open downwards.</param>
    public static void ShowRewards(this CommonItem[] cells, WithRewards row, string prefix = "x", bool tellsOne = true,
        bool tipsTop = false)
    {
        for (int i = 0; i < cells.Length; i++)
        {
            bool isThere = i < row.rewardIds.Length;
            cells[i].Node.SetActive(isThere);
            if (!isThere) continue;
            cells[i].SetData(new RewardItemData(row.rewardIds[i], row.rewardTypes[i], row.rewardNums[i]),
                tipsIsTop: tipsTop, num_prefix: prefix);
            if (!tellsOne && row.rewardNums[i] < 2) cells[i].item_num?.Value = "";
        }
    }
}
