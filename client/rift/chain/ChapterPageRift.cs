/*
 * Shows the chain in one of two states that Redraw picks: panelWait with a countdown while the
 * cooldown runs, or panelRun with stations, progress and chests. OnPageShow and OnPageHide hold
 * the listeners; EVENT_RIFT_UPDATE leads back to Redraw, and so does the countdown when it reaches
 * its end. Drawing the chests can also start a claim: ChapterItemReward fetches the prize, plays
 * ChapterTipsAnim, hands the loot to the bag and, after the last chest, opens the report. The tips
 * belong to the page, which passes them down to its stations and chests.
 */
namespace Town;

/// <summary>The page of the rifts in the chapter window:
/// the five stations of the chain, or how long it takes until the next one can be opened.</summary>
public sealed class ChapterPageRift : Component
{
    /// <summary>How many stations can be the special one. For each there is a background and an arrangement of the stations.</summary>
    const int GROUNDS = 4;

    public Node panelRun, panelWait, btnSkip, btnRiftReport, btnRiftEvent, riftEventRedPoint, btnRiftChapter, riftChapterRedPoint;
    public Image rawBg;
    public Text txtTitle, txtTime, txtCost;
    public MapUIItemRift[] items;
    public Slider sliderProg;
    public ChapterItemReward[] rewards;
    public MapUIItemGarden btnGarden;
    public ChapterTipsRift tipsRift;
    public ChapterTipsReward tipsReward;
    public ChapterTipsAnim tipsAnim;

    Repeat? _tick;

    /// <summary>
    /// True only between OnPageShow and OnPageHide, so that the listeners are added and removed
    /// once per visit, however often either is called.
    /// </summary>
    public bool isPageShow { get; private set; }

    protected override void OnCreated()
    {
        btnSkip.OnTap(() =>
        {
            if (Price is > 0 and var gems)
                CostGemConfirmView.ShowHurry(gems, moduleRift.GetCooldownRemainTime(), () => moduleRift.SpeedupMap().Forget());
        });
        btnRiftReport.OnTap(RiftReportView.Show);
        btnRiftEvent.OnTap(() => RiftEventView.Show(QMConfig.RIFT_EVENT_MAPTYPE));
        btnRiftChapter.OnTap(RiftChapterView.Show);
    }

    static int Price => RiftRules.HurryPrice(moduleRift.GetCooldownRemainTime(), ModuleRift.MapSpeedupCost);

    public void OnPageShow()
    {
        if (isPageShow) return;
        isPageShow = true;
        moduleRift.RegistListener(ModuleRift.EVENT_RIFT_UPDATE, Redraw);
        moduleRift.RegistListener(ModuleRift.EVENT_RIFT_MILESTONE_REWARD_UPDATE, RefreshRedPoints);
        moduleRift.RegistListener(ModuleRift.EVENT_RIFT_CHAIN_EVENT_REWARD_UPDATE, RefreshRedPoints);
        moduleRift.RegistListener(ModuleRift.EVENT_RIFT_EVENT_HISTORY_UPDATE, RefreshRedPoints);
        RefreshByGarden();
        Redraw("");
    }

    public void OnPageHide()
    {
        if (!isPageShow) return;
        isPageShow = false;
        moduleRift.CancelGardenRewardTips();
        moduleRift.RemoveListener(ModuleRift.EVENT_RIFT_UPDATE, Redraw);
        moduleRift.RemoveListener(ModuleRift.EVENT_RIFT_MILESTONE_REWARD_UPDATE, RefreshRedPoints);
        moduleRift.RemoveListener(ModuleRift.EVENT_RIFT_CHAIN_EVENT_REWARD_UPDATE, RefreshRedPoints);
        moduleRift.RemoveListener(ModuleRift.EVENT_RIFT_EVENT_HISTORY_UPDATE, RefreshRedPoints);
        _tick?.Stop();
    }

    public void RefreshByGarden() => btnGarden.Refresh();

    void RefreshRedPoints(string name, params object?[] param)
    {
        riftEventRedPoint.SetActive(moduleTpl.NeedNotifyAnyRiftEvent());
        riftChapterRedPoint.SetActive(moduleRift.NeedNotifyAnyRiftChapterReward());
    }

    /// <summary>
    /// Stops the old countdown first, since events lead here as well as Wait. Otherwise a redraw
    /// during the cooldown would leave one more countdown running.
    /// </summary>
    void Redraw(string name, params object?[] param)
    {
        _tick?.Stop();
        // The limit of 1 is the same as in Wait. Were they different, Wait could call Redraw,
        // which would start Wait again, and so on.
        bool isResting = moduleRift.GetCooldownRemainTime() >= 1;
        panelRun.SetActive(!isResting);
        panelWait.SetActive(isResting);
        ShowGround();
        if (isResting) _tick = Repeat(Wait, 0, 1);
        else ShowRun();
    }

    void Wait()
    {
        int left = moduleRift.GetCooldownRemainTime();
        if (left < 1) Redraw("");
        else
        {
            txtTime.Value = UtilsFunc.FormatCooldownTime(left);
            txtCost.Value = $"{Price}";
        }
    }

    /// <summary>Shows the background, which says which station the keys from the bag fit.</summary>
    void ShowGround()
    {
        for (int i = 0; i < GROUNDS; i++)
            if (moduleRift.IsSpecialMap(i))
            {
                rawBg.SetPair(moduleRift.baseTpl.bgList.PairAt(i));
                foreach (var item in items) item.Node.SetPositionTo($"{i}");
            }
    }

    void ShowRun()
    {
        txtTitle.Value = UtilsFunc.I18n("ui.rift.page.title", moduleRift.finishChapterNum + 1);
        for (int i = 0; i < items.Length; i++) items[i].SetData(i, tipsRift, ShowArrow);
        // A station the player can still go back into doesn't count yet: with 3 finished maps and
        // IsRewarded true, the slider stands at 2 of STATIONS.
        sliderProg.Value = (moduleRift.GetFinishedMapCount() - (moduleRift.IsRewarded() ? 1 : 0)) / (float)RiftRules.STATIONS;
        for (int i = 0; i < rewards.Length; i++) rewards[i].SetData(i, tipsReward, tipsAnim);
        moduleRift.GetMapRiftMaxChapter().Forget();
        // Has to come after the loop: SetData may start a claim, which sets IsOpening before its
        // first await, so the chest is already seen here and the other prize holds back.
        if (!Array.Exists(rewards, static chest => chest.IsOpening)) moduleRift.TryGetRiftGlobalReward().Forget();
        RefreshRedPoints("");
    }

    /// <summary>Points at the station that comes first.</summary>
    void ShowArrow(int index)
    {
        // A tap on a locked station asks for the one before it, so station 0 would ask for -1,
        // which is dropped here.
        if (index < 0 || index >= items.Length) return;
        var station = items[index].Node;
        GuideArrow.Show(GUIManager.Instance.ugui_cache_root!.ToLocal(station.Position) + new Vector3(0, station.Rect.Size.Y / 4, 0),
            autoHide: true, needOffset: false, Node.GetAbove<LayoutBase>());
    }
}

/// <summary>The chest of a station. It opens by itself once the station is done and the player is back.</summary>
public sealed class ChapterItemReward : Component
{
    public Node imageFlag;
    public Image imageReward;

    int _index;
    ChapterTipsReward _tips;
    ChapterTipsAnim _anim;

    /// <summary>Whether the chest is being opened, until the player has seen what was in it. Other prizes wait for that.</summary>
    public bool IsOpening { get; private set; }

    protected override void OnCreated() => imageReward.OnTap(() => _tips.Show(imageReward.Node, _index));

    public void SetData(int index, ChapterTipsReward tips, ChapterTipsAnim anim)
    {
        _index = index;
        _tips = tips;
        _anim = anim;
        bool hasChest = moduleRift.baseTpl.rewardIndexs.Contains(index);
        imageFlag.SetActive(!hasChest);
        imageReward.Node.SetActive(hasChest);
        // Chests up to and including rewardIdx are drawn open: with rewardIdx 1, a chest at 1 is
        // open and one at 4 is closed.
        imageReward.SetSpriteTo(moduleRift.rewardIdx < index ? "close" : "open");
        // Claims only while mapId is empty, and only for the one station that DueStation names, so
        // a redraw starts at most one chest.
        if (moduleRift.mapId == "" && Node.Active
                && moduleRift.baseTpl.DueStation(moduleRift.GetFinishedMapCount(), moduleRift.rewardIdx) == index)
            Claim().Forget();
    }

    async Task Claim()
    {
        int[] chests = moduleRift.baseTpl.rewardIndexs;
        IsOpening = true;
        if (await moduleRift.GetRiftChapterReward(_index) is not { } reward)
        {
            IsOpening = false;
            return;
        }
        // Asked after the await, as the page may be closed or gone by then. That only skips the
        // animation and the report; the loot goes to the bag in either case.
        bool isOpen = this.Exists() && Node.Active, isLast = _index == chests[^1];
        if (isOpen)
        {
            _anim.Show(imageReward.Node);
            await Delay((int)(_anim.animTime * 1000));
        }
        BagDataManager.Instance.OnMineOutput(reward.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, () =>
        {
            IsOpening = false;
            if (isOpen && isLast) Report().Forget();
        });
    }

    static async Task Report()
    {
        await moduleRift.GetMapRiftReport();
        RiftReportView.Show();
    }
}

/// <summary>A tip with what is in the chest of a station.</summary>
public sealed class ChapterTipsReward : GuildActTipsSimple
{
    public Picture[] rawIcons;

    /// <param name="param">The station.</param>
    public override void Show(Node target, params object?[] param)
    {
        var rules = moduleRift.baseTpl;
        int station = param is [int index, ..] ? Array.IndexOf(rules.rewardIndexs, index) : -1;
        if (station < 0) return;
        for (int i = 0; i < rawIcons.Length; i++)
        {
            // The icons lie three to a chest, in the order of rewardIndexs and not by station
            // number: with chests at 1 and 4, station 4 has position 1 and its icons begin at
            // entry 3.
            var icon = rules.rewardIconList.PairAt(3 * station + i);
            rawIcons[i].Node.SetActive(icon is not null);
            rawIcons[i].SetPair(icon);
        }
        base.Show(target, param);
    }
}

/// <summary>A tip with what the open rift gives to players who are quick, and how much time is left.</summary>
public sealed class ChapterTipsRift : GuildActTipsSimple
{
    public Picture[] rawIcons;
    public Node imageLine;
    public Text txtTime;

    Repeat? _tick;

    public override void Show(Node target, params object?[] param)
    {
        if (moduleRift.GetRewardRemainTime() < 1) return;
        rawIcons.ShowPrizes(moduleTpl.GetRiftKeyTpl(moduleRift.keyId));
        base.Show(target, param);
        _tick?.Stop();
        _tick = Repeat(Tick, 0, 1);
    }

    void Tick()
    {
        int left = moduleRift.GetRewardRemainTime();
        if (left < 1) Hide();
        else txtTime.Value = UtilsFunc.FormatCooldownTime(left);
    }

    public override void Hide()
    {
        _tick?.Stop();
        base.Hide();
    }
}

/// <summary>Lets a chest come forward from its place on the line, grow and vanish.</summary>
public sealed class ChapterTipsAnim : GuildActTipsSimple
{
    const float LAST_SCALE = 3;

    public Image imageReward;
    public float animTime = 1;

    public override void Show(Node target, params object?[] param)
    {
        base.Show(root, param);
        var chest = imageReward.Node;
        // Tweens left from an earlier showing would pull against the new ones, and their
        // OnComplete would hide the tip too early.
        Tweens.Kill(chest);
        Tweens.Kill(imageReward);
        chest.Position = target.Position;
        // Starts the chest at the size of the one on the line: a target 60 wide and a picture 120
        // wide give a scale of 0.5.
        chest.LocalScale = new(target.Rect.Size / chest.Rect.Size, 1);
        imageReward.Color = Color.White;
        // Two phases of animTime each: move to local zero and reach full size, then fade and grow
        // to LAST_SCALE. With 1 second each, the whole takes 2, while Claim waits just 1, so the
        // loot comes as the chest begins to fade.
        chest.LocalMove(Vector3.Zero, animTime);
        chest.Scale(1, animTime);
        imageReward.Fade(0, animTime).SetDelay(animTime);
        chest.Scale(LAST_SCALE, animTime).SetDelay(animTime).OnComplete(Hide);
    }

    public override void Hide()
    {
        base.Hide();
        Tweens.Kill(imageReward.Node);
        Tweens.Kill(imageReward);
    }
}
