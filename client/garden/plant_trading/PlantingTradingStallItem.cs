/*
 * Draws one place of the market and binds the tap that fits its state. SetData first clears the
 * cell, then picks a case by placeholder, status and owner. Collect and TakeBack send their
 * requests through modulePlantTrading, whose event can redraw this cell before they go on, so they
 * note positions beforehand.
 */
namespace Town;

/// <summary>A place on the garden's market, and what a tap does there.</summary>
public sealed class PlantingTradingStallItem : Component
{
    public Image image_item, player_icon;
    public Node icon_bg, bg_cost, image_gold, obj_add_gem, obj_add_level, obj_unlock_level, obj_recycle, icon_gem, icon_coin;
    public Text lbl_num, lbl_player_name, lbl_gold_num, lbl_unlock_level, lbl_empty;

    static TplPlantingTradingBase? Rules => moduleTpl.GetPlantingTradingTpl();

    /// <summary>
    /// The cases of SetData only switch parts on, so whatever an earlier state has shown must be
    /// switched off here.
    /// </summary>
    public void InitObj()
    {
        foreach (var part in (Node[])[icon_bg, image_item.Node, bg_cost, image_gold, obj_add_gem, obj_add_level, obj_unlock_level,
                lbl_empty.Node, obj_recycle, icon_gem, icon_coin])
            part.SetActive(false);
        lbl_player_name.Value = lbl_num.Value = "";
    }

    public void SetData(PlantingStallData data, bool self, string playerId)
    {
        InitObj();
        // Replaces the tap of an earlier state. A state without a case, such as a neighbour's sold
        // place, stays blank and does nothing when tapped.
        Node.OnTap(static () => { });
        switch (data)
        {
            // Has to come before the cases for the status, because GetSelfPlantingData sets only
            // the type of a placeholder.
            case { index: ModulePlantTrading.PLACEHOLDER }: ShowPlaceholder(data.type); break;
            case { status: QMConfig.PLANTINGSTALL_STATUS_EMPTY }:
                lbl_empty.Node.SetActive(true);
                lbl_empty.Value = UtilsFunc.I18n(self ? "ui.plantingstall.trading" : "ui.plantingstall.other.empty");
                if (self) Node.OnTap(() => PlantingTradingView.ShowSalesChoose(data.index));
                break;
            case { status: QMConfig.PLANTINGSTALL_STATUS_SALE }:
                ShowGoods(data);
                // The price of the whole offer: 3 pieces at 20 show 60.
                ShowPrice(data.num * data.price, icon_coin);
                Node.OnTap(() =>
                {
                    if (self) CancelSalePlantingView.Show(data);
                    else BuyPlantingCertainView.Show(data, playerId);
                });
                break;
            case { status: QMConfig.PLANTINGSTALL_STATUS_REWARD } when self:
                icon_bg.SetActive(true);
                player_icon.SetFace(data.icon);
                lbl_player_name.Value = data.name;
                image_gold.SetActive(true);
                // Shows what the seller receives by the table's ratio, not the buyer's full price.
                ShowPrice(ProceedsOf(data), icon_coin);
                Node.OnTap(() => Collect(data).Forget());
                break;
            case { status: QMConfig.PLANTINGSTALL_STATUS_OVERDUE } when self:
                ShowGoods(data);
                obj_recycle.SetActive(true);
                Node.OnTap(() => TakeBack(data).Forget());
                break;
        }
    }

    void ShowPlaceholder(int type)
    {
        if (type == QMConfig.PLANTINGSTALL_TYPE_COST)
        {
            int price = Rules?.buyBoxCost ?? 0;
            obj_add_gem.SetActive(true);
            ShowPrice(price, icon_gem);
            Node.OnTap(() =>
                CostGemConfirmView.Show(price, static () => modulePlantTrading.BuyPlantingTradingBox().Forget()));
        }
        else if (type == QMConfig.PLANTINGSTALL_TYPE_BEAUTY)
        {
            obj_add_level.SetActive(true);
            obj_unlock_level.SetActive(true);
            // The first level in the table above the garden's highest: with 5, 10 and 15 and a
            // garden at 7, this is 10. The table must rise for this to be the next one.
            lbl_unlock_level.Value = $"{Rules?.gardenLevelBox.FirstOrDefault(static level => level > moduleGarden.GetGardenMaxLevel())}";
            Node.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.plantingstall.notlevel"));
        }
    }

    void ShowPrice(int price, Node money)
    {
        bg_cost.SetActive(true);
        money.SetActive(true);
        lbl_gold_num.Value = $"{price}";
    }

    /// <summary>The picture of what is offered; null if that is neither a seed nor a plant.</summary>
    public static string[]? IconOf(PlantingStallData data) => data.goodsType switch
    {
        QMConfig.MAPITEM_TYPE_PLANT => moduleTpl.GetGardenPlantTpl(data.goodsId)?.icon,
        QMConfig.MAPITEM_TYPE_SEED => moduleTpl.GetGardenSeedTpl(data.goodsId)?.icon,
        _ => null
    };

    void ShowGoods(PlantingStallData data)
    {
        image_item.Node.SetActive(true);
        image_item.SetTexture(IconOf(data));
        // A number is shown for seeds only.
        lbl_num.Value = data.goodsType == QMConfig.MAPITEM_TYPE_SEED ? $"x{data.num}" : "";
    }

    /// <summary>
    /// Used for both the label and the flying coins, so that they agree.
    /// </summary>
    static int ProceedsOf(PlantingStallData data) => Gardening.Proceeds(data.num, data.price, Rules?.ratio ?? 0);

    async Task Collect(PlantingStallData data)
    {
        // Both values are taken before the request: the answer may change the coins, and the event
        // that follows redraws the cell and hides image_gold.
        int before = ModulePlantTrading.Coins;
        var from = image_gold.Position;
        // Without a purse to fly to, the animation and the sound are left out; the money has been
        // collected all the same.
        if (!await modulePlantTrading.GetPlantingTradingRewards(data.index) || PlantingTradingView.Purse is not { } purse) return;
        int after = ModulePlantTrading.Coins; // other places may have been emptied meanwhile
        SoundManager.Instance.PlayEffect("coin");
        // The record still has number and price, as emptying a place changes only its status. The
        // purse starts counting when the coins arrive.
        UIItemAnimationManager.Instance.PlayCloverAnim(from, purse.Position,
            moduleTpl.GetItemTpl(ModulePlantTrading.RiftGoldItemId)?.icon, ProceedsOf(data),
            () => PlantingTradingView.CountCoins(before, after), fromUI: true, prefix: "X");
    }

    async Task TakeBack(PlantingStallData data)
    {
        // Noted before the redraw hides the picture. If the request fails, nothing flies.
        var from = image_item.Node.Position;
        if (await modulePlantTrading.GetPlantingTradingGoods(data.index) && IconOf(data) is { } icon)
            GardenLooks.FlyToShed(icon, from, data.num);
    }
}
