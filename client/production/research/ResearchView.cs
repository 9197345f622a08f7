namespace Town;

/// <summary>A list of the research that can be started.</summary>
public sealed class ResearchView : LayoutBase
{
    public Node mask, btnClose;
    public LoopList gv_research;

    /// <summary>Redraws the list when the player has bought gold in a window above it.</summary>
    public override void OnShow() => Listen(EventConfig.PLAYER_INFO_UPDATE, gv_research.Redraw);

    public static void Show(int buildingId) => Open<ResearchView>(view =>
    {
        int[] research_ids = MapBuildingConfig.GetRow(buildingId)?.compose_item_id ?? [];
        view.gv_research.Show<ResearchUIItem>(research_ids.Length, (cell, index) => cell.SetData(research_ids[index]));
    });
}

/// <summary>A piece of research that can be started: what it brings, how long it takes, and its price.</summary>
public sealed class ResearchUIItem : Component
{
    public Text lbl_name, lbl_cost_time, lbl_cost_gold;
    public Picture tex_target_res, tex_output_res;
    public Node btn_research;

    public void SetData(int id)
    {
        if (moduleTpl.GetMapResourceTpl(id) is not { } row || moduleTpl.GetComposeTplByOutput(id) is not { } recipe) return;
        lbl_name.Value = UtilsFunc.I18n(row.nameId);
        lbl_cost_time.Value = UtilsFunc.FormatH2M2S2Trim(recipe.costTime, -1);
        tex_target_res.SetTexture(row.icon);
        string good = row.outputIds.FirstOrDefault() ?? "";
        tex_output_res.SetTexture(new BagItemData(good.ToInt()).icon);
        moduleView.BindTipsForItem(tex_output_res.Node, good);
        int price = recipe.costNums[0];
        lbl_cost_gold.Value = $"{price}";
        lbl_cost_gold.Color = IsTooExpensive() ? SettingConfig.Instance.LackColor : Color.White;
        btn_research.OnTap(() =>
        {
            if (IsTooExpensive()) PaymentView.Show(PaymentView.GOLD);
            else
            {
                RequestResearch(id);
                GUIManager.Instance.HideLayout(LayoutType.ResearchView);
            }
        });

        bool IsTooExpensive() => (PlayerDataManager.Instance.Player?.GoldNum ?? 0) < price;
    }

    public static void RequestResearch(int id) => moduleProduct.GraduateResource(id).Forget();
}
