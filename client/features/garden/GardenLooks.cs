namespace Town;

/// <summary>What several windows of the garden do with their pictures and buttons.</summary>
static class GardenLooks
{
    /// <summary>The shape of something that nobody has seen yet. Null shows nothing.</summary>
    public static void ShowShadow(this Image image, string[]? icon, Color tint)
    {
        image.SetTexture();
        image.SetTexture(icon, () =>
        {
            image.SetImageShadowLightGrey(true);
            image.Color = tint;
        });
    }

    /// <summary>The thing itself.</summary>
    public static void ShowClear(this Image image, string[]? icon)
    {
        image.SetImageShadowLightGrey(false);
        image.Color = Color.White;
        image.SetTexture(icon);
    }

    /// <summary>Grows and shrinks for as long as it has something to give.</summary>
    public static void Breathe(this Node node, bool isOn, float scale = 1.1f, float time = 0.7f)
    {
        Tweens.Kill(node);
        node.LocalScale = Vector3.One;
        if (!isOn) return;
        node.LocalScale = new(scale);
        node.Scale(1, time).SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth);
    }

    /// <summary>The counter of moonpennies, with a word about them.</summary>
    public static void ShowMoonpennies(Text count, Image icon, Node tips)
    {
        string coin = ModulePlantTrading.RiftGoldItemId;
        count.Value = $"{BagDataManager.Instance.GetItemCountById(coin.ToInt())}";
        icon.SetTexture(ZOZire.moduleTpl.GetItemTpl(coin)?.icon);
        ZOZire.moduleView.BindCommonTips(tips, "", UtilsFunc.I18n("ui.rift.shop.coin.tip"));
    }

    /// <summary>Something out of a window finds its way into the garden's shed, while its button is there.</summary>
    public static void FlyToShed(string[] icon, Vector3 from, int count)
    {
        if (ZOZire.moduleView.GetLayout(LayoutType.GardenMenuView) is GardenMenuView { btn_garden_storage: { } shed })
            UIItemAnimationManager.Instance.PlayCloverAnim(from, shed.Position, icon, count, fromUI: true, prefix: "X");
    }
}
