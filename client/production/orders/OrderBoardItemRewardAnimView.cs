/*
 * Shows the contents of a present in a row of cells while a parcel picture covers the opening.
 * ShowReward fills the cells and starts two routines: one removes the parcel after OPENS seconds,
 * the other makes the button pulse after PATIENCE seconds. Claim asks the server for nothing; it
 * plays the flight to the bag button and hides the window. A story that begins meanwhile closes
 * the window without that flight.
 */
using System.Collections;

namespace Town;

/// <summary>The present that came with an order: the parcel opens, and a tap sends what was in it to the bag.</summary>
public sealed class OrderBoardItemRewardAnimView : LayoutBase
{
    const float OPENS = 1.1f, PULSE = 0.7f, LARGE = 1.1f;
    const int PATIENCE = 10; // seconds until the button asks for a tap

    public RewardItemEx[] rewards;
    public Node mask, btn_claim;

    /// <summary>The parcel of an activity, and the usual one.</summary>
    public Node bg_limit, bg_special;

    public static void ShowRewards(RespCommon.RewardsInfo? reward, bool isLimitReward)
    {
        if (reward is not null) Open<OrderBoardItemRewardAnimView>(view => view.ShowReward(reward, isLimitReward));
    }

    [Sample("order-present")]
    static void Sample() =>
        ShowRewards(new() { items = [new() { itemId = "1501", count = 1 }, new() { itemId = "10099", count = 2 }] }, isLimitReward: false);

    public void ShowReward(RespCommon.RewardsInfo reward, bool isLimitReward)
    {
        var items = reward.AsPlayerDropOutList();
        for (int i = 0; i < rewards.Length; i++)
        {
            // Cells beyond the number of items are hidden and set to 0. With two items, cells 0
            // and 1 are filled and the rest stay dark; Claim later skips them by their ActiveSelf.
            rewards[i].Node.SetActive(i < items.Count);
            rewards[i].SetData(i < items.Count ? items[i].ItemId : 0, i < items.Count ? items[i].ItemNum : 0);
        }
        btn_claim.OnTap(Claim);
        // Routines of an earlier showing must end first, or their timers would remove the new
        // parcel or start the pulse too soon.
        StopAllRoutines();
        Unwrap(rewards.Select(static cell => cell.Node), [btn_claim], OPENS);
        StartRoutine(OpenParcel(isLimitReward));
        StartRoutine(AskForTap());
    }

    IEnumerator OpenParcel(bool isLimited)
    {
        bg_limit.SetActive(isLimited);
        bg_special.SetActive(!isLimited);
        yield return Wait.Seconds(OPENS);
        bg_limit.SetActive(false);
        bg_special.SetActive(false);
    }

    IEnumerator AskForTap()
    {
        yield return Wait.Seconds(PATIENCE);
        // The pulse has to start from full size, whatever tween was on the button before. It loops
        // without end, so OnHide must kill it and restore the scale.
        Tweens.Kill(btn_claim);
        btn_claim.LocalScale = Vector3.One;
        btn_claim.Scale(LARGE, PULSE).SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth);
    }

    void Claim()
    {
        // Without the main menu there is no bag button to fly to, and the window just closes.
        if (moduleView.GetLayout(LayoutType.MainMenuView) is MainMenuView menu)
            foreach (var cell in rewards)
                if (cell.Node.ActiveSelf && ItemConfig.GetRow(cell.item_id) is { } item)
                    UIItemAnimationManager.Instance.PlayCloverAnim(cell.Node.Position, menu.btn_bag.Position, item.icon, cell.item_count,
                        fromUI: true, prefix: "X");
        Hide();
    }

    /// <summary>Does the same as the button, as the contents are in the bag already.</summary>
    protected override void CloseByHand() => Claim();

    public override void OnHide()
    {
        Tweens.Kill(btn_claim);
        btn_claim.LocalScale = Vector3.One;
    }

    protected override void Update()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) Hide();
    }
}
