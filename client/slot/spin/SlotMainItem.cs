/*
 * Keeps the counters, shields, packs and red marks around the machine and the fort in step with
 * the module, and opens the other slot windows. Init sets all values at once, chooses the buttons
 * for the place and lets the panels slide in. Later calls of the Refresh methods can animate from
 * the old value to the new. The counters themselves hold the cash and stars, so cash and star read
 * their values from there.
 */
namespace Town;

/// <summary>The frame around the machine and around the player's fort: what the player has, and buttons to everything else.</summary>
public sealed class SlotMainItem : Component
{
    const long LONG = 1_000_000_000;
    const int DIGITS = 9, TOP_MS = 500, SIDES_MS = 200;

    public Node top_panel, btn_close, btn_help;
    public Picture img_cash, img_star;
    public Text txt_cash, txt_star;
    public Node obj_shields;
    public Picture[] shields;
    public Node left_panel, btn_store, obj_packs;
    public SlotGiftBagItem[] btn_packs;
    public Node right_panel, btn_log, obj_log_rp, btn_rank, btn_buildings, obj_buildings_rp, btn_slot, btn_upgrade, obj_upgrade_rp;

    RespSlot.Base? _baseData;

    /// <summary>
    /// Up to 999,999,999 the sum is written in full, and from 1,000,000,000 on in the short form.
    /// </summary>
    RunningNumber Cash =>
        RunningNumber.Of(txt_cash, static cash =>
            cash < LONG ? UtilsFunc.Number(cash) : UtilsFunc.ConvertNumToShortForm(cash, QMConfig.NUM_CONVERT_LONGEST, DIGITS));

    RunningNumber Stars => RunningNumber.Of(txt_star);

    /// <summary>What the counter shows, or is on its way to.</summary>
    public long cash => Cash.Value;

    public int star => (int)Stars.Value;

    /// <summary>
    /// The last value given to RefreshShield, even if it is higher than the number of icons.
    /// </summary>
    public int shield { get; private set; }

    protected override void OnCreated()
    {
        Bind(btn_close, static () => GUIManager.Instance.HideAllSlotView());
        Bind(btn_help, static () => HelpItemView.Show("ui.slot.help"));
        Bind(btn_store, SlotStoreView.Show);
        Bind(btn_log, SlotLogView.Show);
        Bind(btn_rank, SlotRankView.Show);
        Bind(btn_upgrade, SlotUpgradeView.Show);
        Bind(btn_buildings, static () => ModuleSlot.SwapWindows(static () =>
        {
            GUIManager.Instance.HideLayout(LayoutType.SlotView);
            SlotMapView.Show(SlotMapView.HOME);
        }));
        Bind(btn_slot, static () => ModuleSlot.SwapWindows(static () =>
        {
            GUIManager.Instance.HideLayout(LayoutType.SlotMapView);
            SlotView.Show();
        }));

        // Buttons bound here end automatic play before they act. The machine's view may not be
        // there, so the shared flag is cleared separately from it.
        static void Bind(Node button, Action action) => button.OnTap(() =>
        {
            if (ModuleSlot.AutoPlay) (moduleView.GetLayout(LayoutType.SlotView) as SlotView)?.DisableAutoPlay();
            ModuleSlot.AutoPlay = false; // players who look at something else don't want to spin
            action();
        });
    }

    /// <param name="isMap">Whether it stands around the fort.</param>
    public void Init(bool isMap)
    {
        // Sets the numbers without counting and also loads the icons, which animated refreshes
        // leave alone.
        RefreshBase(isInit: true);
        RefreshGiftBag();
        RefreshLogRedPoint();
        RefreshVillageRedPoint();
        SetDisplay(isMap);
        Node.SetActive(true);
        // The node has to be active by now, as PlayInitAnim gives up if it isn't after its first
        // wait. The part before that wait runs within this call, so the panels are hidden at once.
        PlayInitAnim().Forget();
    }

    public void SetDisplay(bool isMap)
    {
        // The machine has the ways to everything else; the fort has only the way back and the
        // upgrades.
        foreach (var way in (Node[])[btn_store, obj_packs, btn_log, btn_rank, btn_buildings]) way.SetActive(!isMap);
        btn_slot.SetActive(isMap);
        btn_upgrade.SetActive(isMap);
    }

    public void UpdateBaseData() => _baseData = moduleSlot.GetBaseData();

    public void RefreshBase(bool isInit)
    {
        UpdateBaseData();
        // Without base data the counters keep their last values.
        if (_baseData is null) return;
        RefreshCash(_baseData.actualMoney, !isInit);
        RefreshShield(_baseData.shields, !isInit);
        RefreshStar(_baseData.stars, !isInit);
    }

    public void RefreshCash(long targetValue, bool isAnim)
    {
        Count(Cash, targetValue, isAnim);
        if (!isAnim) img_cash.SetTexture(moduleSlot.GetSymbolIcon(QMConfig.SLOT_SYMBOL_MONEY));
    }

    public void RefreshStar(int targetValue, bool isAnim)
    {
        Count(Stars, targetValue, isAnim);
        if (!isAnim) img_star.SetTexture(moduleSlot.GetStarIcon());
    }

    static void Count(RunningNumber number, long value, bool isAnim)
    {
        if (!isAnim) number.Set(value);
        else if (number.Value != value) number.RunTo(value);
    }

    public void RefreshShield(int targetValue, bool isAnim)
    {
        // With three icons and a target of 2, the first two grow to full size and the third
        // shrinks to nothing.
        for (int i = 0; i < shields.Length; i++)
        {
            bool isHeld = i < targetValue;
            var icon = shields[i].Node;
            // An earlier animation would otherwise go on changing the same scale.
            Tweens.Kill(icon);
            if (isAnim) icon.Scale(isHeld ? 1 : 0, 1).SetEase(isHeld ? Ease.OutBack : Ease.OutExpo);
            else icon.LocalScale = new(isHeld ? 1 : 0);
        }
        shield = targetValue;
    }

    public void RefreshGiftBag()
    {
        // Null counts as no packs.
        var bags = moduleSlot.GetAllGiftBagData() ?? [];
        btn_packs.Show(bags, static (cell, bag) => cell.SetData(bag));
    }

    public void RefreshLogRedPoint() => obj_log_rp.SetActive(moduleSlot.HasUnreadLog());

    /// <summary>
    /// The same condition as for the mark on btn_upgrade, but this one belongs to the button beside
    /// the machine.
    /// </summary>
    public void RefreshVillageRedPoint() => obj_buildings_rp.SetActive(moduleSlot.CanModifyAnyBuilding());

    public void RefreshUpgradeRedPoint() => obj_upgrade_rp.SetActive(moduleSlot.CanModifyAnyBuilding());

    /// <summary>The panels slide in from their edges.</summary>
    async Task PlayInitAnim()
    {
        foreach (var panel in (Node[])[top_panel, left_panel, right_panel]) EdgePanel.Of(panel).Hide();
        await Here(Delay(TOP_MS));
        // The frame may have been switched off during the wait; then neither sound nor panels
        // follow.
        if (!Node.Active) return;
        SoundManager.Instance.PlayEffect("layout_open_close");
        EdgePanel.Of(top_panel).Come();
        // The side panels start 200 ms after the top one, so 700 ms after the call.
        await Here(Delay(SIDES_MS));
        EdgePanel.Of(left_panel).Come();
        EdgePanel.Of(right_panel).Come();
    }
}
