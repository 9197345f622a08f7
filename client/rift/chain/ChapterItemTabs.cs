/*
 * Swaps the window between the chapter canvases and the rift page, and keeps the marks on the rift
 * tab up to date. The window has to fill the canvas fields first, then call OnTabsShow when it
 * opens and OnTabsHide when it closes, as these two add and remove the garden listener. A tap goes
 * to SwitchTab, which asks MayOpenRift before it changes anything, so a refused tap leaves the old
 * tab as it was.
 */
namespace Town;

/// <summary>Switches between the chapters and the rifts.</summary>
public sealed class ChapterItemTabs : Component
{
    public enum TabType { Chapter, Rift }

    [Serializable]
    public sealed class TabItem
    {
        public Node panelRoot, panelSelected, panelUnselect;
        public Node? imageLock, imageTip;
        [NonSerialized] public TabType tab;
    }

    public TabItem[] tabs = [];

    /// <summary>What the tabs switch between. The window hands them over.</summary>
    [NonSerialized] public Node btn_help, canvasChapter, canvasStatic;
    [NonSerialized] public ChapterPageRift canvasRift;

    string _gardenBuilding = "";

    protected override void OnCreated()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            // The position in the array decides the type: element 0 becomes Chapter and 1 becomes
            // Rift. The local copy gives each tap handler its own value.
            var tab = tabs[i].tab = (TabType)i;
            tabs[i].panelRoot.OnTap(() => SwitchTab(tab));
        }
        _gardenBuilding = moduleTpl.GardenGate?.id ?? "";
    }

    public void OnTabsShow()
    {
        moduleGarden.RegistListener(ModuleGarden.EVENT_GARDEN_BASE_UPDATE, _OnGardenBaseUpdate);
        SwitchTab(TabType.Chapter);
        bool isOldEnough = moduleUser.GetLevel() >= ModuleRift.limitLevel;
        foreach (var tab in tabs) tab.panelRoot.SetActive(isOldEnough);
    }

    public void OnTabsHide()
    {
        moduleGarden.RemoveListener(ModuleGarden.EVENT_GARDEN_BASE_UPDATE, _OnGardenBaseUpdate);
        // The node of the page may stay active here. The next OnTabsShow switches to the chapters
        // and turns it off, and that second OnPageHide returns at once.
        canvasRift.OnPageHide();
    }

    public void SwitchTab(TabType tab)
    {
        bool isRift = tab == TabType.Rift;
        if (isRift && !MayOpenRift()) return;
        btn_help.SetActive(isRift);
        canvasChapter.SetActive(!isRift);
        canvasStatic.SetActive(!isRift);
        if (canvasRift.Node.ActiveSelf != isRift)
        {
            canvasRift.Node.SetActive(isRift);
            if (isRift) canvasRift.OnPageShow();
            else canvasRift.OnPageHide();
        }
        foreach (var item in tabs)
        {
            item.panelSelected.SetActive(item.tab == tab);
            item.panelUnselect.SetActive(item.tab != tab);
        }
        _RefreshRiftTab();
    }

    /// <summary>
    /// More than a question: a yes also hides the entry hud, and starts loading the garden if its
    /// gate is built and its data isn't there yet.
    /// </summary>
    bool MayOpenRift()
    {
        if (moduleUser.GetLevel() < ModuleRift.limitLevel) return false;
        if (!moduleRift.isEntryBuild)
        {
            moduleView.ShowStaticTipsWithId("ui.rift.condition");
            return false;
        }
        moduleRift.HideEntryHud();
        if (moduleGarden.GetBaseData() is null && moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), _gardenBuilding))
            LoadGarden().Forget();
        return true;
    }

    async Task LoadGarden()
    {
        await Here(moduleView.Load(moduleGarden.GetGardenBaseData()));
        if (Node.Active) _OnGardenBaseUpdate("");
    }

    void _OnGardenBaseUpdate(string name, params object?[] args)
    {
        _RefreshRiftTab();
        canvasRift.RefreshByGarden();
    }

    void _RefreshRiftTab()
    {
        var rift = tabs[(int)TabType.Rift];
        rift.imageLock?.SetActive(!moduleRift.isEntryBuild);
        rift.imageTip?.SetActive(moduleRift.NeedShowGardenRewardTips());
    }
}
