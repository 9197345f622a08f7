/*
 * Shows one of the player's own offers with its remaining time, and takes it back for gems.
 * SetData stores the shared record, and Update reads its end time and status each frame until the
 * offer ends or the window hides.
 */
namespace Town;

/// <summary>One of the player's own offers on the garden's market:
/// how long it still stands, and what it costs to take it back now.</summary>
public sealed class CancelSalePlantingView : LayoutBase
{
    public Node mask, btn_cancel, btn_annul;
    public Image image_item;
    public Text lbl_time, lbl_item_num, lbl_gem_num;

    PlantingStallData? _data;
    int _shown;

    public static void Show(PlantingStallData data) => Open<CancelSalePlantingView>(view => view.SetData(data), about: data);

    protected override void OnCreated() => btn_cancel.OnTap(Hide);

    public override void OnHide() => _data = null;

    public void SetData(PlantingStallData data)
    {
        _data = data;
        // No running offer has -1 seconds left, so the first Update writes the text.
        _shown = -1;
        int price = moduleTpl.GetPlantingTradingTpl()?.cancelCost ?? 0;
        image_item.SetTexture(PlantingTradingStallItem.IconOf(data));
        lbl_item_num.Value = $"x{data.num}";
        lbl_gem_num.Value = $"{price}";
        // The price shown is also the one to confirm. The request goes out only after that.
        btn_annul.OnTap(() => CostGemConfirmView.Show(price, () =>
            HideAfter(modulePlantTrading.CancelPlantingTradingGoods(data.index)).Forget()));
    }

    protected override void Update()
    {
        if (_data is not { } offer) return;
        int left = offer.endTime - Now;
        if (left < 1 || offer.status != QMConfig.PLANTINGSTALL_STATUS_SALE) Expire();
        else if (left != _shown) lbl_time.Value = UtilsFunc.FormatCooldownTime(_shown = left);
    }
}
