namespace Town;

// The main menu that belongs to the map, and the back key.
public partial class GUIManager
{
    bool is_update_building_item_hud = true;

    /// <summary>The menu that belongs to the current map.</summary>
    public LayoutType MainMenuType
    {
        get
        {
            if (moduleMap is not { } map) return LayoutType.MainMenuView;
            if (map.curMapId != "" && map.curMapId == moduleTpl.GetGardenMapId()) return LayoutType.GardenMenuView;
            return map.IsNearDreams() ? LayoutType.GuildMineMenuView : LayoutType.MainMenuView;
        }
    }

    /// <summary>Opens the main menu, but not in somebody else's town, nor while the player places a building or somebody talks.</summary>
    public void ShowMainMenu()
    {
        if (moduleOtherUser is { Viewing: true }) return;
        if (csConsoleLayout.Instance is not { Node.Active: true } && StoryDataManager.Instance.GetCurrentStory()?.IsTalking() != true)
            ShowLayout(MainMenuType);
    }

    /// <summary>Opens the main menu unless a window that hides it is open: such a window brings it back itself.</summary>
    public void ShowMainMenuIfFree()
    {
        if (!HasOtherViewOpenNeedHideMainMenu(MainMenuType)) ShowMainMenu();
    }

    public void HideMainMenu() => HideLayout(MainMenuType);

    public void HideAllOtherMainMenu() => Hide(AllMainMenuViews.Where(type => type != MainMenuType));

    /// <summary>Sets whether buildings show above them what they have made.</summary>
    public void SetUpdateBuildingItemHud(bool setting) => is_update_building_item_hud = setting;

    public bool IsUpdateBuildingItemHud() => is_update_building_item_hud;

    /// <summary>Called at the start and end of window animations.
    /// Does nothing, as the request queue already blocks taps meanwhile.</summary>
    public void SetReceiveEvent(bool enable) { }

    /// <summary>
    /// Does what the close button of the topmost window does, for the back key. If nothing is open it leads home from a visit, or asks
    /// whether to leave the game. The edit bar listens to the key itself, and closes if no window lies over it.
    /// </summary>
    public void EventEscape(object?[] param)
    {
        var story = StoryDataManager.Instance;
        if (!ui_root_.Exists() || story.IsViewHeld) return;
        if (!IsWindowOpen && csConsoleLayout.Instance is { HoldsSomething: true }) return; // it puts back what is in hand
        var top = Stacked.LastOrDefault(static window => window is RaisableBox { isTop: true })
            ?? Stacked.LastOrDefault(static window => window is not (LoginView { IsAsking: false } or SlotLogWindowView or BannerWindow));
        if (top is not null)
        {
            top.GoBack();
            return;
        }
        if (story.IsCurrentStoryPlaying()) return;
        var hanging = all_layouts.Values.Select(static data => data.LayoutIntance).FirstOrDefault(static window =>
            window is { isShow: true } and (BubbleView or FieldToolView or BuildCostInfoView or BannerWindow));
        if (hanging is not null)
        {
            hanging.Hide();
            return;
        }
        if (HUDController.CloseBubbles()) return;
        if (moduleOtherUser is { Viewing: true } visit)
        {
            visit.BackToSelfMap(isGarden: false);
            return;
        }
        if (Input.IsBlocked || IsPlayerOccupied) return; // something is loading, and would cover the question
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.quit.content"), funcOK: Quit,
            btnOK: UtilsFunc.I18n("ui.btn.quit"), btnCancel: UtilsFunc.I18n("ui.btn.cancel"));

        static void Quit()
        {
            moduleNet?.Disconnect();
            Loop.Quit();
        }
    }
}
