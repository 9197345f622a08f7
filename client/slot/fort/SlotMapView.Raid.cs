/*
 * Runs the digging from the first hole to the result. InitData calls ResetRaid, and PrepareDigging
 * then wires the holes and shows the sum and the shovels. Each tap runs Dig, which blocks input,
 * plays the hole's animation, takes away a shovel and shows the find through
 * PlayStealAmountAnimation. When that ends, OnStealDone either frees input for the next hole or
 * closes the raid with the feathers and SlotAttackResultView.
 */
namespace Town;

// A raid: digging a few holes in somebody's garden for money. Which hole holds how much is known here only once it is open.
public partial class SlotMapView
{
    public Node obj_thief, obj_spots;
    public SlotThiefItem[] thief_spots;

    /// <summary>A shovel for each hole that is left.</summary>
    public Node[] dig_icons;

    /// <summary>What was found so far.</summary>
    public Node obj_amount;
    public Text txt_amount;
    public Picture img_cash;

    /// <summary>What the last hole held.</summary>
    public Node obj_has_cash, obj_no_cash;
    public Text txt_has_cash, txt_no_cash;

    /// <summary>Says that the player has found everything.</summary>
    public AlphaGroup obj_perfect;

    /// <summary>The rain of feathers at the end.</summary>
    public ParticleParentHelper eff_fullscreen;
    public float eff_duration = 3;

    /// <summary>
    /// The number of digs that the shovels show at present; RefreshShovel compares it with the
    /// module's count to see which ones to take away.
    /// </summary>
    int _stealCount;

    RunningNumber Amount => RunningNumber.Of(txt_amount);

    void ResetRaid()
    {
        EdgePanel.Of(obj_amount).Hide();
        if (ViewType == RAID) EdgePanel.Of(obj_amount).Come();
        Rest(obj_has_cash, txt_has_cash);
        Rest(obj_no_cash, txt_no_cash);
        Tweens.Kill(obj_perfect);
        Tweens.Kill(obj_perfect.Node);
        obj_perfect.Alpha = 0;
        obj_perfect.Node.LocalScale = default;
        eff_fullscreen.Init();
        eff_fullscreen.SetRateOverTimeMultiplier(0);
    }

    /// <summary>
    /// Puts a popup back to size zero at its own origin with a clear label. This is needed after
    /// each find, because a popup with cash ends up at obj_amount.
    /// </summary>
    static void Rest(Node popup, Text label)
    {
        Tweens.Kill(popup);
        Tweens.Kill(label);
        popup.LocalScale = default;
        popup.LocalPosition = default;
        label.Color = label.Color with { A = 0 };
    }

    void PrepareDigging()
    {
        for (int i = 0; i < thief_spots.Length; i++)
        {
            // A copy for the tap handler: the loop variable is shared, so without it each hole
            // would dig at thief_spots.Length.
            int spot = i;
            thief_spots[i].SetData(i);
            thief_spots[i].spot.OnTap(() => Dig(spot).Forget());
        }
        Amount.Set(moduleSlot.GetTotalSteal());
        _stealCount = moduleSlot.GetStealLeftCount();
        for (int i = 0; i < dig_icons.Length; i++) dig_icons[i].LocalScale = new(i < _stealCount ? 1 : 0);
    }

    async Task Dig(int spot)
    {
        if (ModuleSlot.IsBlockingInput || moduleSlot.IsFieldDigged(spot)) return;
        int visit = ModuleSlot.Visit;
        ModuleSlot.IsBlockingInput = true;
        int found = await Here(thief_spots[spot].PlayDigAnimation());
        if (found < 0 || visit != ModuleSlot.Visit) return;
        RefreshShovel();
        PlayStealAmountAnimation(spot, found);
    }

    public void RefreshShovel()
    {
        int left = moduleSlot.GetStealLeftCount();
        // With _stealCount 3 and 2 digs left, only the icon at index 2 shrinks. The upper limit
        // keeps the loop inside dig_icons if there are more digs than icons.
        for (int i = left; i < Math.Min(_stealCount, dig_icons.Length); i++)
        {
            Tweens.Kill(dig_icons[i]);
            dig_icons[i].Scale(0, 0.4f);
        }
        _stealCount = left;
    }

    /// <summary>Lets a find rise over the garden and drop into the sum, or says that the hole was empty.</summary>
    public void PlayStealAmountAnimation(int stealIndex, int finalAmount)
    {
        // The popup shows what this hole holds. finalAmount is only passed on, through OnStealDone
        // to the result view.
        int cash = moduleSlot.GetCashInSpot(stealIndex);
        var (popup, label) = cash > 0 ? (obj_has_cash, txt_has_cash) : (obj_no_cash, txt_no_cash);
        var play = Tweens.Sequence(popup);
        play.Insert(0, popup.Scale(1, 0.6f).SetEase(Ease.OutBack));
        play.Insert(0, label.Fade(1, 0.6f));
        if (cash > 0)
        {
            var number = RunningNumber.Of(label);
            number.Set(0);
            number.RunTo(cash);
            // After 1.3 seconds the find flies to the sum and lands at 1.6, when the sound plays
            // and the sum gives a little. An empty hole's popup just shrinks where it is.
            play.Insert(1.3f, popup.Move(obj_amount.Position, 0.3f).SetEase(Ease.InCubic).OnComplete(() =>
            {
                SoundManager.Instance.PlayEffect("slot_common_add");
                obj_amount.PunchScale(new(0.2f), 0.1f, vibrato: 1, elasticity: 0);
            }));
            play.Insert(1.3f, popup.Scale(0, 0.3f).SetEase(Ease.InCubic));
            play.Insert(1.3f, label.Fade(0.2f, 0.3f));
        }
        else
        {
            play.Insert(1.2f, popup.Scale(0, 0.3f).SetEase(Ease.InBack));
            play.Insert(1.2f, label.Fade(0, 0.3f).SetEase(Ease.InBack));
        }
        int visit = ModuleSlot.Visit;
        play.OnComplete(() =>
        {
            // The popup is reset even if the player has moved on; only the step after it depends
            // on the view and the visit.
            Rest(popup, label);
            if (isShow && visit == ModuleSlot.Visit) OnStealDone(finalAmount);
        });
    }

    public void OnStealDone(int finalAmount)
    {
        int total = moduleSlot.GetTotalSteal();
        Amount.RunTo(total, 1);
        if (moduleSlot.GetStealLeftCount() > 0)
        {
            // Undoes the block set in Dig. After the last hole input stays blocked until OnShow or
            // OnHide.
            ModuleSlot.IsBlockingInput = false;
            return;
        }
        // The sum of all the holes, dug or not. With fields of 0, 300 and 500 the raid is perfect
        // at 800, and a total of 300 is not.
        int all = _curTargetData?.fields.Sum() ?? 0;
        bool isPerfect = total == all;
        Rain(total, all);
        GUIManager.Instance.HideLayout(LayoutType.SlotTargetInfoView);
        EdgePanel.Of(obj_amount).Leave();
        SoundManager.Instance.PlayEffect(isPerfect ? "slot_steal_perfect" : "slot_steal_normal");
        if (isPerfect)
        {
            obj_perfect.Node.Scale(1, 0.6f).SetEase(Ease.OutBack).SetDelay(0.6f);
            obj_perfect.Fade(1, 0.6f).SetDelay(0.6f);
        }
        SlotAttackResultView.Show(RAID, finalAmount);
    }

    void Rain(int total, int all)
    {
        // Nothing found means no feathers, and this also keeps the division below from having a
        // zero divisor.
        if (total == 0 || all == 0) return;
        // The share found sets the density: 300 of 800 gives 0.375. The cast matters, as
        // whole-number division would give 0.
        eff_fullscreen.SetRateOverTimeMultiplier(total / (float)all);
        eff_fullscreen.SetMaxParticles(total);
        eff_fullscreen.Play();
        // Ends the supply of new feathers after eff_duration. The timer can outlast the view,
        // hence the check of isShow.
        TimerManager.Instance.DelayCallFunc(_ => { if (isShow) eff_fullscreen.SetRateOverTimeMultiplier(0); }, eff_duration);
    }
}
