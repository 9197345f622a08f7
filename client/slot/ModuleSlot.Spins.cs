using System.Globalization;
using static Town.QMConfig;

namespace Town;

// One spin from the tap to what it brought, its multiplier, and the guide, whose results are fixed.
public partial class ModuleSlot
{
    /// <summary>What the reels stop on when no answer came.</summary>
    static readonly string[] Nothing = [SLOT_SYMBOL_SHIELD, SLOT_SYMBOL_HAMMER, SLOT_SYMBOL_THIEF];

    /// <summary>The highest multiplier that is open from the beginning; 0: not worked out yet.</summary>
    int _initMaxMultiplier;

    /// <summary>A multiplier that has just been reached and waits to be shown; 0 if there is none.</summary>
    int _queuedMaxMultiplier;

    /// <summary>The index of the guide's next spin.</summary>
    int _storyLogicIndex;

    string OfPlayer(string what) => $"{GetActiveScheduleId()}_{what}_{moduleUser.userId}";

    // ---- the multiplier

    public int GetMultiplier() => _baseData?.spinMultiplier ?? 1;

    public int GetMaxMultiplier() => _activeTpl is { multipliers: not [] } tpl && _baseData is not null ? tpl.multipliers[Highest(tpl)] : 0;

    int Highest(TplSlotMachine tpl) =>
        Math.Min(tpl.multipliers.Length - 1, SlotFortRules.HighestMultiplier(tpl.multiplierLocks, _baseData!.maxStamina));

    public int initMaxMultiplier => _initMaxMultiplier != 0 || _activeTpl is not { multipliers: not [] } tpl ? _initMaxMultiplier
        : _initMaxMultiplier = tpl.multipliers[Math.Max(0, Array.LastIndexOf(tpl.multiplierLocks, 0))];

    /// <summary>Restores the multiplier that the player chose last, unless it is too high by now.</summary>
    public void InitMultiplier()
    {
        if (_baseData is null || _scheduleData is null) return;
        int chosen = UtilsFunc.GetInt(OfPlayer("slotMultiplier"), _baseData.spinMultiplier);
        if (chosen > GetMaxMultiplier()) ChooseMultiplier(_activeTpl!.multipliers[0]);
        else _baseData.spinMultiplier = chosen;
    }

    /// <summary>Chooses the next multiplier that is open to the player; after the highest comes the first.</summary>
    public int CycleMultiplier()
    {
        if (_activeTpl is not { } tpl || _baseData is null) return GetMultiplier();
        int next = Array.IndexOf(tpl.multipliers, _baseData.spinMultiplier) + 1;
        ChooseMultiplier(tpl.multipliers[next <= Highest(tpl) ? next : 0]);
        DispatchEvent(EVENT_MULTIPLIER_UPDATE);
        return _baseData.spinMultiplier;
    }

    void ChooseMultiplier(int multiplier)
    {
        _baseData!.spinMultiplier = multiplier;
        UtilsFunc.SetInt(OfPlayer("slotMultiplier"), multiplier);
    }

    public int GetMultiplierNoticeProgress() =>
        _scheduleData is null ? initMaxMultiplier : moduleUser.GetConfig(OfPlayer("slotMultiplierNoticeProgress"), initMaxMultiplier);

    public void SetMultiplierNoticeProgress(int curMaxMultiplier) =>
        moduleUser.SetConfig(OfPlayer("slotMultiplierNoticeProgress"), curMaxMultiplier);

    void NoticeMultiplier()
    {
        if (GetMultiplierNoticeProgress() >= GetMaxMultiplier()) return;
        _queuedMaxMultiplier = GetMaxMultiplier();
        CheckGiftBagAutoDisplay("");
    }

    // ---- a spin

    /// <summary>Spins in a row to which no answer came.</summary>
    public int FailedSpins { get; private set; }

    public bool CanSpin() => _baseData is { } own && own.stamina >= own.spinMultiplier;

    /// <summary>Makes a spin. The stamina for it is gone at once, and comes back if the server doesn't answer.</summary>
    public async Task HandleSpin(int delayMS)
    {
        if (_baseData is null) return;
        var own = _baseData;
        int multiplier = own.spinMultiplier, taken = Math.Min(own.stamina, multiplier);
        TakeStamina(taken);
        bool isAnswered = await Pause(delayMS) && await (IsPlayingGuide() ? SpinSlotMachineStory(multiplier) : SpinSlotMachine(multiplier));
        FailedSpins = isAnswered ? 0 : FailedSpins + 1;
        if (isAnswered) return;
        if (_baseData == own) TakeStamina(-taken); // a newer record knows better
        Show(new() { results = Nothing, rewards = [] });
    }

    void TakeStamina(int count)
    {
        _baseData?.stamina -= count;
        DispatchEvent(EVENT_SPIN_LOCAL_UPDATE);
    }

    static void Show(RespSlot.SpinResult result) => (moduleView.GetLayout(LayoutType.SlotView) as SlotView)?.InputResult(result);

    public Task<bool> SpinSlotMachine(int multiplier) => Spin(new ReqSpinSlotMachine(multiplier));

    /// <summary>Makes the next spin of the guide. If it leads to a fort, that is one to practise on.</summary>
    public async Task<bool> SpinSlotMachineStory(int multiplier)
    {
        if (STORY_SPIN_LOGIC is not { Length: > 0 } lessons) return false;
        string logic = lessons[Math.Clamp(_storyLogicIndex, 0, lessons.Length - 1)];
        if (!await Spin(new ReqSpinSlotMachineStory(logic, multiplier))) return false;
        _storyLogicIndex = (_storyLogicIndex + 1) % lessons.Length;
        if (logic is SLOT_SYMBOL_HAMMER or SLOT_SYMBOL_THIEF) _curTargetData = MakePracticeTarget(logic);
        return true;
    }

    async Task<bool> Spin(Request<RespCommonUpdate<RespSlot.SpinResult>> request)
    {
        string schedule = GetActiveScheduleId();
        if (await moduleNet.SendOnceAsync(request) is not { data: { results: not null } result }) return false;
        ConvertResult(result);
        Show(result);
        for (int i = 0; i < result.results.Length; i++) UtilsFunc.SetString(ReelKey(schedule, i), JsonHelper.ToJson([result.results[i]]));
        return true;
    }

    /// <summary>The key under which this device remembers how a reel stands.</summary>
    public static string ReelKey(string scheduleId, int reel) => $"{scheduleId}_slot{reel}_{moduleUser.userId}";

    /// <summary>Keeps what a spin was worth, in a few words.</summary>
    public void ConvertResult(RespSlot.SpinResult result)
    {
        bool hasShield = Array.Exists(result.rewards, static reward => reward.logic == SLOT_SYMBOL_SHIELD);
        SetLastResult(result.rewards.Select(reward => reward.logic switch
        {
            SLOT_SYMBOL_MONEY => reward.amount.ToString(CultureInfo.InvariantCulture),
            SLOT_SYMBOL_STAMINA when !hasShield => UtilsFunc.I18n("ui.slot.result.stamina"),
            SLOT_SYMBOL_STAMINA or SLOT_SYMBOL_SHIELD => UtilsFunc.I18n("ui.slot.result.shield"),
            SLOT_SYMBOL_HAMMER => UtilsFunc.I18n("ui.slot.result.cannon"),
            SLOT_SYMBOL_THIEF => UtilsFunc.I18n("ui.slot.result.thief"),
            _ => ""
        }).FirstOrDefault(static text => text != "", ""));
    }

    public string GetLastResult() => UtilsFunc.GetString(OfPlayer("slotLastResult"));

    public void SetLastResult(string result) => UtilsFunc.SetString(OfPlayer("slotLastResult"), result);

    public void ReportSpinFinish() => DispatchEvent(EVENT_SPIN_FINISH);

    // ---- pictures

    public string[]? GetSymbolIcon(string symbol) => _activeTpl is not { } tpl ? null : symbol switch
    {
        SLOT_SYMBOL_MONEY => tpl.moneyIcon,
        SLOT_SYMBOL_MONEYBAG => tpl.moneyBagIcon,
        SLOT_SYMBOL_STAMINA => tpl.staminaIcon,
        SLOT_SYMBOL_SHIELD => tpl.shieldIcon,
        SLOT_SYMBOL_HAMMER => tpl.hammerIcon,
        SLOT_SYMBOL_THIEF => tpl.thiefIcon,
        SLOT_SYMBOL_SPECIAL => tpl.specialIcon,
        _ => null
    };

    public string[]? GetStarIcon() => _activeTpl?.starIcon;

    // ---- the guide

    public override bool IsTownStory(string id) => id == GUIDE_ID;

    public bool IsPlayingGuide() =>
        StoryDataManager.Instance.IsCurrentStoryPlaying()
        && StoryDataManager.Instance.GetCurrentStoryConfig()?.id is { } id && id == GUIDE_ID;

    static bool IsFree => !StoryDataManager.Instance.IsCurrentStoryPlaying() && !moduleOtherUser.Viewing;

    public bool CanPlayGuideStory()
    {
        if (!IsFree || GUIDE_ID == "" || StoryDataManager.Instance.IsStoryFinish(GUIDE_ID.ToInt())) return false;
        return _baseData is { unlocked: 1 } && _scheduleData is { status: ActivityState.RUNNING, actTpl: { } act }
            && moduleUser.GetLevel() >= act.minLevel;
    }

    [ForScripts] public bool CanPlayRewardStory() => IsFree && _baseData is not null && HasReward();

    /// <summary>Tells the guide as soon as no window is in the way.</summary>
    public void OfferGuide()
    {
        if (CanPlayGuideStory()) GUIManager.Instance.WhenFree(() => CheckGuideStory(isEnter: false)).Forget();
    }

    /// <summary>Tells the guide, if this is the map for it. Players who have left it halfway are asked first.</summary>
    /// <returns>Whether it has taken over.</returns>
    public bool CheckGuideStory(bool isEnter)
    {
        const string TRIGGERED = "slotGuideStoryTriggered";
        if (!CanPlayGuideStory() || !StoryDataManager.Instance.CanTriggerInCurrentMap(moduleTpl.GetStoryTpl(GUIDE_ID))) return false;
        if (moduleUser.GetConfig(TRIGGERED, 0) == 1)
        {
            ConfirmView.Show(UtilsFunc.I18n("ui.slot.guideconfirm.title"), UtilsFunc.I18n("ui.slot.guideconfirm.desc"), funcOK: Skip,
                funcCancel: TellStory);
            return true;
        }
        TellStory();
        // Another story may have been faster: then this one is still to come.
        if (IsPlayingGuide()) moduleUser.SetConfig(TRIGGERED, 1);
        return true;

        void Skip()
        {
            StoryDataManager.Instance.SetStoryFinishLocal(GUIDE_ID.ToInt(), finished: true);
            moduleStory.SetNoviceGuide(GUIDE_ID, 0, STORY_STATUS_FINISH);
            if (isEnter) SelectSlotView();
        }

        void TellStory()
        {
            if (!CanPlayGuideStory())
            {
                moduleView.ShowStaticTipsWithId("ui.expired.tips");
                return;
            }
            GUIManager.Instance.HideLayouts([GUIManager.Instance.MainMenuType]);
            StoryDataManager.Instance.TriggerStoryById(GUIDE_ID);
        }
    }
}
