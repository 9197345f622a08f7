/*
 * Shows what a purchase brought for a few seconds, then sends the items flying and closes the
 * window. ShowReward fills the cells and starts two routines side by side: ShowBgAnim takes the
 * parcel picture away early, Leave launches the items and hides the window. Update closes the
 * window sooner if a story begins to play.
 */
using System.Collections;

namespace Town;

/// <summary>Shows off a bargain before it flies to the bag.</summary>
public sealed class TownMarketItemRewardAnimView : LayoutBase
{
    const float PARCEL = 0.8f, STAGE = 3;

    public RewardItemEx[] rewards;
    public Node bg_normal;
    public Picture bg_limit;

    /// <param name="drop">What the purchase has brought; null to show what the stall held.</param>
    public static void Show(MarketGridData? goods, Player.DropOut? drop, bool isLimit)
    {
        if (goods is not null) Open<TownMarketItemRewardAnimView>(view => view.ShowReward(goods, drop, isLimit));
    }

    public void ShowReward(MarketGridData goods, Player.DropOut? drop, bool isLimit)
    {
        (int Item, int Count)[] items = drop is null
            ? [.. goods.goodsInfo.Select(static one => (moduleTpl.GetItemIdByMarketItemId(one.id).ToInt(), one.num))]
            : [.. drop.ItemDrops.Select(static one => (one.ItemId, one.ItemNum))];
        rewards.Show(items.Length, (cell, i) => cell.SetData(items[i].Item, items[i].Count));
        // If the window is filled again while open, an earlier Leave would otherwise still hide it
        // too early and fly the old items.
        StopAllRoutines();
        StartRoutine(ShowBgAnim(isLimit));
        StartRoutine(Leave(items));
    }

    IEnumerator ShowBgAnim(bool isLimit)
    {
        if (Settings.TownMarketLimitDiscountRewardIcon is [var bundle, var picture, ..])
            bg_limit.SetTexture([bundle, picture]);
        bg_limit.Node.SetActive(isLimit);
        bg_normal.SetActive(!isLimit);
        yield return Wait.Seconds(PARCEL);
        bg_limit.Node.SetActive(false);
        bg_normal.SetActive(false);
    }

    IEnumerator Leave((int Item, int Count)[] items)
    {
        yield return Wait.Seconds(STAGE);
        // An item without a cell has no position to start from, so with 5 items and 3 cells only 3
        // fly.
        for (int i = 0; i < Math.Min(items.Length, rewards.Length); i++)
            TownMarketSlotItem.Fly(items[i].Item, items[i].Count, rewards[i].Node.Position);
        Hide();
    }

    protected override void Update()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) Hide();
    }
}
