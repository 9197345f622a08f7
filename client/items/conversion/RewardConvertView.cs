namespace Town;

/// <summary>Rewards that the player may have already. For each building, they choose between it and something else instead.</summary>
public sealed class RewardConvertView : LayoutBase
{
    const int OPEN = 0, KEPT = 1, CONVERTED = 2;

    public Node mask, btnClose, btnConfirm, obj_page;
    public Node[] page_item, page_item_select;
    public GridView gv_list;

    /// <summary>Badges and faces that the player already has. These are exchanged without asking.</summary>
    List<TplReproductionConversion> _informList = [];

    List<TplReproductionConversion> _pageList = [];
    readonly Dictionary<int, int> _dictSelection = [];
    [ForScripts] int pageNum;
    Action<List<TplReproductionConversion>>? _callback;

    /// <param name="callback">Called with the rewards to exchange. It closes the window once that is done.</param>
    /// <param name="noClose">Whether the player has to choose, and can't close the window before.</param>
    public static void Show(List<TplReproductionConversion> rewards, Action<List<TplReproductionConversion>>? callback, bool noClose) =>
        Open<RewardConvertView>(view => view.SetData(rewards, callback, noClose).Forget());

    public override void OnShow()
    {
        btnConfirm.OnTap(GetReward);
        Node.SetActive(false); // until it is known what the player has
    }

    async Task SetData(List<TplReproductionConversion> rewards, Action<List<TplReproductionConversion>>? callback, bool noClose)
    {
        btnClose.SetActive(!noClose);
        mask.OnTap(noClose ? null : Hide);
        _callback = callback;
        pageNum = 0;
        _dictSelection.Clear();
        _pageList = rewards.FindAll(static row => row.resourceType == QMConfig.MAPITEM_TYPE_BUILD);
        _informList = rewards.FindAll(IsOwnedMark);
        if (_pageList.Count == 0)
        {
            if (_informList.Count > 0) callback?.Invoke(_informList);
            Hide();
            return;
        }
        string[] unknown = [.. _pageList.Select(static row => row.resourceId).Where(static id => !moduleMap.HasHomeMapBuildingData(id))];
        if (unknown.Length > 0) await Here(moduleView.Load(moduleMap.CheckPlayerOwnsBuilding(unknown)));
        Node.SetActive(true);
        obj_page.SetActive(_pageList.Count > 1);
        for (int i = 0; i < page_item.Length; i++) page_item[i].SetActive(i < _pageList.Count);
        gv_list.onEndDragCenter = ShowPage;
        gv_list.Show<RewardConvertItem>(_pageList.Count, (cell, index) => cell.SetData(_pageList[index], index, this));
        gv_list.ResetPosition();
        ShowPage(0);
    }

    static bool IsOwnedMark(TplReproductionConversion row) =>
        row.resourceType == QMConfig.MAPITEM_TYPE_ITEM && moduleUser.HasMark(moduleTpl.GetItemTpl(row.resourceId));

    void ShowPage(int page)
    {
        pageNum = page;
        for (int i = 0; i < page_item_select.Length; i++) page_item_select[i].SetActive(i == page);
        gv_list.MoveToItemPos(page, tween: true);
    }

    /// <summary>0: not chosen yet, 1: the building, 2: what is given instead.</summary>
    public int GetSelectedStatus(int index) => _dictSelection.GetValueOrDefault(index);

    public void SetSelection(int index, bool IsConvert) => _dictSelection[index] = IsConvert ? CONVERTED : KEPT;

    void GetReward()
    {
        int open = Enumerable.Range(0, _pageList.Count).FirstOrDefault(page => GetSelectedStatus(page) == OPEN, -1);
        if (open >= 0)
        {
            ShowPage(open);
            moduleView.ShowStaticTipsWithId("ui.rewardconvert.tips.select");
            return;
        }
        // The player can tap again if the server refuses. The callback makes sure that only one request is on its way.
        _callback?.Invoke([.. _informList, .. _pageList.Where((_, page) => GetSelectedStatus(page) == CONVERTED)]);
    }
}
