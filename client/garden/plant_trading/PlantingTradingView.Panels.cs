namespace Town;

// Two small panels: how much a player has sold so far, and the choice of what to put on the shelf.
public partial class PlantingTradingView
{
    public Node obj_sales_tips, mask_sales_tops, panel_choose, mask_panel, btn_close_panel, btn_seed, btn_plant;
    public Image image_sales, image_next_level;
    public Text lbl_sales, lbl_sales_schedule;
    public Slider slider_sales;

    int _place;

    // ---- sales

    void WireSales()
    {
        image_sales.Node.OnTap(() => obj_sales_tips.SetActive(true));
        mask_sales_tops.Closes(obj_sales_tips);
    }

    void ShowSales()
    {
        if (moduleTpl.GetPlantingTradingTpl() is not { salesList: { Length: > 0 } steps } rules) return;
        int total = modulePlantTrading.GetTotalSales(curIdx == 0, Host!.playerId), level = SalesLevel(steps, total),
            goal = steps[Math.Min(level, steps.Length - 1)];
        ShowMedal(image_sales, level);
        ShowMedal(image_next_level, level + 1);
        lbl_sales.Value = $"{total}";
        lbl_sales_schedule.Value = $"{total}/{goal}";
        slider_sales.Value = Math.Min(1, (float)total / Math.Max(goal, 1));

        void ShowMedal(Image image, int step)
        {
            string[] medals = rules.salesLevelIconList;
            if (medals.Length < 2) return;
            int i = Math.Min(step, medals.Length / 2 - 1);
            image.SetTexture(medals[2 * i], medals[2 * i + 1]);
        }
    }

    /// <summary>How many steps a player has reached with these sales.</summary>
    public static int SalesLevel(int[] steps, int total) => steps.Count(step => step <= total);

    // ---- what to put on the shelf

    void WireChoice()
    {
        foreach (var way in (Node[])[mask_panel, btn_close_panel]) way.LeadsBack(() => panel_choose.SetActive(false));
        btn_seed.OnTap(() => Choose(QMConfig.GARDEN_TYPE_SEED));
        btn_plant.OnTap(() => Choose(QMConfig.GARDEN_TYPE_PLANT));
    }

    void Choose(int kind)
    {
        panel_choose.SetActive(false);
        GardenStorageFuncView.Show(kind, QMConfig.GARDEN_FUNC_TYPE_TRADE, _place);
    }

    public static void ShowSalesChoose(int index)
    {
        if (Current is not { } view) return;
        view._place = index;
        view.panel_choose.SetActive(true);
    }

    /// <summary>Opens the choice of what to put on the shelf again.</summary>
    public static void ShowChoosePancel() => Current?.panel_choose.SetActive(true);
}
