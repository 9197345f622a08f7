namespace Town;

/// <summary>The base of the bag windows in the guild mine. A tap on a stack says what it is.</summary>
public abstract class GuildMineBagLayout : LayoutBase
{
    public Node mask, btnClose, lblEmpty;
    public GridView gvItems;
    public BagLayoutUITips objTips;

    /// <summary>The stacks in the order in which they are shown.</summary>
    protected string[] curGids = [];

    public override bool HideMainMenu => true;

    protected abstract IEnumerable<string> Stacks { get; }

    public override void OnShow()
    {
        Listen(EventConfig.EVENT_ESCAPE, () => { if (!GUIManager.Instance.IsBusy) Hide(); }); // a window above it closes alone
        Listen(EventConfig.BAG_INFO_UPDATE, () => SetData(isUpdate: true));
        objTips.Node.SetActive(false);
        SetData(isUpdate: false);
    }

    public virtual void SetData(bool isUpdate)
    {
        curGids = [.. Stacks];
        gvItems.Show<BagLayoutUIItem>(curGids.Length, Fill);
        if (isUpdate) gvItems.ResetPosition();
        lblEmpty.SetActive(curGids is []);
    }

    void Fill(BagLayoutUIItem cell, int index) => cell.SetGid(curGids[index], objTips, isTipRight: index % gvItems.colLimit < 2);

    protected static IEnumerable<string> Of(string kind, bool sort = false) => moduleItem.GetGuildMineItemList(kind, sort) ?? [];
}
