namespace Town;

/// <summary>The rewards that the player has just claimed from the season pass, and those that the paid edition would add.</summary>
public sealed class SeasonPassRecieveView : LayoutBase
{
    const float APPEAR = 0.2f, STEP = 0.05f;

    public Node mask, btn_unlock, btn_recieve;
    public GridView gv_list_normal, gv_list_advance;
    public Picture icon_card;

    /// <summary>Shows the prizes of all pages since the last claim. Its page on each track is given.</summary>
    public static void Show(int normalRewardLevel, int advanceRewardLevel) =>
        Open<SeasonPassRecieveView>(view => view.SetData(normalRewardLevel, advanceRewardLevel));

    [Sample("pass-claim")] static void ShowSample() => Show(1, 1);

    /// <summary>Closes again while a story is playing, unless it is the one about this window.</summary>
    public override void OnShow()
    {
        var stories = StoryDataManager.Instance;
        if (stories.IsCurrentStoryPlaying()
                && stories.GetCurrentStoryConfig()?.id != ModuleSeasonPass.StoryInfoReceiveSeasonLevel.FirstOrDefault())
            Hide();
    }

    protected override void OnCreated()
    {
        mask.OnTap(FlyRewards);
        btn_recieve.OnTap(FlyRewards);
        btn_unlock.OnTap(SeasonPassBuyAdvanceView.Show);
    }

    void SetData(int normalRewardLevel, int advanceRewardLevel)
    {
        icon_card.SetTexture(moduleSeasonPass.Season?.extraIcon);
        bool isOwn = ModuleSeasonPass.IsUnlocked(moduleSeasonPass.GetSeasonPassData());
        btn_unlock.SetActive(!isOwn);
        var free = moduleSeasonPass.GetCanRevieveReward(normalRewardLevel);
        var golden = moduleSeasonPass.GetCanRevieveAdvanceReward(advanceRewardLevel);
        gv_list_normal.Show<SeasonPassUIItem>(free.Count, (cell, i) => Bring(cell, free[i], i, hasPages: true));
        gv_list_advance.Show<SeasonPassUIItem>(golden.Count, (cell, i) => Bring(cell, golden[i], free.Count + i, isOwn));
        SoundManager.Instance.PlayEffect("star");
    }

    /// <summary>Fills a cell and lets it appear, one after the other.</summary>
    static void Bring(SeasonPassUIItem cell, RewardItemData prize, int index, bool hasPages)
    {
        cell.SetData(prize, tipsTop: false, hasPages);
        Tweens.Kill(cell.Node);
        cell.Node.LocalScale = default;
        cell.Node.Scale(1, APPEAR).SetEase(Ease.OutBack).SetDelay(index * STEP);
    }

    void FlyRewards()
    {
        moduleSeasonPass.PlaySeasonPassRewardAni(mask.Position);
        Hide();
    }
}
