/*
 * Leads the player through the explanation of the mole game and asks ModuleMap to start the hunt.
 * SetData fills the pages for the tapped building, or hides the view if the current map has no row
 * for the game. Arrows and drags both end in Refresh, which keeps the page number, the markers and
 * the arrows in step. Confirm reaches StartGame directly or by way of a question.
 */
namespace Town;

/// <summary>Explains the moles on two pages and starts the hunt.</summary>
public sealed class WhackAMoleView : LayoutBase
{
    const int PAGES = 2, NONE = -1;
    const float SPEED = 1000;

    public Node mask, btnClose, btnConfirm, btnCancel, btn_left, btn_right;
    public Node[] page_item = [], page_item_select = [];
    public GridView gv_list;

    int pageNum, _buildGId = NONE;

    /// <param name="gId">The building that the player tapped.</param>
    public static void Show(int gId) => Open<WhackAMoleView>(view => view.SetData(gId));

    protected override void OnCreated()
    {
        btnCancel.OnTap(Hide);
        btnConfirm.OnTap(Confirm);
        btn_left.OnTap(() => Turn(-1));
        btn_right.OnTap(() => Turn(1));
        gv_list.onEndDragCenter = page => Refresh(page, needMove: true);
    }

    public void SetData(int gId)
    {
        if (moduleTpl.GetWhackAMoleTpl(moduleMap.curMapId) is not { } row)
        {
            Hide();
            return;
        }
        _buildGId = gId;
        gv_list.Show<WhackAMoleItem>(PAGES, (page, index) => page.SetData(index, row.tutorialImage));
        Refresh(0, needMove: false);
    }

    /// <summary>
    /// On page 1 a step to the right gives 2, which is clamped back to 1, so the ends hold.
    /// </summary>
    void Turn(int by) => Refresh(Math.Clamp(pageNum + by, 0, PAGES - 1), needMove: true);

    public void Refresh(int index, bool needMove)
    {
        pageNum = index;
        for (int i = 0; i < page_item_select.Length; i++) page_item_select[i].SetActive(i == index);
        btn_left.SetActive(index > 0);
        btn_right.SetActive(index < PAGES - 1);
        if (needMove) gv_list.MoveToItemPos(index, tween: true, speed: SPEED);
    }

    void Confirm()
    {
        // With a reward chest still on the map, the hunt starts only after the player agrees.
        if (moduleMap.HasWhackingMoleUnclaimedChest())
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.whackamole.unclaimedreward.desc"), funcOK: StartGame);
        else StartGame();
    }

    public void StartGame()
    {
        // Must be read before Hide, because OnHide sets _buildGId back to NONE. The building is
        // looked up anew, as it may have changed while the view was open.
        bool isReady = MapManager.Instance.GetGameObjectData(_buildGId) is { IsFinished: true };
        Hide();
        if (isReady) moduleMap.StartWhackingMole();
    }

    public override void OnHide() => _buildGId = NONE;
}

/// <summary>A page of the explanation.</summary>
public sealed class WhackAMoleItem : Component
{
    public Node obj_page1, obj_page2;
    public Picture tutorialImage;
    [NonSerialized] public int index;

    public void SetData(int idx, string[] image)
    {
        index = idx;
        obj_page1.SetActive(idx == 0);
        obj_page2.SetActive(idx == 1);
        // An array with fewer than two entries leaves the picture as it is.
        if (idx == 0 && image.Length > 1) tutorialImage.SetTexture(image);
    }
}
