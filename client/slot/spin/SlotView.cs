/*
 * Opens the slot machine's window, fills it and keeps its counters up to date. OnShow resets what
 * earlier animations left behind and subscribes to the module's events; Init fetches the data,
 * draws the counters and, once the symbol pictures are there, builds the reels and sets _isReady.
 * After that the events drive the window: _OnBaseUpdate takes each new record into _baseData, but
 * the counters follow only while IsBlockingInput is false. OnHide stops the animations and clears
 * _baseData, which is how late callbacks can tell that nothing is left to update.
 */
namespace Town;

/// <summary>The window of the slot machine (Feather Annie).
/// This file has what stands still in it, and how it follows the news; spins, prizes and tasks have files of their own.</summary>
public sealed partial class SlotView : LayoutBase
{
    /// <summary>
    /// Stamina from this number on is written in short form: 99999 is still shown in full.
    /// </summary>
    const int SHORT = 100_000;
    const float BLINK = 0.3f;

    public SlotMainItem main;

    /// <summary>A place on a reel, copied for all of them.</summary>
    public SlotIconManager iconManager;
    public SlotReelItem[] slots;
    public Picture bg;
    public Picture? slot_machine_top, slot_machine_left, slot_machine_right, slot_machine_pointer_l, slot_machine_pointer_r;

    /// <summary>Prizes come out here.</summary>
    public Node slot_center;
    public Picture[] lights;
    public Picture img_coin;
    public Text txt_coin, txt_multiply;
    public CurveAddAnimation coin_anim;
    public ButtonPositionEffect btn_spin;
    public ButtonRotationEffect handle_spin;
    public Text txt_spin;
    public Node btn_multiply;
    public ParticleParentHelper dust, celeration_l, celeration_r, cash;

    /// <summary>One large symbol, and the veil behind it.</summary>
    public AlphaGroup obj_show;
    public Picture img_show, mask_show;
    public AlphaGroup obj_multiplier, obj_maxmultiplier;
    public Text txt_multiplier, txt_maxmultiplier, txt_result;

    /// <summary>Where the news of a higher multiplier comes from.</summary>
    public Node init_maxmultiplier;

    TplSlotMachine? _tpl;
    /// <summary>
    /// The latest record, which may be ahead of the counters. It is null before Init and after
    /// OnHide, and the methods that refresh or spin on return early then.
    /// </summary>
    RespSlot.Base? _baseData;
    Sequence? seq_multiplier, seq_maxmultiplier;

    static bool IsStory => StoryDataManager.Instance.IsCurrentStoryPlaying();

    RunningNumber Coin =>
        RunningNumber.Of(txt_coin, static stamina => stamina < SHORT ? $"{stamina}" : UtilsFunc.ConvertNumToShortForm(stamina));

    /// <summary>
    /// The number held by the counter, not the recorded stamina. Code that adds a prize or looks
    /// for a change starts from this.
    /// </summary>
    int _coin => (int)Coin.Value;

    public static void Show()
    {
        GUIManager.Instance.HUDController?.Hide3DTips();
        GUIManager.Instance.HUDController?.HideUITips();
        Open<SlotView>(static view => view.Init().Forget());
    }

    [Sample("machine")]
    static void ShowSample() => Show();

    public override void OnShow()
    {
        BindSpin();
        EventListener.Get(btn_multiply).clickCDTime = 0; // each click is a step
        btn_multiply.OnTap(() =>
        {
            txt_multiply.Value = $"x{moduleSlot.CycleMultiplier()}";
            ShowMultiplierChange();
        });
        foreach (var effect in (ParticleParentHelper[])[celeration_l, celeration_r, cash]) effect.Init();
        dust.Restart();
        ResetLayers();
        coin_anim.Init();
        // Completing the sequence runs its OnComplete, which also takes the veil away. The veil of
        // a large prize symbol doesn't react, as the sequence is null unless a multiplier notice
        // is up.
        mask_show.OnTap(() => seq_maxmultiplier?.Kill(complete: true)); // players who have read it needn't wait
        for (int i = 0; i < lights.Length; i++) Blink(lights[i], isDark: i % 2 == 0);
        Listen(moduleSlot, ModuleSlot.EVENT_BASE_UPDATE, _OnBaseUpdate);
        Listen(moduleSlot, ModuleSlot.EVENT_GIFTBAG_UPDATE, main.RefreshGiftBag);
        // During a spin the bar has to wait for the symbols to land; WinSpecials refreshes it
        // then.
        Listen(moduleSlot, ModuleSlot.EVENT_TASK_UPDATE, () => { if (!ModuleSlot.IsBlockingInput) RefreshTask(isInit: false); });
        // Takes the stamina straight from the module, so the counter moves when a spin is paid
        // for, even though taps are blocked and ShowBase has to wait.
        Listen(moduleSlot, ModuleSlot.EVENT_SPIN_LOCAL_UPDATE, () => RefreshCoin(moduleSlot.GetBaseData()?.stamina ?? 0, isAnim: true));
        Listen(moduleSlot, ModuleSlot.EVENT_SPIN_FINISH, _OnSpinFinish);
        Listen(moduleSlot, ModuleSlot.EVENT_LOG_RP_UPDATE, main.RefreshLogRedPoint);
        Listen(moduleSlot, ModuleSlot.EVENT_LOG_UPDATE, _OnBaseUpdate);
        Listen(moduleSlot, ModuleSlot.EVENT_BLOCK_DISABLED, _OnBlockUpdate);
        Listen(moduleSlot, ModuleSlot.EVENT_GIFTBAG_POPUP, () => { if (ModuleSlot.AutoPlay) DisableAutoPlay(); });
        ObjectPoolManager.Instance.RecycleNoUsedObjects();
        ModuleSlot.IsBlockingInput = false;
    }

    public override void OnHide()
    {
        _baseData = null; // or she would spin once more as soon as the way is free
        UIItemAnimationManager.Instance.ClearCustomDropQueue();
        foreach (var light in lights) Tweens.Kill(light);
        // Stops the reels where they are, without a report that the spin is finished.
        foreach (var reel in slots) reel.ResetSlot();
        _taskTween?.Kill();
        // A result that was still waiting for the reels must not be shown at the next opening.
        _showResult = null;
        _taskTween = null;
        // Keeps StartSpin from doing anything at the next opening until Init has built the reels
        // again.
        _isReady = false;
        // Comes after _baseData is cleared, because _OnBlockUpdate returns on a null record and so
        // starts no automatic spin.
        ModuleSlot.IsBlockingInput = false;
        GUIManager.Instance.Hide(LayoutType.SlotLogView, LayoutType.SlotLogWindowView, LayoutType.SlotGiftBagView, LayoutType.SlotStoreView,
            LayoutType.SlotRankView);
        // A guide may be waiting for the end of a spin that can't come any more, so it gets the
        // event here.
        if (moduleSlot.IsPlayingGuide()) moduleSlot.DispatchEvent(ModuleSlot.EVENT_STORY_SPIN_FINISH);
    }

    protected override void CloseByHand() => GUIManager.Instance.HideAllSlotView();

    void ResetLayers()
    {
        Rest(obj_show);
        Rest(obj_multiplier);
        Rest(obj_maxmultiplier);
        // The sequences belong to the nodes that Rest has just cleared, so their OnComplete can't
        // be relied on to reset these fields. Left set, they would make the notices return early
        // and never appear again.
        seq_multiplier = null;
        seq_maxmultiplier = null;
        Tweens.Kill(mask_show);
        mask_show.Color = mask_show.Color with { A = 0 };
        mask_show.Node.SetActive(false);
        Tweens.Kill(txt_result.Node);
        txt_result.Node.LocalScale = Vector3.One;
        txt_result.Value = moduleSlot.GetLastResult();
        _taskTween?.Kill();

        static void Rest(AlphaGroup layer)
        {
            // Scaling and moving run on the node, fading on the group, so both have to be stopped.
            Tweens.Kill(layer.Node);
            Tweens.Kill(layer);
            layer.Alpha = 0;
            layer.Node.LocalScale = Vector3.One;
            layer.Node.SetActive(false);
        }
    }

    /// <summary>Lets a light blink. In the chain every other one is lit.</summary>
    static void Blink(Picture light, bool isDark)
    {
        Tweens.Kill(light);
        light.Color = light.Color with { A = isDark ? 0 : 1 };
        // One round takes four times BLINK, 1.2 seconds, and ends with the brightness it began
        // with, so the loop has no jump. Neighbours start opposite and stay so.
        var blinking = Tweens.Sequence(light);
        blinking.Append(light.Fade(isDark ? 1 : 0, BLINK));
        blinking.AppendPause(BLINK);
        blinking.Append(light.Fade(isDark ? 0 : 1, BLINK));
        blinking.AppendPause(BLINK);
        blinking.SetLoops(-1);
    }

    async Task Init()
    {
        _tpl = moduleSlot.GetActiveTpl();
        _baseData = moduleSlot.GetBaseData();
        // Without data _isReady stays false, so the reels can't be started.
        if (_tpl is null || _baseData is null) return;
        if (_tpl.slotBg is [_, _]) bg.SetTexture(_tpl.slotBg);
        slot_machine_top?.SetTexture(_tpl.slotTopDecoration);
        slot_machine_left?.SetTexture(_tpl.slotLeftDecoration);
        slot_machine_right?.SetTexture(_tpl.slotRightDecoration);
        slot_machine_pointer_l?.SetTexture(_tpl.slotPointer);
        slot_machine_pointer_r?.SetTexture(_tpl.slotPointer);
        // Counters and tasks are drawn before the wait for the pictures, so the window isn't empty
        // meanwhile.
        RefreshBase(isInit: true);
        main.Init(isMap: false);
        RefreshTask(isInit: true);
        bool hasIcons = await Here(iconManager.Init());
        if (!hasIcons)
        {
            Log.Error("老虎机图标加载失败，正在关闭界面...");
            GUIManager.Instance.HideAllSlotView();
            return;
        }
        // StopOnSymbol saves the result as a single symbol before the reel has stopped. A window
        // closed during a spin therefore opens with that symbol in the middle and chance symbols
        // around it; with nothing saved, all come by chance.
        for (int i = 0; i < slots.Length; i++)
            slots[i].InitReel(i, iconManager,
                UtilsFunc.GetString(ModuleSlot.ReelKey(moduleSlot.GetActiveScheduleId(), i)) is { Length: > 0 } saved
                    ? JsonHelper.FromJson<string>(saved)
                    : []);
        // Hidden only now, because InitReel measures this node and copies it for the cells.
        iconManager.Node.SetActive(false);
        _isReady = true;
        moduleSlot.CheckGiftBagAutoDisplay("");
        // AutoPlay is kept outside the window, so automatic spins go on after reopening if there
        // is stamina for one. The other branch also sets the button and its text to their normal
        // state.
        if (ModuleSlot.AutoPlay && moduleSlot.CanSpin()) EnableAutoPlay();
        else DisableAutoPlay();
    }

    public void RefreshBase(bool isInit)
    {
        if (_baseData is null) return;
        RefreshCoin(_baseData.stamina, !isInit);
        txt_multiply.Value = $"x{_baseData.spinMultiplier}";
    }

    public void RefreshCoin(int targetValue, bool isAnim)
    {
        if (isAnim)
        {
            // Without a change no run is started. The pictures below are set only by calls without
            // animation, as Init makes.
            if (_coin != targetValue) Coin.RunTo(targetValue);
            return;
        }
        Coin.Set(targetValue);
        img_coin.SetTexture(moduleSlot.GetSymbolIcon(QMConfig.SLOT_SYMBOL_STAMINA));
        coin_anim.SetIcon(moduleSlot.GetSymbolIcon(QMConfig.SLOT_SYMBOL_STAMINA));
    }

    /// <summary>During a spin only the record changes; the counters follow when nothing is left to play.</summary>
    void _OnBaseUpdate()
    {
        _baseData = moduleSlot.GetBaseData();
        main.UpdateBaseData();
        // While taps are blocked the new values stay hidden, so that a prize isn't counted before
        // it lands; Release shows them later.
        if (!ModuleSlot.IsBlockingInput) ShowBase();
        main.RefreshVillageRedPoint();
    }

    void ShowBase()
    {
        RefreshBase(isInit: false);
        main.RefreshBase(isInit: false);
    }

    // ---- multipliers

    public void ShowMultiplierChange()
    {
        txt_multiplier.Value = UtilsFunc.I18n("ui.slot.multiplier", moduleSlot.GetMultiplier());
        // Quick clicks only change the text of the notice that is already up, instead of starting
        // it anew each time.
        if (seq_multiplier is not null) return;
        seq_multiplier = Appear(obj_multiplier);
        var node = obj_multiplier.Node;
        seq_multiplier.Append(node.Scale(1, 0.3f));
        seq_multiplier.Append(node.Scale(1.2f, 0.45f));
        seq_multiplier.Append(node.Scale(0, 0.2f));
        seq_multiplier.Insert(0, obj_multiplier.Fade(1, 0.2f));
        // Growing takes 0.3 + 0.45 = 0.75 seconds, so the fade starts exactly with the shrinking
        // and both end at 0.95.
        seq_multiplier.Insert(0.75f, obj_multiplier.Fade(0, 0.2f));
        seq_multiplier.OnComplete(() =>
        {
            seq_multiplier = null;
            node.SetActive(false);
        });
    }

    static Sequence Appear(AlphaGroup notice)
    {
        notice.Alpha = 0;
        notice.Node.LocalScale = default;
        notice.Node.SetActive(true);
        // Tied to the node, so that ResetLayers can stop it by killing the node's tweens.
        return Tweens.Sequence(notice.Node);
    }

    /// <summary>Says that the player has so much stamina that a spin may take more of it.</summary>
    public void ShowMaxMultiplierChange(int curMaxMultiplier)
    {
        txt_maxmultiplier.Value = $"X{curMaxMultiplier}";
        if (seq_maxmultiplier is not null) return;
        var node = obj_maxmultiplier.Node;
        // The notice flies from here to the origin of its parent and back again at the end.
        var home = init_maxmultiplier.LocalPosition;
        Veil(0, 0.6f, 0.4f);
        node.LocalPosition = home;
        seq_maxmultiplier = Appear(obj_maxmultiplier);
        seq_maxmultiplier.Insert(0, node.Scale(1, 0.4f).SetEase(Ease.OutBack));
        seq_maxmultiplier.Insert(0, node.LocalMove(default, 0.4f).SetEase(Ease.OutBack));
        seq_maxmultiplier.Insert(0, obj_maxmultiplier.Fade(1, 0.2f));
        // It arrives after 0.4 seconds, stands for 3 and is gone at 3.7. The fade starts a little
        // later than the shrinking and ends with it.
        seq_maxmultiplier.Insert(3.4f, node.Scale(0, 0.3f).SetEase(Ease.InBack));
        seq_maxmultiplier.Insert(3.4f, node.LocalMove(home, 0.3f).SetEase(Ease.InBack));
        seq_maxmultiplier.Insert(3.5f, obj_maxmultiplier.Fade(0, 0.2f));
        seq_maxmultiplier.OnComplete(() =>
        {
            seq_maxmultiplier = null;
            node.SetActive(false);
            mask_show.Node.SetActive(false);
        });
    }

    Tween Veil(float from, float to, float time)
    {
        // Stops a fade still under way, such as the one from HideReward, whose end would switch
        // off the veil that is needed now. The new tween is returned so that a caller can hide the
        // veil when it is done.
        Tweens.Kill(mask_show);
        mask_show.Node.SetActive(true);
        mask_show.Color = mask_show.Color with { A = from };
        return mask_show.Fade(to, time);
    }
}
