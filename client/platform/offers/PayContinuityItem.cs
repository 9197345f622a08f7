/*
 * Draws one card of the chain and turns it over. SetData first undoes any turn through TurnBack,
 * then fills in prizes and price and compares the card's index with the chain's continuityIdx to
 * lock, open or finish it. A finished card turns on a tap through PlayRotate. PayContinuityView
 * uses the same method for the closing animation, after calling TurnBack, because PlayRotate does
 * nothing while _canRotate is false.
 */
using System.Collections;

namespace Town;

/// <summary>A step of a chain of offers: done, to be taken now, or still locked. Steps that are done can be turned over.</summary>
public sealed class PayContinuityItem : Component
{
    const float HALF_TURN = 0.2f;

    public Node root_reward, horizontal, obj_gem, obj_discount, btn_buy, mask, obj_lock, sold, root_back, parent, now_parent;
    public Node[] obj_rewards;
    public Picture[] icon_reward;
    public Text[] lbl_reward;
    public Text price, oldPrice, lbl_gem, lbl_discount, lbl_free;
    public Picture bg_discount, icon_back;

    bool isFront = true, _canRotate = true;

    public void SetData(RespPayTimeLimit.Info info, int index)
    {
        TurnBack();
        root_reward.SetActive(true);
        bool isFree = index == RespPayTimeLimit.FREE_STEP;
        // The free step takes its prizes from the pack before it, so cards 0 and 1 both read
        // tpls[0] and card 2 reads tpls[1].
        if (info.tpls?.ElementAtOrDefault(Math.Max(index - 1, 0)) is { } pack)
        {
            var (ids, types, nums) = isFree
                ? (pack.freeRewardIds, pack.freeRewardTypes, pack.freeRewardNums)
                : (pack.rewardIds, pack.rewardTypes, pack.rewardNums);
            PrizeSlots.Show(obj_rewards, icon_reward, lbl_reward, ids, types, nums);
            horizontal.SetActive(!isFree || ids.Length > 2);
            lbl_discount.Value = UtilsFunc.GetDiscountString(pack.discount);
            if (!isFree) PayTimeLimitView.ShowPrice(pack, obj_gem, lbl_gem, price, oldPrice);
            btn_buy.OnTap(() =>
            {
                if (isFree) modulePayment.GetPayContinuityFreeReward(info.scheduleId).Forget();
                else modulePayment.PayTimeLimitBuy(info.scheduleId, pack);
            });
        }
        lbl_free.Node.SetActive(isFree);
        if (isFree) foreach (var node in (Node[])[price.Node, oldPrice.Node, obj_gem]) node.SetActive(false);
        obj_discount.SetActive(!isFree);
        bg_discount.SetTexture("continuityicon", "discount_" + info.pictureSuffix);
        icon_back.SetTexture(PayContinuityView.PictureOf(info));

        // With continuityIdx 1, card 0 is done, card 1 can be taken and card 2 is locked.
        bool isLocked = info.continuityIdx < index, isDone = index < info.continuityIdx;
        mask.SetActive(isLocked);
        obj_lock.SetActive(isLocked);
        mask.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.payment.before"));
        sold.SetActive(isDone);
        btn_buy.SetActive(!isDone);
        Node.OnTap(isDone ? () => PlayRotate(final: false) : null);
    }

    /// <summary>Shows its front with the prizes again at once, even while it is turning.</summary>
    internal void TurnBack()
    {
        // A routine stopped halfway never reaches its last lines, so the flags, the angle and the
        // back are reset by hand.
        StopAllRoutines();
        Tweens.Kill(Node);
        isFront = true;
        _canRotate = true;
        Node.LocalAngles = default;
        root_back.SetActive(false);
    }

    /// <param name="final">Whether it turns over for good, at the end of the chain.</param>
    public void PlayRotate(bool final)
    {
        if (_canRotate) StartRoutine(Turn(final));
    }

    IEnumerator Turn(bool final)
    {
        _canRotate = false;
        // At 90 degrees the card is edge-on, so the sides can be swapped unseen before it goes on
        // to 180 or back to 0. isFront names the side being left until the last line.
        Node.LocalRotate(new(0, 90, 0), HALF_TURN);
        yield return Wait.Seconds(HALF_TURN);
        root_reward.SetActive(!isFront);
        root_back.SetActive(isFront);
        if (isFront)
        {
            parent.SetActive(final);
            icon_back.Node.SetParent(final ? parent : now_parent, keepPlace: false);
        }
        Node.LocalRotate(new(0, isFront ? 180 : 0, 0), HALF_TURN);
        _canRotate = true;
        isFront = !isFront;
    }
}
