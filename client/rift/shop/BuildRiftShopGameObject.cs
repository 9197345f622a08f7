namespace Town;

/// <summary>The building of the rift shop. Its bubble says why a visit is worthwhile.</summary>
[ForBuildings(BuildType.RiftShopEntry)]
public sealed class BuildRiftShopGameObject : BuildGameObject
{
    readonly PooledHud _hudRiftShop = new("hud_rift_shop");

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (moduleOtherUser.Viewing) return;
        _hudRiftShop.Show(this, piece =>
        {
            piece.OnTap(OnClick);
            RefreshTips(false);
        });
        Listen(moduleRift, ModuleRift.EVENT_RIFT_SHOP_HUD, () => RefreshTips(false));
        Listen(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, () => RefreshTips(false));
    }

    public override void RefreshTips(bool editEnd, params object?[] objs) =>
        _hudRiftShop.Piece?.Get<HudRiftShop>()?.Refresh(m_data.IsFinished && !IsEditing(editEnd));

    public override void OnClick()
    {
        if (!m_data.IsFinished) base.OnClick();
        else if (!moduleOtherUser.Viewing) RiftShopView.Show();
    }
}

/// <summary>The bubble over the rift shop.
/// It says that there are new goods, or else another present, or else something affordable.</summary>
public sealed class HudRiftShop : hud_base
{
    public Picture rawIcon;
    public Node imageAd, imageNew;

    protected override void OnCreated() => rawIcon.ShowCoin();

    public void Refresh(bool isOpen)
    {
        Node.SetActive(isOpen && moduleRift.shopHudVisible);
        imageNew.SetActive(moduleRift.shopRefreshed);
        imageAd.SetActive(!moduleRift.shopRefreshed && moduleRift.shopCanAdBuy);
        rawIcon.Node.SetActive(!moduleRift.shopRefreshed && !moduleRift.shopCanAdBuy && moduleRift.shopCanBuy);
    }
}
