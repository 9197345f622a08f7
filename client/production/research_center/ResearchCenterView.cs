namespace Town;

/// <summary>The window for research tickets (forecasts):
/// those that the player drags from the list at the left to the right take effect for a while.</summary>
public sealed class ResearchCenterView : LayoutBase
{
    const int IN_VIEW = 4;
    const float SPEED = 1000;

    public Node mask, btn_close, btn_help;

    /// <summary>What tickets are paid with.</summary>
    public Picture[] image_diamonds;
    public Text[] lbl_diamonds_num;

    public GridView grid_view;

    /// <summary>The buttons up and down through the list, each with a second one for when the list ends there.</summary>
    public Node btn_up_normal, btn_up_select, btn_down_normal, btn_down_select;

    public ResearchTicketDropItem ticketDropItem;
    public ResearchTicketItemTips scientificItemTips;

    List<TplResearchCenter> _researchTicketList = [];

    int Last => _researchTicketList.Count - IN_VIEW;

    public override bool HideMainMenu => true;

    public static void Show() => Open<ResearchCenterView>(static view => view.SetData());

    protected override void OnCreated()
    {
        btn_help.OnTap(static () => ResearchCenterHelpView.Show("", diaEnough: false));
        foreach (var button in (ReadOnlySpan<Node>)[btn_up_normal, btn_up_select])
            button.OnTap(() => Turn(-1));
        foreach (var button in (ReadOnlySpan<Node>)[btn_down_normal, btn_down_select])
            button.OnTap(() => Turn(1));
    }

    public override void OnShow()
    {
        Listen(moduleResearchCenter, ModuleResearchCenter.EVENT_RESEARCHCENTER_UPDATE, () =>
        {
            // Moving the list would turn the ticket in the player's hand into another one.
            if (moduleResearchCenter.horizontalBegin) ticketDropItem.SetData();
            else SetData();
        });
        Listen(EventConfig.BAG_INFO_UPDATE, () =>
        {
            grid_view.ReloadData();
            ShowDiamonds();
        });
    }

    public override void OnHide() => scientificItemTips.Node.SetActive(false);

    void SetData()
    {
        _researchTicketList = moduleResearchCenter.GetShowTicketList();
        grid_view.Show<ResearchTicketItem>(_researchTicketList.Count, (cell, index) =>
        {
            ShowBtnUpAndDown();
            cell.SetData(_researchTicketList[index].id, scientificItemTips);
        });
        grid_view.ResetPosition();
        ShowBtnUpAndDown();
        ticketDropItem.SetData();
        ShowDiamonds();
    }

    void ShowDiamonds()
    {
        int[] ids = Settings.ResearchCenterDiamondIds;
        for (int i = 0; i < Math.Min(ids.Length, image_diamonds.Length); i++)
        {
            image_diamonds[i].SetTexture(ItemConfig.GetRow(ids[i])?.icon);
            lbl_diamonds_num[i].Value = $"{moduleItem.GetItemCount(ids[i])}";
            moduleView.BindTipsForItem(image_diamonds[i].Node, $"{ids[i]}");
        }
    }

    void Turn(int by)
    {
        grid_view.MoveToItemPos(Math.Clamp(grid_view.First + by, 0, Math.Max(Last, 0)), tween: true, speed: SPEED);
        ShowBtnUpAndDown();
    }

    void ShowBtnUpAndDown()
    {
        bool isUp = grid_view.First > 0, isDown = grid_view.First < Last;
        btn_up_normal.SetActive(isUp);
        btn_up_select.SetActive(!isUp);
        btn_down_normal.SetActive(isDown);
        btn_down_select.SetActive(!isDown);
    }
}
