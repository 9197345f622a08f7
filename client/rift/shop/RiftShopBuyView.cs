/*
 * Keeps one amount for the chosen good and sends it to moduleRift.BuyRiftGoods. The buttons, held
 * or tapped, and the text field all end in Step, which brings the amount into range and redraws
 * the field, the buttons and the cost. SetData must have set the good before Step runs.
 */
namespace Town;

/// <summary>Lets the player choose how many of a good to buy, and shows what that costs.</summary>
public sealed class RiftShopBuyView : LayoutBase
{
    public Node mask, btnClose, panelCount, btnSub, btnAdd, btnBuy, panelCost;
    public Text txtName, txtNum, txtRemain, txtCost;
    public Picture rawIcon, rawCoin;
    public TextInput inpCount;

    TplRiftShopGoods _tpl;
    int _amount;
    HeldAmount _held;

    [Sample("yawn-good")]
    static void ShowSample() => Show(moduleRift.GetGoodsList()[^1]);

    public static void Show(TplRiftShopGoods tpl) => Open<RiftShopBuyView>(view => view.SetData(tpl), about: tpl);

    protected override void OnCreated()
    {
        _held = new(Step);
        _held.Listen(btnAdd, btnSub);
        // An empty field is let through while typing, so that the player can clear it and begin
        // anew. When typing ends, Parse turns it into 1.
        inpCount.Changed += text => { if (text != "") Parse(text); };
        inpCount.Ended += Parse;
        btnBuy.OnTap(Buy);
        rawCoin.ShowCoin();
    }

    public override void OnShow()
    {
        Listen(EventConfig.BAG_INFO_UPDATE, ShowWhetherAffordable);
        Listen(moduleRift, ModuleRift.EVENT_RIFT_SHOP_UPDATE,
            () => { if (!moduleRift.GetGoodsList().Contains(_tpl)) Hide(); }); // the week is over
    }

    void SetData(TplRiftShopGoods tpl)
    {
        _tpl = tpl;
        _amount = 1;
        _held.LetGo();
        txtName.Value = UtilsFunc.I18n(tpl.rewardItem.nameId);
        txtNum.Value = $"x{tpl.rewardItem.rewardCount}";
        rawIcon.ShowGoods(tpl, isBig: false);
        int left = moduleRift.GetRemainCount(tpl);
        txtRemain.Value = left < 0 ? UtilsFunc.I18n("ui.guild.act.shop.unlimit") : $"{left}";
        Step(0);
    }

    void Parse(string text)
    {
        // Text that is no number, or one too large for an int, counts as 1.
        _amount = int.TryParse(text, out int typed) ? typed : 1;
        Step(0);
    }

    void Step(int change)
    {
        int left = moduleRift.GetRemainCount(_tpl), most = (int)Math.Pow(10, Math.Clamp(inpCount.MostLetters, 1, 4)) - 1;
        // With room for three letters most is 999. A negative stock means no limit and allows 999,
        // a stock of 5 allows 5, and a stock of 0 still shows 1, which Buy then refuses.
        _amount = Math.Clamp(_amount + change, 1, left < 0 ? most : Math.Clamp(left, 1, most));
        // Written only when it differs, since the field's own change leads back here through
        // Parse.
        if (inpCount.Text != $"{_amount}") inpCount.Text = $"{_amount}";
        btnAdd.Grey(left >= 0 && _amount >= left);
        btnSub.Grey(_amount < 2);
        txtCost.Value = $"{_amount * _tpl.costNum}";
        ShowWhetherAffordable();
    }

    void ShowWhetherAffordable() => txtCost.SetColorTo(ModuleRift.ShopCoinCount < _amount * _tpl.costNum ? "nocoin" : "normal");

    protected override void FixedUpdate() => _held.Run();

    async Task Buy()
    {
        if (moduleRift.GetRemainCount(_tpl) == 0) moduleView.ShowStaticTipsWithId("ui.guild.act.shop.noremain");
        else if (ModuleRift.ShopCoinCount < _tpl.costNum * _amount) moduleView.ShowStaticTipsWithId("ui.rift.shop.coin.get");
        else await HideIf(moduleRift.BuyRiftGoods(_tpl.id, _amount));
    }
}
