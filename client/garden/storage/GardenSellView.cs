/*
 * Offers one plant or one stack of seeds, with the amount and the total price. SetData loads it
 * through ShowPlant or ShowSeed, which must set bagNum and curPrice before SetSellNum works with
 * them. The plus and minus buttons reach SetSellNum through _held, which FixedUpdate drives.
 * RequestSell sends the sale and, if it succeeds while the same item is still shown, closes the
 * window and runs the callback.
 */
namespace Town;

/// <summary>Sells seeds or a plant for a fixed price. Neighbours may pay more: a button leads to the garden's market.</summary>
public sealed class GardenSellView : LayoutBase
{
    static readonly Color unknownColor = Color.Parse("#9C8CB8");

    public Node mask, btnClose, btnReduce, btnAdd, btnSell, btnGo, objSellNum, objTips, objUnknown;
    public Image texIcon, imgRiftCoin;
    public Text lblSellNum, lblSellPrice;

    string curID = "";
    int curType, curPrice, bagNum, sellNum;
    Action? _onSell;
    HeldAmount _held;

    /// <param name="type">Seeds or a plant: QMConfig.GARDEN_TYPE_*.</param>
    /// <param name="onSell">Runs when it is sold.</param>
    public static void Show(int type, string id, Action? onSell) => Open<GardenSellView>(view => view.SetData(type, id, onSell));

    protected override void OnCreated()
    {
        _held = new(step => SetSellNum(sellNum + step));
        _held.Listen(btnAdd, btnReduce);
        btnSell.OnTap(RequestSell);
        btnGo.OnTap(() =>
        {
            Hide();
            GUIManager.Instance.HideLayout(LayoutType.GardenStorageView);
            TaskDataManager.Instance.GotoBuilding(Settings.PlantTradeBuildingId.ToInt(), goto_in_fog: false, go_fog_first: false);
        });
    }

    public void SetData(int type, string id, Action? onSell)
    {
        curType = type;
        curID = id;
        _onSell = onSell;
        _held.LetGo();
        if (type == QMConfig.GARDEN_TYPE_PLANT) ShowPlant(id);
        else ShowSeed(id);
        objSellNum.SetActive(type != QMConfig.GARDEN_TYPE_PLANT);
        imgRiftCoin.SetTexture(moduleTpl.GetItemTpl(ModulePlantTrading.RiftGoldItemId)?.icon);
        btnSell.Grey(false);
        // Starts at half the stack: 7 seeds give 3. A single seed or a plant gives 0, which
        // SetSellNum raises to 1.
        SetSellNum(bagNum / 2);
    }

    void ShowPlant(string gId)
    {
        var plant = moduleGarden.GetPlantData(gId);
        var row = moduleTpl.GetGardenPlantTpl(plant?.plantId);
        // True for a missing plant too; only one that is there and not yet grown is drawn as a
        // shadow.
        bool isGrown = plant is not { IsGrown: false };
        objTips.SetActive(isGrown);
        objUnknown.SetActive(!isGrown);
        if (isGrown) texIcon.ShowClear(row?.icon);
        else texIcon.ShowShadow(row?.icon, unknownColor);
        bagNum = 1;
        curPrice = row?.sellingPrice ?? 0;
    }

    void ShowSeed(string gId)
    {
        var seed = moduleGarden.GetSeedData(gId);
        var row = moduleTpl.GetGardenSeedTpl(seed?.seedId);
        objTips.SetActive(true);
        objUnknown.SetActive(false);
        texIcon.ShowClear(row?.icon);
        bagNum = seed?.stack ?? 0;
        curPrice = row?.sellingPrice ?? 0;
    }

    public void SetSellNum(int num)
    {
        // The bag's limit is applied last, so it wins over the minimum of 1: asking for 9 of 7
        // gives 7, and an empty stack gives 0.
        sellNum = Math.Min(Math.Max(1, num), bagNum);
        lblSellNum.Value = $"x{sellNum}";
        lblSellPrice.Value = $"{curPrice * sellNum}";
        btnAdd.Grey(sellNum >= bagNum);
        btnReduce.Grey(sellNum < 2);
    }

    protected override void FixedUpdate() => _held.Run();

    public async Task RequestSell()
    {
        string offered = curID;
        btnSell.Grey(true);
        // Seeds are sold by kind and parent, not by the id shown here, so the record is looked up
        // first; if it is gone, nothing is sent and the sale counts as failed.
        bool isSold = curType == QMConfig.GARDEN_TYPE_PLANT ? await moduleGarden.SellPlant(offered)
            : moduleGarden.GetSeedData(offered) is { } seed && await moduleGarden.SellSeed(seed.seedId, seed.parentTplId, sellNum);
        if (!isShow || curID != offered) return; // the player may look at the next one by now
        // Comes before the check of the result, so that the button is lit again after a refused
        // sale.
        btnSell.Grey(false);
        if (!isSold) return;
        SoundManager.Instance.PlayEffect("coin");
        Hide();
        _onSell?.Invoke();
    }
}
