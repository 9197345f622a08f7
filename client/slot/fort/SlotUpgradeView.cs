/*
 * Draws one row for each building of the fort and keeps the rows up to date while the window is
 * open. SetData draws them all; after that a building event redraws only the rows it concerns,
 * unless the fort has reached another stage. A change of the player's base data only colours the
 * buttons anew.
 */
namespace Town;

/// <summary>All rooms of the player's fort in a list, the special one first as soon as it is its turn.</summary>
public sealed class SlotUpgradeView : LayoutBase
{
    public Node mask, btnClose;
    public ScrollArea scroll;
    public Node rows;
    public SlotBuildingUpgradeItem[] items;

    /// <summary>The stage of the fort when all rows were drawn last.</summary>
    int _villageLevel;

    [Sample("rooms")]
    static void ShowInFort()
    {
        SlotMapView.Show(SlotMapView.HOME);
        Show();
    }

    public static void Show() => Open<SlotUpgradeView>(static view => view.SetData());

    protected override void OnCreated() => scroll.Content = rows;

    public override void OnShow()
    {
        // An event without a text as its first parameter yields "", which redraws all rows.
        Listen(moduleSlot, ModuleSlot.EVENT_BUILDING_UPDATE, (_, param) => OnBuilt(param.FirstOrDefault() as string ?? ""));
        Listen(moduleSlot, ModuleSlot.EVENT_BASE_UPDATE, ColorButtons);
    }

    public void SetData()
    {
        _villageLevel = moduleSlot.GetVillageStage();
        RefreshBuildingItem(isInit: true, "");
        scroll.Position = default;
        scroll.Enabled = !StoryDataManager.Instance.IsCurrentStoryPlaying();
    }

    void RefreshBuildingItem(bool isInit, string tplId)
    {
        // The last item goes to the top once at least ORDINARY buildings are finished, otherwise
        // to the bottom. Later refreshes leave the order alone.
        if (isInit && moduleSlot.GetBuildingFinishNum() >= SlotFortRules.ORDINARY) items[^1].Node.SetAsFirst();
        else if (isInit) items[^1].Node.SetAsLast();
        // Beside the row with the given id, that of a special building is redrawn too.
        for (int i = 0; i < items.Length; i++)
            if (tplId == "" || (moduleSlot.GetBuildingTplByIndex(i)?.id is { } id && (id == tplId || moduleSlot.IsSpecialBuilding(id))))
                items[i].SetData(i, isInit);
    }

    void OnBuilt(string tplId)
    {
        // The comparison has to come before the field is overwritten, or a new stage would go
        // unnoticed.
        bool isNewStage = moduleSlot.GetVillageStage() != _villageLevel;
        _villageLevel = moduleSlot.GetVillageStage();
        RefreshBuildingItem(isInit: false, isNewStage ? "" : tplId);
        ColorButtons();
    }

    void ColorButtons()
    {
        foreach (var item in items) item.RefreshBtnColor();
    }
}
