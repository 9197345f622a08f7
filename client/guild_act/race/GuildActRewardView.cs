/*
 * Shows the score chests of a guild round and, when prizes are due, claims and plays them. Show
 * leads to _SetData, which fills the chests from cheapest to dearest and ends in _CheckRewards;
 * that claims the payout and starts the opening animation. A tap on rewardMask then sends the
 * prizes to the bag and closes the window. _routine tells both animations apart from idle time,
 * and a queue of unopened payouts is shared between the opening animation and a callback that
 * passes on whatever is left in it.
 */
using System.Collections;
using static Town.RespCommon;

namespace Town;

/// <summary>The chests of a round, each with the score it takes. After the round they open one by one,
/// and one tap takes everything that was in them.</summary>
public sealed class GuildActRewardView : LayoutBase
{
    const float BEFORE = 0.5f, AFTER = 0.6f;

    public Node mask, btnClose, rewardMask, posBag;
    public GuildActItemReward[] items;
    public Text txtCollect;

    int _guildScore;
    /// <summary>
    /// Set while chests open or prizes fly. FlyRewards ignores taps meanwhile, so each animation
    /// has to clear it at its end or the window could no longer be tapped away.
    /// </summary>
    Routine? _routine;
    RespGuildActScoreReward[] _paid = [];

    /// <param name="guildScore">Below 0: the guild's own.</param>
    public static void Show(int guildScore) => Open<GuildActRewardView>(view => view._SetData(guildScore).Forget());

    protected override void OnCreated() => rewardMask.OnTap(FlyRewards);

    public override void OnShow()
    {
        // The prizes may fall due while the window is open.
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_REWARD_CHANGE, () =>
        {
            // The first chest is active only once _SetData has given it a tier. An event before
            // that needs no check here, because _SetData ends with one itself.
            if (items[0].Node.ActiveSelf && moduleGuildAct.HasScoreReward()) _CheckRewards().Forget();
        });
        _paid = [];
        rewardMask.SetActive(false);
        foreach (var item in items) item.Node.SetActive(false);
        txtCollect.Value = UtilsFunc.I18n("ui.guild.act.reward.tip");
    }

    public override void OnHide()
    {
        _routine?.Stop();
        _routine = null;
    }

    async Task _SetData(int guildScore)
    {
        _guildScore = guildScore < 0 ? await Here(moduleGuildAct.GetGuildScore()) : guildScore;
        var (players, level) = (await Here(moduleGuildAct.GetPlayerNum()), await Here(moduleGuildAct.GetGuildJoinLevel(-1)));
        // The order matters: payouts are later matched to chests by position alone. Chests without
        // a tier get null and hide themselves.
        TplGuildActivityScoreReward[] tiers = [.. (moduleGuildAct.GetScoreRewardTpls() ?? []).OrderBy(tier => tier.Threshold(players))];
        for (int i = 0; i < items.Length; i++) items[i].SetData(tiers.ElementAtOrDefault(i), players, _guildScore, level);
        await _CheckRewards();
    }

    /// <summary>
    /// Claims what is due. Without a score prize the matter is marked as settled at once; a null
    /// answer to the claim leaves it unsettled, so a later call can try again.
    /// </summary>
    async Task _CheckRewards()
    {
        if (!moduleGuildAct.IsGetRewardTime()) return;
        if (!moduleGuildAct.HasScoreReward())
        {
            if (!moduleGuildAct.HasSettled(ModuleGuildAct.RewardType.Score)) moduleGuildAct.SetSettled(ModuleGuildAct.RewardType.Score);
            return;
        }
        if (await moduleGuildAct.GuildGetActivityScoreReward() is not { } paid) return;
        moduleGuildAct.SetSettled(ModuleGuildAct.RewardType.Score);
        // The callback below reads this queue only when it runs, so it passes on what is left by
        // then: of 3 payouts with 1 chest opened, 2.
        var unseen = new Queue<RespGuildActScoreReward>(paid);
        // For those who leave before all are open.
        GUIManager.Instance.WhenFree(() => BagDataManager.Instance.OnMineOutput(unseen.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null))
            .Forget();
        // The window may have been closed during the request. The callback already holds the
        // payouts, so only the animation is dropped.
        if (!isShow) return;
        _paid = paid;
        rewardMask.SetActive(true);
        _routine = StartRoutine(_ShowRewardAnim(unseen));
    }

    IEnumerator _ShowRewardAnim(Queue<RespGuildActScoreReward> unseen)
    {
        yield return Wait.RealSeconds(BEFORE);
        foreach (var item in items)
        {
            // Fewer payouts than chests end the opening early; payouts beyond the last chest stay
            // in the queue.
            if (!unseen.TryPeek(out var chest)) break;
            yield return item.ShowRewardAnim(chest);
            // Removed only after its animation has ended, so a chest interrupted halfway still
            // counts as unseen.
            unseen.Dequeue();
        }
        txtCollect.Value = UtilsFunc.I18n("ui.guild.act.match.reward.click");
        _routine = null;
    }

    void FlyRewards()
    {
        if (_routine is null) _routine = StartRoutine(_ShowFlyAnim());
    }

    IEnumerator _ShowFlyAnim()
    {
        for (int i = 0; i < _paid.Length && i < items.Length; i++) yield return items[i].ShowFlyAnim(posBag.Position);
        // Lets the last prize land: it flies for 0.45 s, while NEXT and AFTER together wait 0.12 +
        // 0.6 = 0.72 s.
        yield return Wait.RealSeconds(AFTER);
        // With the field cleared first, OnHide finds nothing to stop, and this routine can still
        // reach the call after Hide.
        _routine = null;
        Hide();
        moduleGuildAct.TriggerGlobalRankStory();
    }
}

/// <summary>A chest: for a higher league, still to be reached, or won.</summary>
public sealed class GuildActItemReward : Component
{
    const float OPENING = 0.3f, NEXT = 0.12f, FLIGHT = 0.45f;

    public Picture rawReward, rawIcon;
    public Node imageLocked, imageReached, panelReward;
    public Text txtScore;
    public CommonItem[] won;

    /// <summary>Where the prizes lie before they fly to the bag.</summary>
    Vector3[]? _places;

    public void SetData(TplGuildActivityScoreReward? tier, int players, int score, int level)
    {
        Node.SetActive(tier is not null);
        if (tier is null) return;
        // The league comes before the score: at level 2, a chest of level 3 stays locked however
        // many points there are.
        bool isLocked = level < tier.level, isReached = !isLocked && score >= tier.Threshold(players);
        panelReward.SetActive(false);
        imageLocked.SetActive(isLocked);
        imageReached.SetActive(isReached);
        rawReward.SetTexture(tier.icon);
        rawReward.Color = Color.White with { A = isReached ? 1 : 0.5f };
        var needed = moduleTpl.GetGuildActivityLevelTpl(tier.level);
        if (isLocked) rawIcon.SetTexture(needed?.icon);
        txtScore.Value = isLocked ? UtilsFunc.I18n(needed?.nameId ?? "") : UtilsFunc.Number(tier.Threshold(players));
        Node.OnTap(() => moduleView.ShowStaticTips(isLocked
            ? UtilsFunc.I18n("ui.guild.act.reward.locked", UtilsFunc.I18n(needed?.nameId ?? ""))
            : UtilsFunc.I18n(isReached ? "ui.guild.act.reward.reached" : "ui.guild.act.reward.unreached")));
    }

    public IEnumerator ShowRewardAnim(RespGuildActScoreReward reward)
    {
        // Remembered once, before any flight has moved the prizes, so that each opening can put
        // them back.
        _places ??= [.. won.Select(static item => item.Node.LocalPosition)];
        txtScore.Value = ""; // the prizes need the room
        rawReward.Node.PunchScale(new(0.25f), OPENING);
        yield return Wait.RealSeconds(OPENING);
        foreach (var item in won) item.Node.SetActive(false);
        panelReward.SetActive(true);
        for (int i = 0; i < Math.Min(won.Length, reward.itemDrop.Length); i++)
        {
            won[i].Node.SetActive(true);
            won[i].SetData(PrizeOf(reward.itemDrop[i]), bindTips: false, num_prefix: "x");
            won[i].Node.LocalPosition = _places[i];
            won[i].Node.LocalScale = Vector3.Zero;
            won[i].Node.Scale(1, OPENING).SetEase(Ease.OutBack);
            // Shorter than the 0.3 s a prize takes to grow, so the next one appears while the last
            // is still growing.
            yield return Wait.RealSeconds(NEXT);
        }
    }

    static RewardItemData PrizeOf(DropInfo drop) => drop.itemId switch
    {
        "1" => new(QMConfig.PRICE_TYPE_SUPERMONEY, QMConfig.MAPITEM_TYPE_FINANCE, drop.count),
        "2" => new(QMConfig.PRICE_TYPE_MONEY, QMConfig.MAPITEM_TYPE_FINANCE, drop.count),
        _ => new(drop.itemId, QMConfig.MAPITEM_TYPE_ITEM, drop.count)
    };

    public IEnumerator ShowFlyAnim(Vector3 bag)
    {
        foreach (var item in won)
        {
            // A chest that was not opened may hold prizes that are active themselves under a
            // hidden panel, so both are checked.
            if (!item.Node.ActiveSelf || !panelReward.ActiveSelf) continue;
            item.Node.Move(bag, FLIGHT).SetEase(Ease.InSine).OnEnd(() => item.Node.SetActive(false));
            yield return Wait.RealSeconds(NEXT);
        }
    }
}
