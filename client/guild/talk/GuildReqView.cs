/*
 * Offers the items that can be asked for, by category, and hands the chosen id to a callback. Show
 * stores the callback and opens the first tab; SwitchTab builds _tplIds, and Select draws the
 * bubble and the grid from it. Ask closes the view and reports the choice.
 */
namespace Town;

/// <summary>Lets the player choose what to ask the guild for. The choice appears in a speech bubble, and the button sends it.</summary>
public sealed class GuildReqView : LayoutBase, IForMembers
{
    /// <summary>
    /// The tab's index picks the category, so tabs must not outnumber these entries.
    /// </summary>
    static readonly string[] _Category = [QMConfig.ITEM_CATEGORY_CROPS, QMConfig.ITEM_CATEGORY_TOOL];

    public Node mask, btnClose, panelItem, txtEmpty, btnReq;
    public RawImage imageIcon;
    public Text txtName, txtCount;
    public ToggleTag[] tabs;
    public GridView gridItems;

    string[] _tplIds = [];
    string _selectId = "";
    int _tabIndex = -1;
    Action<string>? _callback;

    [Sample("circle-ask")] static void Show() => Show(static _ => { });

    /// <param name="callback">Gets the id of what was chosen.</param>
    public static void Show(Action<string> callback) => Open<GuildReqView>(view =>
    {
        view._callback = callback;
        view.SwitchTab(0);
    });

    protected override void OnCreated()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            // A copy for each pass; the lambda would otherwise share i, which ends at tabs.Length.
            int tab = i;
            tabs[i].obj.OnTap(() => SwitchTab(tab));
        }
        btnReq.OnTap(Ask);
    }

    /// <summary>
    /// Draws the current choice again but keeps _tplIds as it was built.
    /// </summary>
    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, () => Select(_selectId));

    /// <summary>
    /// Without this, SwitchTab(0) would return early at the next opening and leave the old list and
    /// choice.
    /// </summary>
    public override void OnHide() => _tabIndex = -1;

    void SwitchTab(int index)
    {
        if (index == _tabIndex) return;
        _tabIndex = index;
        for (int i = 0; i < tabs.Length; i++) tabs[i].Show(i == index);
        _tplIds =
        [
            .. from row in moduleTpl.guildResRequests
               where moduleTpl.GetItemTpl(row.id)?.category == _Category[index] && moduleItem.CheckBuyGoods(row.id)
               select row.id
        ];
        // Comes after _tplIds is filled, because Select also draws the grid, and drops a choice
        // from the previous tab.
        Select("");
        gridItems.ResetPosition();
    }

    /// <summary>
    /// An empty id means nothing is chosen: the bubble gives way to the hint and the button turns
    /// grey.
    /// </summary>
    void Select(string id)
    {
        _selectId = id;
        bool isChosen = id != "";
        panelItem.SetActive(isChosen);
        txtEmpty.SetActive(!isChosen);
        btnReq.Grey(!isChosen);
        if (moduleTpl.GetItemTpl(id) is { } item)
        {
            imageIcon.SetTexture(item.icon);
            txtName.Value = UtilsFunc.I18n(item.nameId);
            txtCount.Value = $"x{moduleTpl.GetGuildResRequestTpl(id)!.count}";
            moduleView.BindTipsForItem(imageIcon.Node, id);
        }
        gridItems.Show<BagLayoutUIItem>(_tplIds.Length, (cell, i) =>
        {
            cell.SetData(_tplIds[i].ToInt(), 1);
            foreach (var look in cell.Node.All<Styles>(inactiveToo: true)) look.Apply(_tplIds[i] == _selectId ? "on" : "off");
            cell.OnTap(() => Select(_tplIds[i]));
        });
    }

    void Ask()
    {
        if (_selectId == "")
        {
            moduleView.ShowStaticTipsWithId("ui.circle.req.pick");
            return;
        }
        // Taken and cleared before hiding, so the callback runs once at most, and only after Hide
        // has been called.
        var callback = _callback;
        _callback = null;
        Hide();
        callback?.Invoke(_selectId);
    }
}
