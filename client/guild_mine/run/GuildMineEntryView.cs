/*
 * Shows the player's energy and record before a run, and decides where a tap on the start button
 * leads. SetData fills the window once per opening; after that, events repeat ShowSpiritual and
 * ShowPlateNews, and UpdatePerSecond counts down to the end of the season in _actData. FallAsleep
 * checks the conditions in a fixed order and hands over to Begin, which starts the run or opens
 * the choice of layers.
 */
namespace Town;

/// <summary>The window in which a run starts: how much energy (hush) there is, and how deep the player has been.</summary>
public sealed class GuildMineEntryView : LayoutBase
{
    public Node mask, btn_close, btn_entry, btn_add_spiritual, obj_record, btn_astrolabe, tips_astrolabe;
    public Slider sld_spiritual;
    public Text lbl_spiritual, lbl_record, lbl_time, lbl_entry;

    RespCommon.OperationScheduleData? _actData;

    public override bool HideMainMenu => true;

    /// <inheritdoc cref="GameSettings.GMineEnterMapMinimumSpiritual"/>
    internal static int MinSpiritual => Settings.GMineEnterMapMinimumSpiritual;

    static int Spiritual => moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL);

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
        Listen(moduleDreamStarPlate, ModuleDreamStarPlate.EVENT_PLATE_UPDATE, ShowPlateNews);
    }

    void SetData()
    {
        ShowSpiritual();
        // Without base data the depth is 0, which hides the record.
        int deepest = moduleGuildMine.GetBaseData()?.maxLayer ?? 0;
        obj_record.SetActive(deepest > 0);
        lbl_record.Value = $"{deepest}";
        _actData = moduleActivity.GetActivityGuildMineData(getMap: false);
        btn_astrolabe.SetActive(moduleDreamStarPlate.IsUnlocked());
        ShowPlateNews();
        lbl_entry.Value = UtilsFunc.I18n(moduleGuildMine.OpenDream is null ? "ui.dream.sleep" : "ui.dream.back");
        // Called by hand so that the time is right at once and not only after the next tick.
        UpdatePerSecond();
    }

    void ShowSpiritual()
    {
        int most = moduleGuildMine.GetMaxSpiritual();
        lbl_spiritual.Value = $"{Spiritual}/{most}";
        // The cast matters: 30 / 100 in whole numbers would be 0, not 0.3. A maximum of 0 gives an
        // empty bar instead of a division by zero.
        sld_spiritual.Value = most > 0 ? (float)Spiritual / most : 0;
    }

    void ShowPlateNews() => tips_astrolabe.SetActive(moduleDreamStarPlate.ShowNotice());

    public override void UpdatePerSecond()
    {
        if (_actData is { } season) lbl_time.Value = UtilsFunc.FormatCooldownTime(Math.Max(0, season.endTime - Now));
    }

    void FallAsleep()
    {
        // The first case that fits decides, so the order matters. The season is read again because
        // it may have ended while the window was open. An open dream comes before the energy
        // checks, so going back to it skips them. With a minimum of 20 and a maximum of 100, 0
        // leads to more energy, 10 gives a hint, 50 asks first and 100 begins.
        if (moduleActivity.GetActivityGuildMineData(getMap: false) is not { status: ActivityState.RUNNING })
            moduleView.ShowStaticTipsWithId("ui.dream.rests");
        else if (!moduleGuildMine.TakesPart()) return;
        else if (moduleGuildMine.OpenDream is { } mapId) moduleMap.SwitchMap(mapId, force: false);
        else if (moduleGuildMine.BringHome(isAsked: true)) return; // the pocket only holds the finds of one night
        else if (Spiritual < 1) AddSpiritualView.Show();
        else if (Spiritual < MinSpiritual)
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.guildmine.spiritual.min", MinSpiritual));
        else if (Spiritual >= moduleGuildMine.GetMaxSpiritual()) Begin();
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.guildmine.spiritual.notmax"), funcOK: Begin,
                btnOK: UtilsFunc.I18n("ui.start"), btnCancel: UtilsFunc.I18n("ui.btn.cancel"));
    }

    static void Begin()
    {
        // With fewer than two unlocked layers there is nothing to choose, so the run starts
        // without a jump id.
        if (moduleGuildMine.GetUnlockJumpLayerIdList().Count < 2) moduleGuildMine.GuildMineEnterMap("", "", "", autoBuy: false).Forget();
        else GuildMineJumpLayerView.Show();
    }
}
