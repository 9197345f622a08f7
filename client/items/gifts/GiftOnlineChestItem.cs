/*
 * Draws a chest by the status that moduleUser gives for its stage, and lets that status decide
 * what a touch does. A ready chest opens the reward window, whose buttons claim through
 * moduleUser; any other chest has its rewards bound as a tip.
 */
namespace Town;

/// <summary>The chest of one stage: closed, ready or empty.</summary>
public sealed class GiftOnlineChestItem : Component
{
    const int READY = QMConfig.GIFT_ONLINE_STATUS_CANCLAIM, CLAIMED = QMConfig.GIFT_ONLINE_STATUS_CLAIMED;

    public Picture img_chest;
    public Node img_done, eff_claim;

    public void SetData(int index, TplGiftOnline tpl)
    {
        int status = moduleUser.GetOnlineTimeRewardStatus(index);
        img_chest.SetTexture(status == CLAIMED ? tpl.chestOpenIcon : tpl.chestIcon);
        img_done.SetActive(status == CLAIMED);
        eff_claim.SetActive(status == READY);
        var rewards = tpl.RewardItems;
        var touches = EventListener.Get(img_chest.Node);
        // Clears what an earlier call may have bound, since a chest that showed a tip can have
        // become ready.
        touches.onPress = null;
        touches.onClick = status == READY ? _ => Open(tpl, rewards) : null;
        if (status != READY) moduleView.BindCommonRewardTips(img_chest.Node, rewards, numPrefix: "x");
    }

    static void Open(TplGiftOnline tpl, RewardItemData[] rewards) =>
        CommonChestRewardAnimView.ShowRewards(rewards, tpl.chestIcon, canOpen: true, chestOpenIcon: tpl.chestOpenIcon,
            onClaim: () => moduleUser.GetGiftOnline(tpl.id, 0),
            onAd: () => moduleUser.GetGiftOnline(tpl.id, 1), adMultiplier: 2);
}
