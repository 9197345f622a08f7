/*
 * Runs a window with two modes for one building: paying for its next step, or turning it into its
 * reward. Refresh reads the building and its table rows afresh and closes the window when they no
 * longer fit. CheckUpgradable picks the mode, while ShowTimes runs in each frame for the
 * countdowns and the turn button. Both requests pass through Work, whose lock holds back a second
 * request as well as the refreshes that map and bag events ask for.
 */
namespace Town;

/// <summary>Improves a building of an event by one step, or turns it into its reward once the time has come.</summary>
public sealed class TurnBuildingsView : LayoutBase
{
    static readonly Color colorEnable = Color.White, colorDisable = new(128 / 255f, 128 / 255f, 128 / 255f);

    public Node mask, panelUpgrade, panelTurn;
    public Text lblTitle, lblBuildingType, lblDesc, lblStatus, lblBtnName;
    public Image texIcon, texIcon2, texGift, btnBuild, btnTurn;
    public BuildBuildingConditionItem[] conditions;
    public Countdown time, total_time;

    BaseGameObjectData? targetData;
    TplMapBuildingTurn? _turn;
    RespCommon.OperationScheduleData? _actData;
    bool is_operate_lock, _canUpgrade;

    /// <summary>The time left in two units, the larger one first.</summary>
    [Serializable]
    public sealed class Countdown
    {
        public Node panel;
        public Text lbl_1, lbl_2;

        /// <summary>
        /// Splits the formatted time at its spaces into numbers and units. A single pair is filled
        /// up with a zero: 45 seconds go into the second label behind 0 minutes, while a single
        /// larger unit goes into the first, followed by 0 seconds. Text of any other shape empties
        /// both labels. At zero or below, the panel is hidden and the labels keep their old text.
        /// </summary>
        public void Show(int seconds)
        {
            panel.SetActive(seconds > 0);
            if (seconds <= 0) return;
            (lbl_1.Value, lbl_2.Value) = UtilsFunc.FormatH2M2S2Trim(seconds, 2).Split(' ') switch
            {
                [var number, var unit] when seconds < 60 => ($"0 {UtilsFunc.I18n("item.finish.time.minute")}", $"{number} {unit}"),
                [var number, var unit] => ($"{number} {unit}", $"0 {UtilsFunc.I18n("item.finish.time.second")}"),
                [var number, var unit, var next, var smaller] => ($"{number} {unit}", $"{next} {smaller}"),
                _ => ("", "")
            };
        }
    }

    public override bool HideMainMenu => true;

    public static void Show(BaseGameObjectData targetData) =>
        Open<TurnBuildingsView>(view => view.SetData(targetData), about: targetData.id);

    public override void OnShow()
    {
        Listen(EventConfig.MAP_INFO_UPDATE, EventRefresh);
        Listen(EventConfig.BAG_INFO_UPDATE, EventRefresh);
        // A refused request leaves the lock set, so it has to be released here for the window to
        // work again.
        is_operate_lock = false;
        btnBuild.Node.OnTap(() =>
        {
            // The button can still be tapped while it is grey, so the tap itself checks whether
            // the step is possible.
            if (_canUpgrade) RequestBuildBuilding().Forget();
        });
        btnTurn.Node.OnTap(AskToTurn);
    }

    public override void OnHide()
    {
        // Tapping the building moved the camera in before the window opened; this takes it back.
        MapCameraController.instance.MoveZPosRevert();
    }

    public void SetData(BaseGameObjectData targetBuilding)
    {
        targetData = targetBuilding;
        Refresh();
    }

    public void EventRefresh(object?[] param)
    {
        if (isShow && !is_operate_lock) Refresh();
    }

    public void Refresh()
    {
        if (targetData is null) return;
        // Looked up again by id, as the object may have changed or gone since the last refresh. If
        // it has gone, targetData becomes null, the check below closes the window, and later
        // refreshes stop at the first line.
        targetData = MapManager.Instance.GetGameObjectData(targetData.id);
        _turn = moduleTpl.GetMapBuildingTurnTpl(targetData?.resource_id);
        if (targetData is not { IsFinished: true, type: OBJECT_TYPE.BUILD } || _turn is not { } turn
            || MapBuildingConfig.GetRow(targetData.resource_id) is not { } row)
        {
            Hide();
            return;
        }
        lblTitle.Value = UtilsFunc.I18n(row.name);
        texIcon.SetTexture(row.icon);
        texIcon2.SetTexture(row.icon);
        // Without a schedule the wait counts as 0, so time doesn't hold back the turn, and the
        // total countdown is hidden.
        _actData = moduleActivity.GetOperationScheduleData(turn.actId);
        lblStatus.Value = $"{turn.level}/{turn.maxLevel}";
        lblBtnName.Value = UtilsFunc.I18n(turn.btnName);
        lblBuildingType.Value = IsMax ? UtilsFunc.I18n(turn.typeDesc) : "";
        CheckUpgradable();
        ShowTimes();
    }

    bool IsMax => _turn is { } turn && turn.level == turn.maxLevel;

    public void CheckUpgradable()
    {
        if (_turn is not { } turn || targetData is not { } building) return;
        int costId = turn.costId.ToInt();
        // No next building, or no cost row for the step, leads to the reward panel.
        var cost = turn.nextBuildingId == "" ? null : moduleTpl.GetMapBuildingCostTpl(costId);
        panelTurn.SetActive(cost is null);
        panelUpgrade.SetActive(cost is not null);
        btnBuild.Node.SetActive(cost is not null);
        _canUpgrade = cost is not null;
        if (cost is null)
        {
            lblDesc.Value = UtilsFunc.I18n(MapBuildingConfig.GetRow(building.resource_id)?.desc ?? "");
            texGift.SetTexture(moduleTpl.GetMapChestAppearanceTpl(moduleTpl.GetMapChestTpl(turn.turnChestId)?.appearanceId)?.icon);
            return;
        }
        lblDesc.Value = UtilsFunc.I18n(cost.desc);
        // ShowAll fills the rows of conditions, and its result replaces the provisional value from
        // above.
        _canUpgrade = BuildBuildingConditionItem.ShowAll(conditions, costId, cost);
        EnableButton(btnBuild, _canUpgrade);
    }

    /// <summary>
    /// Changes only the look of the button and always makes it visible; whoever handles the tap
    /// must check the condition again.
    /// </summary>
    public void EnableButton(Image btn, bool isEnable)
    {
        btn.Node.SetActive(true);
        btn.Color = isEnable ? colorEnable : colorDisable;
        btn.Get<ButtonEffect>()?.SetActive(isEnable);
    }

    // ---- when it may be turned into its reward

    int SecondsUntilTurn => _actData is { } event_ && _turn is { } turn ? turn.MayBeTurnedFrom(event_.startTime) - Now : 0;

    protected override void Update() => ShowTimes();

    void ShowTimes()
    {
        if (targetData is null || _turn is not { } turn) return;
        int wait = SecondsUntilTurn;
        time.Show(wait);
        total_time.Show(_actData is { } event_ ? event_.endTime - Now : 0);
        // During the wait only a building at its top level shows the button, in grey. Afterwards
        // level 2 is enough: at level 2 of 5 it is hidden with 30 seconds left and appears,
        // enabled, at 0.
        bool isShown = wait < 1 ? turn.level >= 2 : IsMax;
        btnTurn.Node.SetActive(isShown);
        if (isShown) EnableButton(btnTurn, wait < 1);
    }

    /// <summary>
    /// Too early, a tap only brings a hint. At the top level the request goes out at once; below it
    /// the player must confirm first.
    /// </summary>
    void AskToTurn()
    {
        if (SecondsUntilTurn > 0) moduleView.ShowStaticTipsWithId("ui.turn.eve");
        else if (IsMax) RequestTurnBuilding().Forget();
        else ConfirmView.Show("", UtilsFunc.I18n("ui.turn.confirm.desc"), funcOK: () => RequestTurnBuilding().Forget());
    }

    // ---- requests, one at a time. After a refused one the player has to open the window again.

    public Task RequestBuildBuilding() => Work(static id => moduleMap.UpgradeTurnableBuilding(id), "build_building");

    public Task RequestTurnBuilding() => Work(static id => moduleMap.TurnBuilding(id), "");

    async Task Work(Func<object, Task<bool>> ask, string sound)
    {
        // Needs the building's live object on the map, because the effects play on it before the
        // server has answered.
        if (is_operate_lock || targetData is not { mBaseGameObject: { } live } building) return;
        is_operate_lock = true;
        live.PlayBuildEffects(isFinished: true);
        // Leaving here keeps the lock set, so further taps and events do nothing until OnShow.
        if (!await HideIf(ask(building.id))) return;
        is_operate_lock = false;
        if (sound != "") SoundManager.Instance.PlayEffect(sound);
    }
}
