namespace Town;

/// <summary>
/// The main menu of the home map and of all maps without one of their own. The corners belong to the player, the middle to the town.
/// </summary>
public sealed partial class MainMenuView : MainMenuBase
{
    const float LEAVE = 0.25f, APART = 0.05f;

    public Node btn_exp, btn_head, head_new, obj_exp_tips;
    public Slider bar_exp;
    public Text lbl_level, lbl_name, lbl_exp_tips;
    public Picture spr_head;
    public Node btn_task, btn_map, btn_shop, btn_bag, btn_prize;

    /// <summary>They come from below one after the other.</summary>
    public Node bottom_left_root, bottom_btn_root;

    /// <summary>Nothing while the player visits somebody.</summary>
    public static void Show()
    {
        if (ZOZire.moduleOtherUser.Viewing) return;
        Open<MainMenuView>();
        GUIManager.Instance.HUDController?.HideUITips();
    }

    public override void OnShow()
    {
        base.OnShow();
        foreach (var (row, i) in (ReadOnlySpan<(Node, int)>)[(bottom_left_root, 0), (bottom_btn_root, 1)]) DoBtnOpenAnim(row, i * APART);
        before_hide_func = hide =>
        {
            DoBtnCloseAnim(bottom_left_root, 0);
            DoBtnCloseAnim(bottom_btn_root, APART);
            FadeOut(LEAVE, hide);
        };
        ShowEntries().Forget();
        EventManager.Instance.PostEvent(EventConfig.EVENT_MAIN_MENU_SHOW);
    }

    public override void OnHide()
    {
        base.OnHide();
        GUIManager.Instance.HUDController?.Hide3DTips();
        GUIManager.Instance.HUDController?.HideUITipsStay();
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        foreach (string name in (string[])[EventConfig.MAP_INFO_UPDATE, EventConfig.BAG_INFO_UPDATE, EventConfig.STORY_INFO_UPDATE]) Listen(name, _ => Refresh());
        Listen(ZOZire.moduleGift, ModuleGift.EVENT_PRIZE_INFO_UPDATE, Refresh);
        Listen(ZOZire.moduleUser, ModuleUser.EVENT_ACCOUNT_ICON_UPDATE, Refresh);
        Listen(ZOZire.moduleUser, ModuleUser.EVENT_ACCOUNT_NAME_UPDATE, Refresh);
        Listen(ZOZire.moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, Refresh);
        Listen(ZOZire.moduleStory, ModuleStory.EVENT_STORY_END, Refresh);
    }

    protected override void WireTaps()
    {
        base.WireTaps();
        btn_exp.OnTap(() =>
        {
            EventClickScene([]);
            obj_exp_tips.SetActive(true);
        });
        Opens(btn_head, LayoutType.AccountInfoView);
        Opens(btn_task, LayoutType.TaskView);
        Opens(btn_map, LayoutType.ChapterView);
        Opens(btn_shop, LayoutType.MarketView);
        Opens(btn_bag, LayoutType.BagView);
        Opens(btn_prize, LayoutType.PrizeClaimView);
        btn_bomb.OnTap(TakeBomb);

        void Opens(Node button, LayoutType window) => button.OnTap(() =>
        {
            if (button == btn_map && MapManager.Instance.isBombing) return;
            EventClickScene([]);
            GUIManager.Instance.ShowLayout(window);
        });
    }

    public override void EventClickScene(object?[] all_params)
    {
        base.EventClickScene(all_params);
        obj_exp_tips.SetActive(false);
    }

    protected override void Redraw()
    {
        base.Redraw();
        ShowLevel();
        ShowBombs();
        bool isHome = ZOZire.moduleMap.IsHomeMap();
        btn_task.SetActive(MenuWindows.Has(LayoutType.TaskView) && IsTold("story.task_open"));
        btn_shop.SetActive(MenuWindows.Has(LayoutType.MarketView) && isHome && IsTold("story.shop_open"));
        btn_bag.SetActive(MenuWindows.Has(LayoutType.BagView) && IsTold("story.bag_open"));
        btn_map.SetActive(MenuWindows.Has(LayoutType.ChapterView) && ZOZire.moduleMap.GetMapInfo(ZOZire.moduleMap.GetFirstNormalMap()) is { status: not 0 });
        btn_prize.SetActive(ZOZire.moduleGift.GetPrizeDataList().Count > 0);
        foreach (var entry in _entries) entry.Refresh();
        FoldEvents();
    }

    /// <summary>Stories hand out the first buttons one by one. One that nobody can tell keeps none back.</summary>
    static bool IsTold(string story) =>
        ModuleTemplate.GetConfigValue(story, "") is var id && (ZOZire.moduleTpl.GetStoryTpl(id) is null || StoryDataManager.Instance.IsStoryFinish(id.ToInt()));

    void ShowLevel()
    {
        var player = PlayerDataManager.Instance.Player!;
        int next = PlayerDataManager.Instance.GetNextLevelExp();
        lbl_level.Value = $"{player.Level}";
        lbl_exp_tips.Value = next == 0 ? UtilsFunc.I18n("Max") : UtilsFunc.I18n("barrage.level.1", next - player.Exp);
        bar_exp.Value = next == 0 ? 1 : Math.Clamp(player.Exp / (float)next, 0, 1);
        lbl_name.Value = player.UserName;
        if (ZOZire.moduleUser.GetCurrentAccountIconTpl() is { } icon) spr_head.SetTexture(icon.icon);
        head_new.SetActive(ZOZire.moduleUser.HasNewAccountIcon());
    }
}
