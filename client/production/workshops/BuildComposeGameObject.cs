namespace Town;

/// <summary>A workshop. A tap takes what is done, one after the other, or opens its window.</summary>
[ForBuildings(BuildType.Compose, BuildType.Composesingle)]
public sealed class BuildComposeGameObject : BuildGameObject
{
    /// <summary>What adverts can do for it, the most urgent first.</summary>
    static readonly (string Logic, HudAd.ShowType Face)[] Adverts =
        [(QMConfig.AD_LOGIC_COMPOSE_TIME, HudAd.ShowType.ComposeTime), (QMConfig.AD_LOGIC_COMPOSE_QUEUE, HudAd.ShowType.ComposeQueue),
            (QMConfig.AD_LOGIC_WORKER, HudAd.ShowType.Worker)];

    readonly PooledHud hud_limit_tips = new("hud_limit_tips"), hud_industyr_upgrade = new("hud_industyr_upgrade"), _hudAd = new("hud_ad");

    /// <summary>The goods that it makes only this season; null for none.</summary>
    TplLimitBuildingCompose? tpl;
    TplMapIndustry? industryTpl;

    string Id => $"{m_data.id}";

    string Kind => $"{m_data.resource_id}";

    static bool Viewing => moduleOtherUser.Viewing;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (Viewing) return;
        Listen(moduleIndustry, ModuleIndustry.EVENT_INDUSTRY_LEVELUP, (_, _) =>
        {
            RefreshLimitTips();
            RefreshAppearance();
        });
        Listen(moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE, EventAdUpdate);
        tpl = moduleTpl.GetLimitComposeTplByBuildingId(Kind);
        if (tpl is not null) hud_limit_tips.Show(this, bubble =>
        {
            Ready(bubble);
            bubble.OnTap(ShowSeasonalGood);
        });
        industryTpl = moduleTpl.GetMapIndustryTpl(Kind);
        if (industryTpl is not null) hud_industyr_upgrade.Show(this, Ready);
        TryInitAdHud();
    }

    void Ready(Node bubble)
    {
        bubble.SetActive(false);
        bubble.OnTap(OnClick);
        RefreshLimitTips();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshAppearance();
    }

    /// <summary>Shows the parts that a building on an event map has got with the levels of its trade.</summary>
    public void RefreshAppearance() =>
        Node.GetBelow<MapIndustryChangeApperanceItem>(inactiveToo: true)?.SetData(moduleMap.curMapId, m_data.resource_id);

    // ---- adverts

    void EventAdUpdate(string name, object?[] param)
    {
        if (param.Length == 0) _hudAd.Hide();
        else if (Adverts.Any(advert => advert.Logic == param[0] as string)) TryInitAdHud();
    }

    void TryInitAdHud()
    {
        if (FaceNow == HudAd.ShowType.None) _hudAd.Hide();
        else if (_hudAd.Piece is null)
            _hudAd.Show(this, bubble =>
            {
                bubble.GetOrAdd<HudAd>().Refresh(FaceNow);
                bubble.OnTap(OnClick);
            });
    }

    HudAd.ShowType FaceNow => Adverts.FirstOrDefault(advert => moduleAd.CanWatch(advert.Logic, Id)).Face;

    /// <summary>Takes back adverts that offer to speed it up, or one more place, once something is done.</summary>
    void WithdrawAdverts()
    {
        foreach (string logic in (ReadOnlySpan<string>)[QMConfig.AD_LOGIC_COMPOSE_TIME, QMConfig.AD_LOGIC_COMPOSE_QUEUE])
            if (moduleAd.IsShowingAdBtn(logic) && moduleAd.GetShowingAdParam(logic) is [_, var building, ..] && building == Id)
                moduleAd.ResetAdFunction(logic);
    }

    // ---- bubbles

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        var done = ComposeDataManager.Instance.GetFinished(m_data.id);
        hasOutput = done.Count > 0;
        RefreshTips(false);
        UpdateCurrentOutputHuds(done);
        if (hasOutput) WithdrawAdverts();
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        base.RefreshTips(editEnd, objs);
        bool isAtWork = !IsEditing(editEnd) && !Viewing && m_data.IsFinished;
        _hudAd.Piece?.SetActive(isAtWork); // only hidden: the offer still stands after a move
        if (isAtWork) RefreshLimitTips();
        else foreach (var bubble in new[] { hud_limit_tips, hud_industyr_upgrade }) bubble.Piece?.SetActive(false);
    }

    /// <summary>Shows one bubble at a time: an advert, the next level of the trade, or a seasonal good.</summary>
    public void RefreshLimitTips()
    {
        bool hasAdvert = _hudAd.Piece is { ActiveSelf: true },
            isReady = !hasAdvert && !Viewing && m_data.IsFinished && !hasOutput && !m_data.IsInFog();
        hud_industyr_upgrade.Piece?.SetActive(isReady && moduleIndustry.CanUpGrade(Kind));
        hud_limit_tips.Piece?.SetActive(isReady && SeasonalGood is not null);
    }

    /// <summary>Something that the player can make here now, and only this season; null for nothing.</summary>
    string? SeasonalGood
    {
        get
        {
            int now = Now;
            if (tpl is not { } season || now <= season.GetStartTime() || now >= season.GetEndTime()) return null;
            string[] always = moduleTpl.GetMapBuildingTpl(Kind)?.composeItemIds ?? [];
            return season.composeItemIds.Except(always).FirstOrDefault(static good =>
                moduleTpl.GetItemTpl(good) is { } item && moduleUser.GetLevel() >= item.levelLimit
                && moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), item.buildLimit));
        }
    }

    /// <summary>Opens the window at what the bubble shows.</summary>
    void ShowSeasonalGood()
    {
        if (SeasonalGood is { } good) ComposeDataManager.Instance.wanted_items[m_data.id] = good.ToInt();
        OnClick();
    }

    // ---- taps

    /// <summary>Two taps within this many seconds are a double click, which counts as one.</summary>
    const float DOUBLE_CLICK = 0.2f;

    /// <summary>How many goods the player has tapped that haven't arrived yet.</summary>
    int _tapped;
    double _lastTap = -1;

    /// <summary>Collects one good for each tap, also for taps that come before the server has answered the last one.</summary>
    async Task Collect()
    {
        if (Clock.Time - _lastTap < DOUBLE_CLICK) return;
        _lastTap = Clock.Time;
        if (_tapped++ > 0) return;
        for (; _tapped > 0; _tapped--) await ComposeDataManager.Instance.RequestGetProduction(m_data.id);
    }

    public override void OnClick()
    {
        if (ComposeDataManager.Instance.GetComposeListByBuilding(m_data.id) is [var first, ..] && first.EndTime - Now < 1)
            Collect().Forget();
        else if (Clock.Time - _lastTap < QuickTaps.DOUBLE_TAP) return; // the second one of a double click doesn't open the window
        else if (!build_config.compose_item_id.Any(WorkshopRules.HasRecipe)) base.OnClick(); // there is no recipe for anything
        else
        {
            if (moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.voice is { Length: > 0 } voice)
                SoundManager.Instance.PlayEffect(voice);
            if (build_config.type == (int)BuildType.Composesingle) ItemComposeSingleView.Show(m_data);
            else ItemComposeView.Show(m_data);
        }
    }

    public override void OnEdit()
    {
        if (!m_data.isPartition && ComposeDataManager.Instance.GetComposeListByBuilding(m_data.id).Count > 0)
            Tell(UtilsFunc.I18n("item.composite.move"), "building" + Id, GetHUDWorldPosition(false));
        else base.OnEdit();
    }

    public override bool IsWorking() =>
        Viewing ? moduleOtherUser.GetIsWorking(Id) : ComposeDataManager.Instance.GetComposeListByBuilding(m_data.id).Count > 0;
}
