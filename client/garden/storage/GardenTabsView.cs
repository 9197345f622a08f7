namespace Town;

/// <summary>Shelves of the garden with a tab for each family, on several pages if there are more tabs than fit.</summary>
public abstract class GardenTabsView : LayoutBase
{
    [Serializable]
    public sealed class StorageTglItem
    {
        public Node btnTgl, btnUnselect, btnSelect, objNew;

        /// <summary>The family's sign on the tab, while it isn't chosen and while it is.</summary>
        public Image icon_unselect, icon_select;
    }

    public Node mask, btnClose, btnReturn, arrow_l, arrow_r, lblEmpty;
    public StorageTglItem[] tgls;
    public GridView gvItems;
    public Text lblTitle;

    /// <summary>One of QMConfig.GARDEN_TYPE_*.</summary>
    protected int curItemType;
    protected int curSelectTgl, curPageIndex, tglCount;
    protected List<string> curGids = [];

    public override bool HideMainMenu => true;

    /// <summary>The chosen tab among those of all pages, from 1 on.</summary>
    public int actualIndex => curSelectTgl + curPageIndex * tgls.Length + 1;

    /// <summary>The family of the chosen tab; the last one of the seeds holds strays.</summary>
    protected string CurType => TypeOf(actualIndex);

    protected virtual string TypeOf(int tab) => moduleTpl.GetGardenPlantTypeBySortId(tab);

    /// <summary>Whether the tab of a family leads to something new.</summary>
    protected abstract bool HasNews(string type);

    /// <summary>What stands on the shelf of the chosen tab.</summary>
    protected abstract List<string>? List();

    protected abstract void Fill();

    protected override void OnCreated()
    {
        for (int i = 0; i < tgls.Length; i++)
        {
            int tab = i;
            tgls[i].btnTgl.OnTap(() => SelectTgl(tab, forceRefresh: true));
        }
        arrow_l.OnTap(() => TurnTo(curPageIndex - 1));
        arrow_r.OnTap(() => TurnTo(curPageIndex + 1));
    }

    void TurnTo(int page)
    {
        VerifyPageIndex(page);
        SelectTgl(curSelectTgl, forceRefresh: true);
    }

    /// <summary>Opens at a tab, counted over all pages.</summary>
    protected void OpenAt(int tab)
    {
        VerifyPageIndex(tab / tgls.Length);
        curSelectTgl = tab % tgls.Length;
    }

    public virtual void VerifyPageIndex(int index)
    {
        int before = curPageIndex, pages = Math.Max(1, (tglCount + tgls.Length - 1) / tgls.Length);
        curPageIndex = Math.Clamp(index, 0, pages - 1);
        arrow_l.SetActive(curPageIndex > 0);
        arrow_r.SetActive(curPageIndex < pages - 1);
        if (curPageIndex != before) curSelectTgl = 0;
    }

    /// <param name="forceRefresh">Whether to begin at the top again.</param>
    public virtual void SelectTgl(int index, bool forceRefresh)
    {
        curSelectTgl = index;
        RefreshTabs();
        curGids = [.. List() ?? []];
        if (forceRefresh) gvItems.Clear();
        Fill();
        if (forceRefresh) gvItems.ResetPosition();
    }

    /// <summary>Which tabs there are, which one is open, and where something is new.</summary>
    protected void RefreshTabs()
    {
        for (int i = 0; i < tgls.Length; i++)
        {
            var tab = tgls[i];
            int number = curPageIndex * tgls.Length + i + 1;
            bool isShown = number <= tglCount;
            tab.btnTgl.Parent!.SetActive(isShown);
            if (!isShown) continue;
            tab.btnSelect.SetActive(i == curSelectTgl);
            tab.btnUnselect.SetActive(i != curSelectTgl);
            string type = TypeOf(number);
            string[] icons = moduleTpl.GetGardenPlantTypeTpl(type)?.toggleIcon ?? [];
            Show(tab.icon_select, icons.FirstOrDefault());
            Show(tab.icon_unselect, icons.LastOrDefault());
            tab.objNew.SetActive(HasNews(type));
        }

        static void Show(Image image, string? picture)
        {
            if (picture is null) image.SetTexture();
            else image.SetTexture("gardenicon", picture);
        }
    }
}

/// <summary>A thing on a shelf. What is new stays so until the player has seen it and gone on.</summary>
public abstract class GardenCell : Component
{
    public string curId { get; private set; } = "";

    /// <summary>Whether it was on the screen for at least one frame.</summary>
    bool _wasSeen;

    protected void SetId(string id)
    {
        if (id != curId) Leave();
        curId = id;
    }

    /// <summary>Called when the player has seen it, so that it is no longer new.</summary>
    protected abstract void Forget(string id);

    protected override void LateUpdate() => _wasSeen = true;

    protected override void OnDisabled() => Leave();

    void Leave()
    {
        if (_wasSeen && curId != "") Forget(curId);
        _wasSeen = false;
    }
}
