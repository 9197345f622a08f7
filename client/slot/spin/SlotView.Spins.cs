namespace Town;

// A spin from the tap to the stop of the last reel, started by the player or automatically.
public partial class SlotView
{
    const int BAIT = 25, MOST_FAILURES = 3;

    public float accelTime = 0.5f, decelTime = 1;

    /// <summary>Seconds for which the reels turn before the server is asked what they bring.</summary>
    public float startDelay = 2;

    Action? _showResult;

    /// <summary>Whether the reels have their pictures. Without them they would turn for ever.</summary>
    bool _isReady;

    public bool IsSpinning() => Array.Exists(slots, static reel => reel.isSpinning);

    void BindSpin()
    {
        foreach (var way in (Button3DEffect[])[btn_spin, handle_spin])
        {
            way.OnTap(OnClickSpin);
            way.customFunc = () => { if (ModuleSlot.AutoPlay) DisableAutoPlay(); }; // also while nothing else can be tapped
        }
        EventListener.Get(btn_spin.Node).onLongPress = (_, isHeld) =>
        {
            if (isHeld && !IsStory && !ModuleSlot.AutoPlay && moduleSlot.CanSpin()) EnableAutoPlay();
        };
    }

    public void OnClickSpin()
    {
        SoundManager.Instance.PlayEffect("slot_button");
        if (!moduleSlot.CanSpin()) AskForStamina();
        else if (moduleSlot.GetCurCompletedTasksCount() > 0) RefreshTask(isInit: false); // the basket is emptied first
        else StartSpin();
    }

    void AskForStamina()
    {
        if (ModuleSlot.AutoPlay) DisableAutoPlay();
        if (moduleSlot.GetAllGiftBagData() is [var bag, ..]) SlotGiftBagView.Show(bag);
        else SlotStoreView.Show();
        moduleView.ShowStaticTipsWithId("ui.slot.tips.insufficient.coin");
    }

    public void StartSpin()
    {
        if (!_isReady || IsSpinning()) return;
        ModuleSlot.IsBlockingInput = true;
        foreach (var reel in slots)
        {
            reel.accelTime = accelTime;
            reel.StartSpin();
        }
        ClearSpinResult();
        moduleSlot.HandleSpin((int)(startDelay * 1000)).Forget();
    }

    void ClearSpinResult()
    {
        Tweens.Kill(txt_result.Node);
        txt_result.Node.Scale(0, 0.3f).OnComplete(() => txt_result.Value = "");
    }

    /// <summary>Takes the result of the spin, and lets the reels stop on it.</summary>
    public void InputResult(RespSlot.SpinResult result)
    {
        if (IsSpinning())
        {
            bool isBait = result.results is [var first, var second, _, ..] && first == second && Luck.Dice().Next(100) < BAIT;
            for (int i = 0; i < slots.Length; i++)
            {
                slots[i].decelTime = decelTime;
                slots[i].StopOnSymbol(result.results.ElementAtOrDefault(i) ?? "", isBait && i == slots.Length - 1);
            }
        }
        _showResult = () => ShowResult(result);
    }

    void _OnSpinFinish()
    {
        if (_showResult is { } show) show();
        else Release();
    }

    // ---- automatic spins

    public void EnableAutoPlay()
    {
        SetAutoPlay(true);
        if (!ModuleSlot.IsBlockingInput) OnClickSpin(); // otherwise she goes on as soon as she can
    }

    public void DisableAutoPlay() => SetAutoPlay(false);

    void SetAutoPlay(bool isOn)
    {
        ModuleSlot.AutoPlay = isOn;
        btn_spin.SetActive(!isOn);
        handle_spin.SetActive(!isOn);
        txt_spin.Value = UtilsFunc.I18n(isOn ? "ui.slot.btn.stopspin" : "ui.slot.btn.spin");
    }

    /// <summary>Called when taps count again. Goes on with the next spin, a pack that waits, or the story that waited for it.</summary>
    void _OnBlockUpdate()
    {
        if (!isShow || _baseData is null || ModuleSlot.IsBlockingInput) return;
        if (IsStory)
        {
            if (ModuleSlot.AutoPlay) DisableAutoPlay();
            moduleSlot.DispatchEvent(ModuleSlot.EVENT_STORY_SPIN_FINISH);
        }
        else if (!ModuleSlot.AutoPlay) moduleSlot.CheckGiftBagAutoDisplay("");
        else if (moduleSlot.GetGiftBagQueueCount() > 0)
        {
            DisableAutoPlay();
            moduleSlot.CheckGiftBagAutoDisplay("");
        }
        else if (moduleSlot.FailedSpins >= MOST_FAILURES) DisableAutoPlay();
        else if (!IsSpinning()) OnClickSpin();
    }
}
