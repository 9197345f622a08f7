namespace Town;

/// <summary>The window in which a run starts: how much energy (hush) there is, and how deep the player has been.</summary>
public sealed class GuildMineEntryView : LayoutBase
{
    public Node mask, btn_close, btn_entry, btn_add_spiritual, obj_record, btn_astrolabe, tips_astrolabe;
    public Slider sld_spiritual;
    public Text lbl_spiritual, lbl_record, lbl_time, lbl_entry;

    RespCommon.OperationScheduleData? _actData;

    public override bool HideMainMenu => true;

    /// <inheritdoc cref="Settings.GMineEnterMapMinimumSpiritual"/>
    internal static int MinSpiritual => ZOZire.Settings.GMineEnterMapMinimumSpiritual;

    static ModuleGuildMine Mine => ZOZire.moduleGuildMine;

    static int Spiritual => ZOZire.moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL);

    [Sample("dream-bed")]
    public static void Show() => Open<GuildMineEntryView>(static view => view.SetData());

    protected override void OnCreated()
    {
        btn_entry.OnTap(FallAsleep);
        btn_add_spiritual.OnTap(AddSpiritualView.Show);
        btn_astrolabe.OnTap(static () => DreamStarPlateSetView.Show(QMConfig.DREAMSTARPLATE_PAGE_EDITGEM));
    }

    public override void OnShow()
    {
        Listen(EventConfig.PLAYER_SPIRITUAL_CHANGE, ShowSpiritual);
        Listen(ZOZire.moduleDreamStarPlate, ModuleDreamStarPlate.EVENT_PLATE_UPDATE, ShowPlateNews);
    }

    void SetData()
    {
        ShowSpiritual();
        int deepest = Mine.GetBaseData()?.maxLayer ?? 0;
        obj_record.SetActive(deepest > 0);
        lbl_record.Value = $"{deepest}";
        _actData = ZOZire.moduleActivity.GetActivityGuildMineData(getMap: false);
        btn_astrolabe.SetActive(ZOZire.moduleDreamStarPlate.IsUnlocked());
        ShowPlateNews();
        lbl_entry.Value = UtilsFunc.I18n(Mine.OpenDream is null ? "ui.dream.sleep" : "ui.dream.back");
        UpdatePerSecond();
    }

    void ShowSpiritual()
    {
        int most = Mine.GetMaxSpiritual();
        lbl_spiritual.Value = $"{Spiritual}/{most}";
        sld_spiritual.Value = most > 0 ? (float)Spiritual / most : 0;
    }

    void ShowPlateNews() => tips_astrolabe.SetActive(ZOZire.moduleDreamStarPlate.ShowNotice());

    public override void UpdatePerSecond()
    {
        if (_actData is { } season)
            lbl_time.Value = UtilsFunc.FormatCooldownTime(Math.Max(0, season.endTime - TimeManager.Instance.GetServerTime()));
    }

    void FallAsleep()
    {
        if (ZOZire.moduleActivity.GetActivityGuildMineData(getMap: false) is not { status: ActivityState.RUNNING })
            ZOZire.moduleView.ShowStaticTipsWithId("ui.dream.rests");
        else if (!Mine.TakesPart()) return;
        else if (Mine.OpenDream is { } mapId) ZOZire.moduleMap.SwitchMap(mapId, force: false);
        else if (Mine.BringHome(isAsked: true)) return; // the pocket only holds the finds of one night
        else if (Spiritual < 1) AddSpiritualView.Show();
        else if (Spiritual < MinSpiritual)
            ZOZire.moduleView.ShowStaticTips(UtilsFunc.I18n("ui.guildmine.spiritual.min", MinSpiritual));
        else if (Spiritual >= Mine.GetMaxSpiritual()) Begin();
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.guildmine.spiritual.notmax"), funcOK: Begin,
                btnOK: UtilsFunc.I18n("ui.start"), btnCancel: UtilsFunc.I18n("ui.btn.cancel"));
    }

    static void Begin()
    {
        if (Mine.GetUnlockJumpLayerIdList().Count < 2) Mine.GuildMineEnterMap("", "", "", autoBuy: false).Forget();
        else GuildMineJumpLayerView.Show();
    }
}
