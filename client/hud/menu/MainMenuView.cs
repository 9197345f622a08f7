/*
 * Shows, hides and redraws the main menu, and ties its buttons to the windows they open. OnShow
 * slides the buttons in and sets before_hide_func, which slides them out on closing, before OnHide
 * clears tips, fingers and bubble. Redraw decides which buttons and badges are visible, from the
 * map, the stories told and the prizes. UpdatePerSecond keeps the timers current in between. The
 * bomb timer relies on _miniBombEndTime, which Redraw sets, ShowTimers reads and OnHide resets.
 */
namespace Town;

/// <summary>
/// The main menu of the home map and of all maps without one of their own. The corners belong to the player, the middle to the town.
/// </summary>
public sealed partial class MainMenuView : ClearingMenu
{
    const float LEAVE = 0.25f;

    public Node btn_map, btn_shop, btn_bag, btn_prize, obj_prize_new, obj_shop_new, obj_adv_reward_sign;
    public MainMenuCountdownTips obj_countdown;

    /// <summary>The buttons at the bottom, and the seconds after which each
    /// slides in when the menu opens, and out when it closes.</summary>
    (Node Button, float Opens, float Closes)[] Slides =>
        [(btn_shop, 0, 0.05f), (btn_map, 0, 0.1f), (btn_bag, 0.0334f, 0.0667f), (btn_bomb, 0.0667f, 0.0334f), (btn_task, 0.05f, 0),
            (btn_prize, 0.1f, 0)];

    /// <summary>Opens the menu, but not while the player visits somebody.</summary>
    public static void Show()
    {
        if (!moduleOtherUser.Viewing) Open<MainMenuView>();
    }

    public override void OnShow()
    {
        base.OnShow();
        GUIManager.Instance.HUDController?.HideOldRefusals();
        // Redraw can hide the shop, away from home, or the map, while it is locked, so both are
        // given ShowFingers.
        foreach (var (button, delay, _) in Slides)
            DoBtnOpenAnim(button, delay, button == btn_shop || button == btn_map ? ShowFingers : null);
        // Closing goes through FadeOut, which receives hide, so the buttons have time to slide.
        // The last of them, the map, starts after 0.1 seconds, well within LEAVE.
        before_hide_func = hide =>
        {
            foreach (var (button, _, delay) in Slides) DoBtnCloseAnim(button, delay);
            FadeOut(LEAVE, hide);
        };
        ShowTaskButton();
        ResetBubble();
        EventManager.Instance.PostEvent(EventConfig.EVENT_MAIN_MENU_SHOW);
    }

    /// <summary>Whether one of its buttons is still sliding to this place: a tap there means the button, not the town.</summary>
    internal bool IsComingTo(Vector2 place) => Slides.Any(slide =>
        slide.Button.Get<LayoutSize>() is { Offset: var way } && way != Vector2.Zero
        && PointerEvents.Handler<IClick>(PointerEvents.Hit(place + way * Screen.Height / GUIManager.CanvasHeight)) == slide.Button);

    public override void OnHide()
    {
        base.OnHide();
        GUIManager.Instance.HUDController?.Hide3DTips();
        GUIManager.Instance.HUDController?.HideUITipsStay();
        HideFingers();
        HideBubble();
        // Stores the days left if the timer was visible, so the next opening on the same count
        // leaves it off. With 3 days left, 3 is stored for this map and the timer stays hidden
        // while 3 remain. Storing it only now keeps the timer visible through redraws of the open
        // menu.
        RememberBombTimer();
        EventManager.Instance.PostEvent(EventConfig.EVENT_MAIN_MENU_HIDE);
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        foreach (string name in (string[])[EventConfig.MAP_INFO_UPDATE, EventConfig.BAG_INFO_UPDATE, EventConfig.STORY_INFO_UPDATE])
            Listen(name, _ => Refresh());
        Listen(moduleGift, ModuleGift.EVENT_PRIZE_INFO_UPDATE, Refresh);
        Listen(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, () =>
        {
            Refresh();
            moduleActivity.CheckScoreActivityStart();
        });
        Listen(moduleStory, ModuleStory.EVENT_STORY_END, Refresh);
        Listen(moduleAchievement, ModuleAchievement.EVENT_ADVENTURER_UPDATE, Refresh);
        Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, CheckBubbleDisplay);
        ListenForFingers();
        ListenForTasks();
    }

    protected override void WireTaps()
    {
        base.WireTaps();
        btn_shop.OnTap(OpenShop);
        btn_map.OnTap(OpenMaps);
        Wire(btn_bomb, TakeBomb);
        Wire(btn_task, () => TaskView.Show(0, 0));
        Wire(btn_bag, () => GUIManager.Instance.ShowLayout(LayoutType.BagView));
        Wire(btn_prize, () => GUIManager.Instance.ShowLayout(LayoutType.PrizeClaimView));
    }

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        // A time of zero or less, or one still to come, is passed over. The tips are renewed
        // before Refresh because the shop's badge is read from the same manager.
        if (MarketDataManager.Instance.GetNeedUpdateTime() is > 0 and var start && start < Now)
        {
            Log.Info("refresh mainmenu for limit building");
            MarketDataManager.Instance.RefreshNewTips();
            MarketDataManager.Instance.SetNeedUpdateTime(false);
            Refresh();
        }
        WobbleTaskButton();
        ShowTimers();
        if (Now >= _hideTime) HideBubble();
    }

    protected override void Redraw()
    {
        base.Redraw();
        bool isHome = moduleMap.IsHomeMap();
        btn_task.SetActive(IsTold(Settings.TaskOpen));
        btn_shop.SetActive(isHome && IsTold(Settings.ShopOpen));
        btn_bag.SetActive(IsTold(Settings.BagOpen));
        // Missing map info fails the pattern just as a locked map does, so the button then stays
        // hidden unless the guide was skipped.
        btn_map.SetActive(IsGuideSkipped
            || moduleMap.GetMapInfo(moduleMap.GetFirstNormalMap()) is { status: not QMConfig.MAP_STATUS_LOCKED });
        var prizes = moduleGift.GetPrizeDataList();
        btn_prize.SetActive(prizes.Count > 0);
        // At home the sign is on regardless of the list; elsewhere it needs at least one prize for
        // which IsPlaced is false.
        obj_prize_new.SetActive(isHome || !prizes.TrueForAll(PrizeClaimUIItem.IsPlaced));
        obj_shop_new.SetActive(MarketDataManager.Instance.GetMarketNewTagByType());
        obj_adv_reward_sign.SetActive(moduleAchievement.GetHasAdvReward());
        ShowTaskBadges();
        // Must precede ShowTimers, which reads the end time set here. The other way round, the
        // label would show the old state until the next second.
        RefreshMiniBombTimerShowStatus();
        ShowTimers();
        CheckBubbleSoon();
    }

    static bool IsGuideSkipped => StoryDataManager.Instance.is_skip_fte;

    static bool IsTold(string story) => StoryDataManager.Instance.IsTold(story);
}
