/*
 * Puts a price in front of a sorting puzzle when items are still owed. Show decides between this
 * window and the game itself. SetData finds the config through the map object's resource_id, and
 * RefreshCosts fills the cost cells and greys the start button. OnStart checks the costs again,
 * waits for RequestStartGame and only then hands over to WaterSortGameView.
 */
namespace Town;

/// <summary>Shows what the next sorting puzzle costs. Once that is paid, the puzzle opens without this window until it is solved.</summary>
public sealed class WaterSortEntryView : LayoutBase
{
    public Node mask, btnClose;
    public WaterSortCostItem[] costItems;
    public Node imgStart;

    TplWaterSorting? _config;
    string _itemId = "";
    bool _hasGameOpened;

    public override bool HideMainMenu => true;

    protected override bool BringsMenuBack => !_hasGameOpened;

    public static void Show(string itemId)
    {
        if (moduleWaterSort.GetRespData(itemId).NeedCostItems()) Open<WaterSortEntryView>(view => view.SetData(itemId));
        else WaterSortGameView.Show(itemId);
    }

    protected override void OnCreated() => imgStart.OnTap(OnStart);

    public override void OnShow()
    {
        _hasGameOpened = false;
        Listen(EventConfig.BAG_INFO_UPDATE, () => RefreshCosts());
    }

    void SetData(string itemId)
    {
        _itemId = itemId;
        int? kind = MapManager.Instance.GetGameObjectData(itemId.ToInt())?.resource_id;
        _config = moduleTpl.GetWaterSortingTpl(kind);
        if (_config is null) Log.Error($"WaterSorting 表找不到 id 为 {kind} 的配置");
        RefreshCosts();
    }

    /// <returns>Whether the player has everything that it costs.</returns>
    bool RefreshCosts()
    {
        bool isEnough = _config is not null;
        // The operator &= runs its right side even when isEnough is already false, so each cell is
        // filled, not just those up to the first shortage. Without a config there are no cells and
        // the result stays false.
        costItems.Show(_config?.costIds.Length ?? 0,
            (cell, i) => isEnough &= cell.SetData(_config!.costIds[i].ToInt(), _config.costNums[i]));
        imgStart.Grey(!isEnough);
        return isEnough;
    }

    async Task OnStart()
    {
        if (!RefreshCosts())
        {
            moduleView.ShowStaticTipsWithId("ui.watersort.lack");
            return;
        }
        // The window may have been closed during the wait; the game then doesn't open.
        if (!await moduleWaterSort.RequestStartGame(_itemId) || !isShow) return;
        // Must come before Hide, so that BringsMenuBack is already false when this window goes.
        _hasGameOpened = true;
        Hide();
        WaterSortGameView.Show(_itemId);
    }
}

/// <summary>One thing that a game costs, and how many the player has.</summary>
public sealed class WaterSortCostItem : Component
{
    public Picture imgIcon;
    public Text txtOwn, txtNeed;

    public bool SetData(int id, int need)
    {
        int own = BagDataManager.Instance.GetItemCountById(id);
        imgIcon.SetTexture(new BagItemData(id).icon);
        txtOwn.Value = $"{own}";
        txtNeed.Value = $"/{need}";
        txtOwn.Color = SettingConfig.ColorOf(own, need);
        moduleView.BindStaticTipsForItem(imgIcon.Node, $"{id}", bagType: 0);
        return own >= need;
    }
}
