namespace Town;

/// <summary>What a place in a ranking wins: some prizes, or a chest when there are too many to show.</summary>
public sealed class RankPrizeItem : Component
{
    public Image[] image_prize;
    public Text[] lbl_prize_num;
    public Text? lbl_dan;
    public Image image_chest;

    /// <param name="text">The place in the ranking.</param>
    /// <param name="index">The first row stands so high that its tips open downwards …</param>
    /// <param name="tipsTop">… unless there is room above it.</param>
    public void SetData(string[] rewardIds, int[] rewardTypes, int[] rewardNums, string text, string[]? icon, int index,
        string chestDesc = "", bool tipsTop = false)
    {
        bool isTop = index == 0 && !tipsTop;
        for (int i = 0; i < image_prize.Length; i++)
        {
            bool isWon = i < rewardIds.Length;
            image_prize[i].Node.SetActive(isWon);
            if (i < lbl_prize_num.Length) lbl_prize_num[i].Node.SetActive(isWon);
            if (!isWon) continue;
            var reward = new RewardItemData(rewardIds[i], rewardTypes[i], rewardNums[i]);
            image_prize[i].SetTexture(reward.icon);
            if (i < lbl_prize_num.Length) lbl_prize_num[i].Value = $"x{reward.rewardCount}";
            moduleView.BindTipsForReward(image_prize[i].Node, reward.rewardId, reward.rewardType, reward.rewardCount, isTop);
        }
        lbl_dan?.Value = text;
        bool isChest = icon is { Length: >= 2 } && rewardIds.Length > image_prize.Length;
        image_chest.Node.SetActive(isChest);
        if (!isChest) return;
        image_chest.SetTexture(icon);
        if (chestDesc != "") moduleView.BindCommonTips(image_chest.Node, "", UtilsFunc.I18n(chestDesc), isTop);
    }
}
