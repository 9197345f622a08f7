/*
 * Fills two grids with the lists that moduleSeasonPass gathers for the free and the golden track.
 * OnShow reads once whether the player owns the golden pages; that answer decides the unlock
 * button and the lock, and is handed to the cells of both grids.
 */
namespace Town;

/// <summary>All prizes of a season, free and golden.</summary>
public sealed class SeasonPassBigPrizeView : LayoutBase
{
    public GridView gv_reward_normal, gv_reward_advance;
    public Node btn_unlock, obj_lock;

    public static void Show() => Open<SeasonPassBigPrizeView>();

    public override void OnShow()
    {
        bool isOwn = ModuleSeasonPass.IsUnlocked(moduleSeasonPass.GetSeasonPassData());
        Fill(gv_reward_normal, moduleSeasonPass.GetAllNormalReward(), tipsTop: true);
        Fill(gv_reward_advance, moduleSeasonPass.GetAllAdvanceReward(), tipsTop: false);
        btn_unlock.SetActive(!isOwn);
        obj_lock.SetActive(!isOwn);
        btn_unlock.OnTap(() =>
        {
            Hide();
            SeasonPassBuyAdvanceView.Show();
        });

        void Fill(GridView grid, List<RewardItemData> rewards, bool tipsTop) =>
            grid.Show<SeasonPassUIItem>(rewards.Count, (cell, i) => cell.SetData(rewards[i], tipsTop, isOwn));
    }
}
