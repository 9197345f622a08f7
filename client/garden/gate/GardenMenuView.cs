/*
 * Runs the main menu in the garden: the level bar, the red marks, the buttons to the other
 * windows, and the way home. The overrides add the garden's share to what MainMenuBase does. Level
 * and reward mark come from RefreshGardenData, the handbook's count from ShowHandbookNotice, and
 * the marks for shop and storage from Redraw, so an event needs to call only the part that it
 * concerns. The finger that points home follows flags in moduleTask: isNeedFingerAni asks for it
 * here, and isNeedChapterAni lets it go on at home.
 */
namespace Town;

/// <summary>The main menu of the garden: its level, the way into the shed and the handbook, and the way home.</summary>
public sealed class GardenMenuView : MainMenuBase
{
    const float SETTLES = 0.15f; // seconds until the buttons are in place

    readonly PooledHud ef_finger = new("UIFingerAnim", "uifingeranim");

    public Slider bar_garden_exp;
    public Text lbl_garden_lvl, lbl_garden_exp_tips, lbl_garden_handbook_notice;
    public Node btn_garden_lvl, btn_garden_storage, btn_garden_reward, btn_garden_handbook, btn_garden_shop, btn_garden_friend,
        obj_garden_exp_tips;
    public Node spr_garden_reward_red, spr_garden_handbook_red, spr_garden_shop_red, spr_garden_storage_red;

    /// <summary>Opens the menu, unless the player is visiting somebody.</summary>
    public static void Show()
    {
        if (!moduleOtherUser.Viewing) Open<GardenMenuView>();
    }

    public override void OnShow()
    {
        base.OnShow();
        GUIManager.Instance.HUDController?.HideOldRefusals();
        obj_garden_exp_tips.SetActive(false);
        RefreshGardenData();
        RefreshHandbook().Forget();
        if (moduleTask.isNeedFingerAni) PointHomeSoon();
    }

    public override void OnHide()
    {
        base.OnHide();
        CloseUIFingerAnim(isNull: !moduleTask.isNeedChapterAni); // at home, the finger goes on
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        foreach (string name in (string[])[EventConfig.MAP_INFO_UPDATE, EventConfig.STORY_INFO_UPDATE, EventConfig.BAG_INFO_UPDATE])
            Listen(name, _ => Refresh());
        Listen(moduleGift, ModuleGift.EVENT_PRIZE_INFO_UPDATE, Refresh);
        Listen(moduleMap, ModuleMap.EVENT_MAP_ENTER, RefreshGardenData);
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_BASE_UPDATE, RefreshGardenData);
        // RefreshHandbook relies on this: it asks for missing data but doesn't draw the answer
        // itself.
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_HANDBOOK_UPDATE, ShowHandbookNotice);
        foreach (string name in (string[])[ModuleGarden.EVENT_GARDEN_PLANT_UPDATE, ModuleGarden.EVENT_GARDEN_SEED_UPDATE])
            Listen(moduleGarden, name, Refresh);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_UPDATE, Refresh);
        Listen(moduleRift, ModuleRift.EVENT_RIFT_SHOP_HUD, Refresh);
        Listen(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI, _ => UpdateBtnMapAni());
    }

    protected override void WireTaps()
    {
        base.WireTaps();
        btn_home!.OnTap(GoHome);
        Wire(btn_garden_lvl, () => HUDController.ShowNote(obj_garden_exp_tips));
        Wire(btn_garden_reward, GardenRewardView.Show);
        Wire(btn_garden_handbook, GardenHandbookView.Show);
        Wire(btn_garden_storage, static () => GardenStorageSelectView.Show(false));
        // Index 1 opens the list on the friends' tab.
        Wire(btn_garden_friend, static () => GardenFriendView.Show(1));
        Wire(btn_garden_shop, RiftShopView.Show);
    }

    public override void EventClickScene(object?[] all_params)
    {
        base.EventClickScene(all_params);
        // A tap on the scene puts away the note that a tap on the level brought up.
        obj_garden_exp_tips.SetActive(false);
    }

    protected override void Redraw()
    {
        base.Redraw();
        spr_garden_shop_red.SetActive(moduleRift.shopRedPointVisible);
        spr_garden_storage_red.SetActive(moduleGarden.HasNotice());
    }

    /// <summary>Shows the garden's level, and how far it is to the next one.</summary>
    public void RefreshGardenData()
    {
        // Until the data is there, the old values stay. EVENT_GARDEN_BASE_UPDATE leads here again.
        if (moduleGarden.GetBaseData() is not { } garden) return;
        // Both are totals and not steps. With 200 for this level, 300 for the next and an
        // effectiveExp of 250, the bar stands at 50 / 100 = 0.5 and the note says that 50 are
        // missing.
        int from = moduleGarden.GetLevelUpExp(garden.level), to = moduleGarden.GetLevelUpExp(garden.level + 1);
        lbl_garden_lvl.Value = $"{garden.level}";
        // The top level has no next total, and 0 stands for that. The bar is then full, and the
        // check also keeps the division from a zero or negative span.
        bar_garden_exp.Value = to <= from ? 1 : (garden.effectiveExp - from) / (float)(to - from);
        lbl_garden_exp_tips.Value = to == 0 ? UtilsFunc.I18n("Max") : UtilsFunc.I18n("barrage.level.1", to - garden.effectiveExp);
        spr_garden_reward_red.SetActive(moduleGarden.CanClaimReward());
    }

    async Task RefreshHandbook()
    {
        // The count that is known so far is shown at once, without waiting for the request.
        ShowHandbookNotice();
        if (!moduleGarden.HasHandbookData()) await moduleGarden.GetPlantHandbookData(); // sends an event when it is there
    }

    void ShowHandbookNotice()
    {
        int waiting = moduleGarden.GetHandbookNoticeCount();
        spr_garden_handbook_red.SetActive(waiting > 0);
        lbl_garden_handbook_notice.Value = $"{waiting}";
    }

    // ---- the way home, and the finger that points at it

    void GoHome()
    {
        string home = moduleTpl.GetHomeMapId();
        if (moduleMap.curMapId == home) return;
        if (moduleTask.isNeedFingerAni)
        {
            // This has to happen before Hide: OnHide looks at isNeedChapterAni to decide whether
            // moduleMap.buildData is kept for the finger at home.
            moduleTask.SetHasNeedChapterAni(true); // at home, the finger points at what it is about
            CloseUIFingerAnim(false);
        }
        Hide();
        moduleMap.SwitchMap(home, force: true);
    }

    void UpdateBtnMapAni()
    {
        // The event comes for both changes of the flag, so this either brings the finger or takes
        // it away.
        if (moduleTask.isNeedFingerAni) PointHomeSoon();
        else CloseUIFingerAnim(true);
    }

    /// <summary>
    /// The finger is placed beside btn_home, so it waits until the button has stopped moving.
    /// </summary>
    void PointHomeSoon() => TimerManager.Instance.DelayCallFunc(_ => SetFingerPosition(), SETTLES);

    /// <summary>
    /// The menu may have closed during the delay. The parent is therefore looked up through a
    /// callback that reads isShow at that moment and gives null for a closed menu.
    /// </summary>
    public void SetFingerPosition() => ef_finger.Show(hud => isShow ? hud.GuildPanel : null, piece =>
    {
        piece.GetOrAdd<StaysAt>().Follow(btn_home!, default);
        piece.Get<UIFingerAnim>()!.SetShowFinger(UIFingerAnimType.click_top);
    });

    protected override void CloseFingers() => CloseUIFingerAnim(true);

    /// <param name="isNull">Whether to forget the building that it was about, too.</param>
    public void CloseUIFingerAnim(bool isNull)
    {
        if (isNull) moduleMap.buildData = null;
        // The request is settled only if a finger was really there. One that is still waiting for
        // its delay keeps its flag.
        if (ef_finger.Piece is not null) moduleTask.SetHasNeedFingerAni(false);
        ef_finger.Hide();
    }
}
