namespace Town;

/// <summary>The end of a season: all prizes that the player has won.</summary>
public sealed class SeasonPassShowRewardView : LayoutBase
{
    public Node mask, btn_certain, obj_layout;
    public GridView gv_reward;

    /// <summary>Cells for a few prizes, in the middle. If there are more, they are shown in the grid, which scrolls.</summary>
    public SeasonPassUIItem[] items;
    public Picture icon_card;

    public static void Show(string seasonId) => Open<SeasonPassShowRewardView>(view => view.SetData(seasonId));

    [Sample("pass-end")] static void ShowSample() => Show("3501");

    void SetData(string seasonId)
    {
        icon_card.SetTexture(moduleTpl.GetSeasonPassTpl(seasonId)?.extraIcon);
        var rewards = moduleSeasonPass.GetAllReceivedReward();
        bool isMany = rewards.Count > items.Length;
        gv_reward.Node.SetActive(isMany);
        obj_layout.SetActive(!isMany);
        if (isMany) gv_reward.Show<SeasonPassUIItem>(rewards.Count, (cell, i) => Fill(cell, rewards[i]));
        items.Show(rewards.Count, (cell, i) => Fill(cell, rewards[i]));
        btn_certain.OnTap(() => Finish(seasonId));

        static void Fill(SeasonPassUIItem cell, RewardItemData reward) => cell.SetData(reward, tipsTop: false, isAdvance: true);
    }

    Task Finish(string seasonId)
    {
        moduleSeasonPass.PlaySeasonPassRewardAni(mask.Position);
        return HideAfter(moduleSeasonPass.SetSeasonPassShowEnd(seasonId));
    }
}
