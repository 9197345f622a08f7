namespace Town;

/// <summary>The window of the profiteer (Orlo): the player chooses one of their permanent blessings to exchange for another.</summary>
public sealed class GuildMineProfiteerView : LayoutBase
{
    /// <summary>The blessings, or a text that there is none that he would take.</summary>
    public Node mask, obj_buff, obj_text;

    /// <summary>The row for a few blessings. If there are more, they are shown in the list, which scrolls.</summary>
    public Node buff_root;
    public GuildMineProfiteerItem[] buff_item;
    public GridView buff_list;
    public Node btn_certain, btn_showbuff, btn_map;

    /// <summary>The place of the chosen blessing, kept for the next time.</summary>
    internal int selectIdx { get; private set; }

    string _selectBuffId = "", _mapId = "", _itemId = "";
    List<string> _buffList = [];

    public override bool HideMainMenu => true;

    public static void Show(string mapId, string itemId) => Open<GuildMineProfiteerView>(view => view.SetData(mapId, itemId));

    protected override void OnCreated()
    {
        btn_certain.OnTap(() => moduleGuildMine.GuildMineProfiteerCostBuff(_mapId, _itemId, _selectBuffId).Forget());
        btn_showbuff.OnTap(GuildMineBuffShowView.Show);
        btn_map.OnTap(static () => GuildMineMapView.Show("", "", onlyShow: true, showBtnHome: false));
    }

    void SetData(string mapId, string itemId)
    {
        _mapId = mapId;
        _itemId = itemId;
        _buffList = moduleGuildMine.GetForeverBuffList(isProfitter: true);
        obj_buff.SetActive(_buffList.Count > 0);
        obj_text.SetActive(_buffList.Count == 0);
        if (_buffList.Count == 0) return;
        bool isLess = _buffList.Count <= buff_item.Length;
        buff_root.SetActive(isLess);
        buff_list.Node.SetActive(!isLess);
        int index = Math.Min(selectIdx, _buffList.Count - 1);
        SelectItem(_buffList[index], index, isLess);
    }

    internal void SelectItem(string buffId, int index, bool isLess)
    {
        selectIdx = index;
        _selectBuffId = buffId;
        if (isLess)
            buff_item.Show(_buffList.Count, (cell, i) => cell.SetData(_buffList[i], i, this, isLess: true));
        else buff_list.Show<GuildMineProfiteerItem>(_buffList.Count, (cell, i) => cell.SetData(_buffList[i], i, this, isLess: false));
    }
}

/// <summary>A blessing that the profiteer would take.</summary>
public sealed class GuildMineProfiteerItem : Component
{
    public Node obj_select;
    public Image icon_buff;
    public Text lbl_buff_name, lbl_buff_desc, lbl_buff_attr;

    /// <summary>Says that a stronger one replaces it, which makes it a good one to give away.</summary>
    public Node lbl_ineffective;

    internal void SetData(string buffId, int index, GuildMineProfiteerView view, bool isLess)
    {
        if (moduleTpl.GetGuildMineBuffTpl(buffId) is not { } row) return;
        obj_select.SetActive(index == view.selectIdx);
        icon_buff.SetTexture(row.icon);
        row.Describe(lbl_buff_name, lbl_buff_desc);
        lbl_buff_attr.Value = row.GetProfiteerTypeLanguageId();
        lbl_ineffective.SetActive(!moduleGuildMine.GetTakeEffectBuffList().Contains(buffId));
        Node.OnTap(() => view.SelectItem(buffId, index, isLess));
    }
}
