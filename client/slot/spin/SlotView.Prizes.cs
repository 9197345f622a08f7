/*
 * Turns the result of a finished spin into sounds, flying icons and new counter values. ShowResult
 * starts one chain per reward: ShowReward presents a large symbol where there is one, Fly sends
 * icons to their place, and the callback on landing updates the display. Taps stay blocked until
 * Release runs, either at once or at the end of a chain, while the chains begun by LeaveFor end by
 * changing windows instead. The chains are callbacks that may come after the window has closed, so
 * they check isShow, and Fly also compares the visit number.
 */
using static Town.QMConfig;

namespace Town;

// What a spin has brought: it shines, flies to where it belongs, and only then does it count. For money alone the player needn't wait.
public partial class SlotView
{
    const float LANDED = 1.7f;
    const int ICON = 100, LOOK_MS = 1000;

    public int maxPerAnimationIcons = 20, maxMoneyBurstCount = 40, moneyAnimMultiplier = 7, moneyBagAnimMultiplier = 10;

    /// <summary>Lets taps count again. The counters show what the player really has, unless a full basket still has to pay.</summary>
    void Release()
    {
        // Both checks are needed: _isPaying covers a basket whose bar is filling, the count covers
        // full ones not yet begun. In either case PlayCurTaskRewardAnimation brings the counters
        // up to date.
        if (!_isPaying && moduleSlot.GetCurCompletedTasksCount() == 0) ShowBase();
        ModuleSlot.IsBlockingInput = false;
        moduleSlot.CheckGiftBagAutoDisplay("");
    }

    void ShowResult(RespSlot.SpinResult result)
    {
        _showResult = null;
        // These three rewards have chains that end the spin themselves, so ShowResult must not
        // release the taps for them.
        bool waits = Array.Exists(result.rewards,
                static reward => reward.logic is SLOT_SYMBOL_SPECIAL or SLOT_SYMBOL_HAMMER or SLOT_SYMBOL_THIEF),
            hasWon = result.rewards.Length > 0;
        // Stamina that comes together with shields is the worth of those that don't fit.
        // WinShields gets the amount and plays it after the shields, which is why the stamina case
        // below is skipped then.
        var stamina = Array.Find(result.rewards, static reward => reward.logic == SLOT_SYMBOL_STAMINA);
        bool hasShield = Array.Exists(result.rewards, static reward => reward.logic == SLOT_SYMBOL_SHIELD);
        PlaySounds(result);
        foreach (var reward in result.rewards)
            switch (reward.logic)
            {
                case SLOT_SYMBOL_MONEY: main.RefreshCash(main.cash + reward.amount, isAnim: true); break;
                case SLOT_SYMBOL_STAMINA when !hasShield: WinStamina(reward.amount); break;
                case SLOT_SYMBOL_SHIELD: WinShields(reward.amount, stamina?.amount ?? 0); break;
                case SLOT_SYMBOL_HAMMER: LeaveFor(SLOT_SYMBOL_HAMMER, SlotMapView.ATTACK, doShake: false); break;
                case SLOT_SYMBOL_THIEF: LeaveFor(SLOT_SYMBOL_THIEF, SlotMapView.RAID, doShake: true); break;
                case SLOT_SYMBOL_SPECIAL: WinSpecials(reward.amount); break;
            }
        ShowSpinResult();
        // Money alone releases at once while its counter still runs. With money and a shield,
        // hasShield is true, and Release is left to the end of WinShields.
        if (!hasWon || (!waits && !hasShield && stamina is null)) Release();
    }

    void PlaySounds(RespSlot.SpinResult result)
    {
        // Counts the symbols on the reels, not the rewards: they set how thick the burst of coins
        // is.
        int money = result.results.Count(static symbol => symbol == SLOT_SYMBOL_MONEY);
        int bags = result.results.Count(static symbol => symbol == SLOT_SYMBOL_MONEYBAG);
        if (result.rewards.Length == 0) return;
        if (money + bags > 0)
        {
            SoundManager.Instance.PlayEffect("slot_cash");
            SetCashAnimationLevel(money, bags);
            cash.Restart();
        }
        if (Array.Exists(result.rewards, static reward => reward.logic == SLOT_SYMBOL_SPECIAL))
            SoundManager.Instance.PlayEffect("slot_special");
        // One distinct symbol means that all reels match. Because of the return above, a match
        // that brings no reward isn't celebrated.
        if (result.results.Distinct().Count() != 1) return;
        celeration_l.Restart();
        celeration_r.Restart();
    }

    void SetCashAnimationLevel(int moneyCount, int moneyBagCount)
    {
        // Has to run before cash restarts, so that the new burst applies. Two money symbols and
        // one bag give 2 * 7 + 1 * 10 = 24 particles; anything above maxMoneyBurstCount is cut.
        foreach (var burst in cash.Node.All<Particles>(inactiveToo: true))
            burst.Burst = Math.Min(maxMoneyBurstCount, moneyCount * moneyAnimMultiplier + moneyBagCount * moneyBagAnimMultiplier);
    }

    void ShowSpinResult()
    {
        // Stops the shrinking begun by ClearSpinResult, whose end would empty the text that is set
        // here.
        Tweens.Kill(txt_result.Node);
        txt_result.Value = moduleSlot.GetLastResult();
        txt_result.Node.Scale(1, 0.3f).SetEase(Ease.OutBack);
    }

    /// <summary>
    /// Starts at slot_center with icons half as large again as at the target: 60 pixels for a
    /// target of 40.
    /// </summary>
    void Fly(string[]? icon, int amount, List<Node> to, float pixels, Action landed, Action? onEach = null) =>
        Fly(slot_center.Position, icon, amount, to, pixels * 1.5f, pixels, landed, onEach);

    /// <summary>Lets a prize fly to where it belongs. Nothing flies, and nothing follows, once the window is closed.</summary>
    void Fly(Vector3 from, string[]? icon, int amount, List<Node> to, float begin, float pixels, Action landed, Action? onEach = null)
    {
        if (!isShow) return;
        // The window may be closed and opened again while icons are in the air. isShow is true
        // again then, but the visit differs, so the old prize is dropped. Only landed is guarded
        // like this; onEach has to check for itself, as LandShield does.
        int visit = ModuleSlot.Visit;
        UIItemAnimationManager.Instance.PlayCustomBounceItemAnim([.. Enumerable.Repeat(icon, Math.Min(maxPerAnimationIcons, amount))], from,
            to, begin, pixels, useGlow: true, callback: () => { if (isShow && visit == ModuleSlot.Visit) landed(); }, callbackDelay: LANDED,
            onPerComplete: onEach, bindedLayout: Node);
    }

    void WinStamina(int amount)
    {
        SoundManager.Instance.PlayEffect("slot_triple");
        // The amount only sets the number of icons and the tip. The counter runs to the recorded
        // stamina, so it ends on the right value whatever it showed before.
        Fly(_tpl?.staminaIcon, amount, [img_coin.Node], img_coin.Node.Rect.Width, () =>
        {
            ShowNumberTips(txt_coin.Node.Position, amount);
            SoundManager.Instance.PlayEffect("slot_common_add");
            RefreshCoin(_baseData!.stamina, isAnim: true);
            Release();
        });
    }

    /// <param name="stamina">How much stamina the shields that no longer fit are worth.</param>
    void WinShields(int amount, int stamina)
    {
        SoundManager.Instance.PlayEffect("slot_triple");
        // Icons aim at the places after the shields already shown: with one shield and two icons,
        // at indexes 1 and 2. An index without a place falls back to the whole row.
        int first = main.shield, icons = Math.Min(maxPerAnimationIcons, amount);
        List<Node> places =
            [.. Enumerable.Range(first, icons).Select(index => main.shields.ElementAtOrDefault(index)?.Node ?? main.obj_shields)];
        ShowReward(SLOT_SYMBOL_SHIELD, doShake: false, () =>
        {
            if (!isShow) return;
            HideReward();
            Fly(_tpl?.shieldIcon, amount, places, main.shields[0].Node.Rect.Width, () =>
            {
                // The wait grows with the number of icons, at 0.075 to 0.15 seconds each: 3 icons
                // give about 450 ms, 10 give 1000 and 20 give 1500.
                if (stamina == 0) Release();
                else PlayCoinAnim(stamina, (int)(Math.Clamp(1f / icons, 0.075f, 0.15f) * icons * 1000)).Forget();
            }, LandShield);
        });
    }

    /// <summary>
    /// Runs once for each shield icon that arrives, and raises the display by one.
    /// </summary>
    void LandShield()
    {
        if (!isShow || _baseData is null) return;
        int next = main.shield + 1;
        // A shield breaks only if it would exceed the limit and the record is full too. Otherwise
        // the display rises, but not above the record.
        bool isTooMany = next > RespSlot.Base.MOST_SHIELDS && _baseData.shields == RespSlot.Base.MOST_SHIELDS;
        SoundManager.Instance.PlayEffect(isTooMany ? "slot_shield_break" : "slot_shield_add");
        if (isTooMany)
            UIItemAnimationManager.Instance.PlayEffectOnUI("shield_break", main.obj_shields.Position, Node, needConvertPos: true);
        else main.RefreshShield(Math.Min(next, _baseData.shields), isAnim: true);
    }

    async Task PlayCoinAnim(int num, int delay)
    {
        // Doesn't run the stamina counter itself; Release does that through ShowBase, unless a
        // basket is still due.
        if (!await Here(ModuleSlot.Pause(delay))) return;
        coin_anim.Play($"+{num}", txt_coin.Node, fromTarget: true, 0.4f, 1, 0.3f, () =>
        {
            if (!isShow) return;
            SoundManager.Instance.PlayEffect("slot_common_add");
            Release();
        });
    }

    void WinSpecials(int amount) => ShowReward(SLOT_SYMBOL_SPECIAL, doShake: false, () =>
    {
        if (!isShow) return;
        HideReward();
        Fly(_tpl?.specialIcon, amount, [img_task.Node], img_task.Node.Rect.Width, () =>
        {
            ShowNumberTips(txt_task.Node.Position, amount);
            SoundManager.Instance.PlayEffect("slot_common_add");
            // Must come before Release. If these symbols fill the basket, RefreshTask sets
            // _isPaying, and Release then leaves the counters alone until the basket has paid.
            RefreshTask(isInit: false);
            Release();
        });
    });

    /// <summary>Goes on to somebody else's fort.</summary>
    void LeaveFor(string symbol, int way, bool doShake)
    {
        SoundManager.Instance.PlayEffect("slot_triple");
        // There is no Release on this way: the block lasts until Hide, where OnHide lifts it.
        ModuleSlot.IsBlockingInput = true;
        ShowReward(symbol, doShake, () => Leave().Forget());

        async Task Leave()
        {
            if (await Here(ModuleSlot.Pause(LOOK_MS))) ModuleSlot.SwapWindows(() =>
            {
                Hide();
                SlotMapView.Show(way);
            });
        }
    }

    // ---- one large symbol

    /// <summary>Shows one large symbol. If it has no picture, goes on at once.</summary>
    void ShowReward(string symbol, bool doShake, Action onComplete)
    {
        var node = obj_show.Node;
        Tweens.Kill(node);
        Tweens.Kill(obj_show);
        obj_show.Alpha = 0;
        node.LocalScale = default;
        node.LocalAngles = default;
        // The chain has to go on even without a picture, or taps would stay blocked.
        if (moduleSlot.GetSymbolIcon(symbol) is not [_, _] icon)
        {
            onComplete();
            return;
        }
        img_show.SetTexture(icon, () =>
        {
            if (!isShow) return;
            node.SetActive(true);
            Veil(0, 0.6f, 0.4f);
            obj_show.Fade(1, 0.4f);
            node.Scale(1, 1).SetEase(Ease.OutBack).OnComplete(() =>
            {
                // onComplete doesn't wait for the shaking, which takes 0.2 + 5 * 0.1 = 0.7 seconds
                // and so fits into the LOOK_MS that LeaveFor waits.
                if (doShake) Shake(node);
                onComplete();
            });
        });
    }

    static void Shake(Node node)
    {
        var shaking = Tweens.Sequence(node);
        shaking.AppendPause(0.2f);
        // The swings change sides and get smaller, and the last angle of 0 leaves the node
        // upright.
        foreach (float angle in (float[])[8, -7, 6, -5, 0])
            shaking.Append(node.LocalRotate(new(0, 0, angle), 0.1f).SetEase(angle > 0 ? Ease.OutSine : Ease.InSine));
    }

    /// <summary>
    /// Fades out symbol and veil while the icons already fly, and switches both off only when they
    /// can't be seen any more.
    /// </summary>
    void HideReward()
    {
        Tweens.Kill(obj_show);
        obj_show.Alpha = 1;
        obj_show.Fade(0, 0.4f).OnComplete(() => obj_show.Node.SetActive(false));
        Veil(0.6f, 0, 0.4f).OnComplete(() => mask_show.Node.SetActive(false));
    }

    void ShowNumberTips(Vector3 position, long change)
    {
        // A last basket passes the difference to the record, which can be zero or less; no tip is
        // shown then.
        if (change <= 0 || !isShow) return;
        string text = $"+{UtilsFunc.Number(change)}";
        GUIManager.Instance.HUDController?.AddTips(GUIManager.Instance.UIWorldPos2MapWorldPos(position), text, text);
    }
}
