/*
 * Fills windows that sell exactly one pack. The shared base class takes an offer in SetData, shows
 * price, seller, background and the first reward, then calls ShowRest so that the concrete window
 * can place the remaining rewards. The concrete classes supply only the main picture, a fallback
 * face and that last step. SetData also keeps the offer, from which Update rewrites the remaining
 * time.
 */
namespace Town;

/// <summary>A single pack in a window of its own: one large thing, and up to three more.</summary>
[ForScripts]
public sealed class PayTimeLimitGiftView : PayTimeLimitOnePack
{
    public Node goods1, goods2, goods3;
    public Picture imgLeftIcon, imgGoods1_1, imgGoods2_1, imgGoods2_2, imgGoods3_1, imgGoods3_2, imgGoods3_3;
    public Text textGoods1_1, textGoods2_1, textGoods2_2, textGoods3_1, textGoods3_2, textGoods3_3;

    protected override Picture MainIcon => imgLeftIcon;

    protected override string Who => "face-magda";

    protected override void ShowRest(IReadOnlyList<RewardItemData> rewards)
    {
        (Node Group, (Picture Icon, Text Count)[] Cells)[] groups =
        [
            (goods1, [(imgGoods1_1, textGoods1_1)]),
            (goods2, [(imgGoods2_1, textGoods2_1), (imgGoods2_2, textGoods2_2)]),
            (goods3, [(imgGoods3_1, textGoods3_1), (imgGoods3_2, textGoods3_2), (imgGoods3_3, textGoods3_3)])
        ];
        foreach (var (i, (group, cells)) in groups.Index())
        {
            // Group i has i + 1 cells beside the main picture, so it fits when there are i + 2
            // rewards. With 3 rewards, Min(3, 4) is 3 and only i = 1 (goods2) is shown; 6 rewards
            // are capped at 4 and show goods3; with one or none, no group matches.
            bool isShown = Math.Min(rewards.Count, groups.Length + 1) == i + 2;
            group.SetActive(isShown);
            if (!isShown) continue;
            // The first reward is skipped because MainIcon already shows it. Zip stops at the
            // shorter side, so rewards after the fourth are left out.
            foreach (var ((icon, count), prize) in cells.Zip(rewards.Skip(1)))
            {
                icon.SetTexture(prize.icon);
                count.Value = $"{prize.rewardCount}";
            }
        }
    }
}

/// <summary>A single pack in a window of its own, with one large thing and nothing else.</summary>
[ForScripts]
public sealed class PayTimeLimitNoGiftView : PayTimeLimitOnePack
{
    public Picture imgIcon;

    protected override Picture MainIcon => imgIcon;

    protected override string Who => "face-hob";

    protected override void ShowRest(IReadOnlyList<RewardItemData> rewards) { }
}

/// <summary>What both have in common: who sells the pack, until when, and for how much.</summary>
public abstract class PayTimeLimitOnePack : Component
{
    public Text textTitle, textTime, textCount, textPrice, textOldPrice, textOffPercent, textGemPrice;
    public Node gemNode, btnConfirm, btnClose;
    public Picture imgBackground, imgNPC;

    RespPayTimeLimit.Info? _info;

    protected abstract Picture MainIcon { get; }

    protected abstract string Who { get; }

    protected abstract void ShowRest(IReadOnlyList<RewardItemData> rewards);

    [ForScripts] public void SetData(RespPayTimeLimit.Info info)
    {
        // Only the first pack counts. If the list is null or empty, the method leaves before _info
        // is set, so Update gets no new offer to count down.
        if (info.tpls is not [var pack, ..]) return;
        _info = info;
        textTitle.Value = UtilsFunc.I18n(info.title ?? "");
        PayTimeLimitView.ShowPrice(pack, gemNode, textGemPrice, textPrice, textOldPrice);
        textOffPercent.Value = UtilsFunc.GetDiscountString(pack.discount);
        PayTimeLimitView.ShowWho(imgNPC, pack.npcIcon, Who);
        imgBackground.SetTexture(info.imgBundleName, info.icon + "_bg");
        // Without rewards the main picture and its count keep what they had before.
        if (pack.rewards is [var first, ..])
        {
            MainIcon.SetTexture(first.icon);
            textCount.Value = $"{first.rewardCount}";
        }
        ShowRest(pack.rewards);
        btnConfirm.OnTap(() => modulePayment.PayTimeLimitBuy(info.scheduleId, pack));
        btnClose.OnTap(static () => GUIManager.Instance.HideLayout(LayoutType.PayTimeLimitView));
    }

    protected override void Update()
    {
        // Until SetData has accepted an offer, the label is left alone.
        if (_info is { } offer) textTime.Value = PayTimeLimitView.TimeLeft(offer);
    }
}
