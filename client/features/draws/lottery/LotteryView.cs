/*
 * Carries a draw from the start button to the revealed chests. Start checks the clovers and
 * StartLottery asks moduleFriend for a draw; once its status says that chests are laid out,
 * SetData opens the curtain and DropChests lets them fall. A tap then goes through Pick to
 * OpenChest, which requests the prize and has the LotteryItems show what they held, or puts the
 * chest back on failure. Two flags block input meanwhile, and the routines must lower them again.
 * The flag canStart lives in moduleFriend, because FriendLotteryAutoBuyView sets it too.
 */
using System.Collections;

namespace Town;

/// <summary>The lottery (clover booth), shown as a small theatre: chests drop onto the stage, and the player picks one.
/// Afterwards the others show what they held.</summary>
public sealed class LotteryView : LayoutBase
{
    const float BEFORE_CHESTS = 0.3f, BETWEEN_CHESTS = 0.05f, AFTER_CHESTS = 0.5f, RATTLES = 1, SEEN = 2, REVEALED = 1, SAG = 5;

    public Node mask, btn_close, btn_help, btn_start, lbl_choose_chest, curtain_left, curtain_right;
    public Text lbl_clover_count, lbl_clover_cost;
    public LotteryItem[] reward_chests;

    /// <summary>The chest that was picked, shown large: closed, then open.</summary>
    public Node obj_reward_chest, obj_reward_unreceive, obj_reward_receive;
    public float _timeInterval = 1;

    /// <summary>Whether something moves. Chests and buttons don't answer then, and the cross is grey.</summary>
    bool isShowAnim { get; set => btn_close.Grey(field = value); }

    /// <summary>Whether a chest is being opened and the others show what they held.</summary>
    bool isStartReward;

    /// <summary>
    /// Keeps the curtain from opening twice: SetData runs at each lottery update, but plays the
    /// opening only while this is false. CloseCurtain resets it.
    /// </summary>
    bool _isOpen;

    static int Clovers => CloverPrice.Owned;

    public override bool HideMainMenu => true;

    public static void Show() => Open<LotteryView>(static view => view.SetData(init: true));

    public override void OnShow()
    {
        // Cleared of what an earlier visit left: OnHide stops the routines that would have lowered
        // the flags.
        moduleFriend.canStart = true;
        isShowAnim = isStartReward = false;
        (curtain_left.Rect.Pivot, curtain_right.Rect.Pivot) = (new(0, 1), new(1, 1)); // they open to the sides
        InitChest();
        CloseCurtain();
        btn_help.OnTap(() => { if (!IsBusy) LotteryHelpView.Show(); });
        btn_start.OnTap(Start);
        foreach (var curtain in new[] { curtain_left, curtain_right }) curtain.PointsTo(btn_start);
        Listen(moduleFriend, ModuleFriend.EVENT_LOTTERY_UPDATE, () => SetData(init: true));
        // The bag changes only the clover numbers, so the button, the label and the curtain are
        // left alone.
        Listen(EventConfig.BAG_INFO_UPDATE, () => SetData(init: false));
    }

    public override void OnHide()
    {
        // Stopped before the reset, or a running routine could go on changing the chests after
        // they were cleared.
        StopAllRoutines();
        InitChest();
        CloseCurtain();
    }

    bool IsBusy => isShowAnim || isStartReward;

    protected override void CloseByHand()
    {
        if (!IsBusy) Hide();
    }

    void SetData(bool init)
    {
        // While a chest is being opened, an update must not touch label, button or curtain;
        // OpenChest switches them at its own moments.
        if (init && !isStartReward)
        {
            bool isLaidOut = moduleFriend.GetLotteryStatus() != QMConfig.FRIEND_LOTTERY_TYPE_CLOSE;
            lbl_choose_chest.SetActive(isLaidOut);
            btn_start.SetActive(!isLaidOut);
            if (isLaidOut && !_isOpen) PlayCurtainAnim();
        }
        int clovers = Clovers, most = Settings.FriendLotteryCostItemMax;
        lbl_clover_count.Value = $"{clovers}/{most}";
        lbl_clover_count.SetColorTo(clovers < most ? "some" : "full");
        lbl_clover_cost.Value = $"{CloverPrice.Each}";
        for (int i = 0; i < reward_chests.Length; i++)
        {
            // A copy for each turn, because the lambda would otherwise share the loop's variable
            // and each chest would pass the value it has after the loop.
            int index = i;
            reward_chests[i].obj_unreceived.OnTap(() => Pick(index));
        }
    }

    // ---- before

    async Task Start()
    {
        if (!moduleFriend.canStart || IsBusy) return;
        // Blocks a second tap until the outcome is known. StartLottery releases it after the
        // reply, and the window that sells clovers releases it when it hides, even if nothing was
        // bought.
        moduleFriend.canStart = false;
        if (Clovers < CloverPrice.Each) FriendLotteryAutoBuyView.Show(() => StartLottery().Forget());
        else await StartLottery();
    }

    /// <summary>Starts a draw. If the server refuses, the button works again and the window can be closed.</summary>
    async Task StartLottery()
    {
        InitChest();
        // Also resets _isOpen, without which SetData wouldn't open the curtain for the new draw.
        CloseCurtain();
        isShowAnim = true;
        bool isStarted = await moduleFriend.StartFriendLottery(true);
        moduleFriend.canStart = true;
        // Lowered here only on refusal. After a success it stays up until DropChests ends, so that
        // chests can't be picked while they fall.
        if (!isStarted) isShowAnim = false;
    }

    void CloseCurtain()
    {
        _isOpen = false;
        foreach (var curtain in (Node[])[curtain_left, curtain_right])
        {
            // Ended first, because a tween still running would overwrite the scale and angle set
            // next.
            Tweens.Kill(curtain);
            curtain.LocalScale = Vector3.One;
            curtain.LocalAngles = default;
        }
    }

    void PlayCurtainAnim()
    {
        _isOpen = true;
        isShowAnim = true;
        // Runs alongside the curtain: the first chest falls after 0.3 seconds, while the curtain
        // with its default of 1 is still opening. With six chests input returns after 0.3 + 6 ×
        // 0.05 + 0.5 = 1.1 seconds.
        StartRoutine(DropChests());
        foreach (var (curtain, angle) in (ReadOnlySpan<(Node, float)>)[(curtain_left, SAG), (curtain_right, -SAG)])
        {
            curtain.ScaleX(0, _timeInterval).SetEase(Ease.InSine);
            curtain.LocalRotate(new(0, 0, angle), _timeInterval);
        }
    }

    IEnumerator DropChests()
    {
        yield return Wait.Seconds(BEFORE_CHESTS);
        foreach (var chest in reward_chests)
        {
            chest.PlayInitAnim();
            yield return Wait.Seconds(BETWEEN_CHESTS);
        }
        yield return Wait.Seconds(AFTER_CHESTS);
        isShowAnim = false;
    }

    void InitChest()
    {
        Tweens.Kill(obj_reward_chest);
        obj_reward_chest.SetActive(false);
        obj_reward_unreceive.SetActive(true);
        obj_reward_receive.SetActive(false);
        // Clear leaves the chests active but transparent, so the stage looks empty until
        // PlayInitAnim fades them in.
        foreach (var chest in reward_chests) chest.Clear();
    }

    // ---- the choice

    void Pick(int index)
    {
        if (IsBusy) return;
        // Without a draw in progress a tap only tells the player what one costs.
        if (moduleFriend.GetLotteryStatus() == QMConfig.FRIEND_LOTTERY_TYPE_CLOSE)
        {
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.clover.first", CloverPrice.Each));
            return;
        }
        // Both are raised before the routine starts, so a second tap finds the view busy.
        isShowAnim = isStartReward = true;
        StartRoutine(OpenChest(index));
    }

    IEnumerator OpenChest(int index)
    {
        var chest = reward_chests[index];
        // Tells AfterRewardSetData later to leave this place empty.
        chest.isChoosed = true;
        chest.obj_unreceived.Node.SetActive(false); // its place stays free
        lbl_choose_chest.SetActive(false);
        obj_reward_chest.SetActive(true);
        // The large chest starts where the picked one stood and grows on its way to the middle.
        // The move takes 1 second, as long as the wait below, so the shaking begins when it
        // arrives.
        obj_reward_chest.Position = chest.Node.Position;
        obj_reward_chest.LocalScale = Vector3.One;
        obj_reward_chest.LocalMove(default, 1);
        obj_reward_chest.Scale(1.5f, 1);
        yield return Wait.Seconds(RATTLES);
        obj_reward_chest.PunchRotation(new(0, 0, 6), RATTLES, vibrato: 6);
        yield return Wait.Seconds(RATTLES);
        // An iterator can't await, so the task is polled once per frame while the closed chest
        // stays in view.
        var reward = moduleFriend.FriendLottery(index);
        while (!reward.IsCompleted) yield return null;
        // Success is tested first, because reading Result of a failed task would throw. A failure
        // and a refusal both put the chest back.
        if (!reward.IsCompletedSuccessfully || !reward.Result)
        {
            PutBack(chest);
            yield break;
        }
        obj_reward_unreceive.SetActive(false);
        obj_reward_receive.SetActive(true);
        SoundManager.Instance.PlayEffect("chest_open");
        yield return Wait.Seconds(SEEN);
        var held = moduleFriend.GetFriendRemainList();
        // Entries belong to chests by position; if the lengths differ, the surplus on either side
        // is skipped.
        for (int i = 0; i < Math.Min(reward_chests.Length, held.Count); i++) reward_chests[i].AfterRewardSetData(held[i]);
        obj_reward_chest.SetActive(false);
        yield return Wait.Seconds(REVEALED);
        // Shown here because SetData left the button alone during the opening.
        btn_start.SetActive(true);
        isShowAnim = isStartReward = false;
    }

    /// <summary>Puts back a chest that the server didn't open, so that the player can pick again.</summary>
    void PutBack(LotteryItem chest)
    {
        obj_reward_chest.SetActive(false);
        chest.isChoosed = false;
        chest.obj_unreceived.Node.SetActive(true);
        // Must come before SetData, which skips the label and button while isStartReward is set.
        // The curtain is still open, so it doesn't play again.
        isShowAnim = isStartReward = false;
        SetData(init: true);
    }
}

/// <summary>A chest on the stage.</summary>
public sealed class LotteryItem : Component
{
    const float FLOOR = -50;

    public Picture obj_unreceived, tex_open;
    public Node obj_received;
    public Picture[] reward_icon;
    public Text[] lbl_reward_count;

    /// <summary>Whether the player has picked this chest. Its prize was shown large already, so it isn't shown here again.</summary>
    [NonSerialized] public bool isChoosed;

    public void Clear()
    {
        // Picture and node are listed separately, since the fade runs on the one and the fall on
        // the other.
        foreach (var part in (EngineObject[])[obj_unreceived, obj_unreceived.Node, obj_received, tex_open]) Tweens.Kill(part);
        isChoosed = false;
        obj_unreceived.Node.SetActive(true);
        obj_unreceived.Color = Color.White with { A = 0 };
        obj_received.SetActive(false);
    }

    /// <summary>Lets the chest fall onto the stage and bounce.</summary>
    public void PlayInitAnim()
    {
        obj_unreceived.Fade(1, 0.5f);
        var chest = obj_unreceived.Node;
        Tweens.Kill(chest);
        chest.LocalPosition = new(0, 120, 0);
        SoundManager.Instance.PlayEffect("place");
        var fall = Tweens.Sequence(chest);
        // Falls from 120 to -80, below its resting height, then rises to -60 and settles at -50,
        // in 0.55 seconds altogether. Chests start 0.05 seconds apart, so their falls overlap.
        fall.Append(chest.LocalMoveY(FLOOR - 30, 0.3f).SetEase(Ease.InQuad));
        fall.Append(chest.LocalMoveY(FLOOR - 10, 0.15f));
        fall.Append(chest.LocalMoveY(FLOOR, 0.1f));
    }

    /// <param name="library">The reward library with what the chest held.</param>
    public void AfterRewardSetData(string library)
    {
        obj_unreceived.Node.SetActive(false);
        if (isChoosed) return;
        obj_received.SetActive(true);
        // Back to 0 first, because the last reveal left it at 20 and the rise would have no
        // distance to cover.
        obj_received.LocalPosition = obj_received.LocalPosition with { Y = 0 };
        obj_received.LocalMoveY(20, 1);
        tex_open.Color = Color.White with { A = 0 };
        tex_open.Fade(1, 1);
        var rewards = TaskActivityTips.RewardsOf(library);
        for (int i = 0; i < reward_icon.Length; i++)
        {
            // Hides the whole slot, not just the icon: with three slots and two rewards the third
            // disappears. Rewards beyond the slots aren't shown.
            reward_icon[i].Node.Parent!.SetActive(i < rewards.Count);
            if (i >= rewards.Count) continue;
            reward_icon[i].SetTexture(rewards[i].icon);
            lbl_reward_count[i].Value = $"x{rewards[i].rewardCount}";
        }
    }
}
