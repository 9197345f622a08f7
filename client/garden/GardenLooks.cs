namespace Town;

/// <summary>Helpers for the pictures and buttons in the garden's windows.</summary>
static class GardenLooks
{
    /// <summary>Shows only the shape of something that the player hasn't seen yet. Null shows nothing.</summary>
    public static void ShowShadow(this Image image, string[]? icon, Color tint)
    {
        image.SetTexture();
        image.SetTexture(icon, () =>
        {
            image.SetImageShadowLightGrey(true);
            image.Color = tint;
        });
    }

    /// <summary>Shows a thing as it is, instead of its shape.</summary>
    public static void ShowClear(this Image image, string[]? icon)
    {
        image.SetImageShadowLightGrey(false);
        image.Color = Color.White;
        image.SetTexture(icon);
    }

    /// <summary>Makes a node grow and shrink again and again, to show that it has something to offer, or stops it.</summary>
    public static void Breathe(this Node node, bool isOn, float scale = 1.1f, float time = 0.7f)
    {
        Tweens.Kill(node);
        node.LocalScale = Vector3.One;
        if (!isOn) return;
        node.LocalScale = new(scale);
        node.Scale(1, time).SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth);
    }

    /// <summary>Fills a counter of moonpennies, with a tip that explains them.</summary>
    public static void ShowMoonpennies(Text count, Image icon, Node tips)
    {
        string coin = ModulePlantTrading.RiftGoldItemId;
        count.Value = $"{BagDataManager.Instance.GetItemCountById(coin.ToInt())}";
        icon.SetTexture(moduleTpl.GetItemTpl(coin)?.icon);
        moduleView.BindCommonTips(tips, "", UtilsFunc.I18n("ui.rift.shop.coin.tip"));
    }

    /// <summary>Lets something fly out of a window to the button of the garden's shed, if that is on the screen.</summary>
    public static void FlyToShed(string[] icon, Vector3 from, int count)
    {
        if (moduleView.GetLayout(LayoutType.GardenMenuView) is GardenMenuView { btn_garden_storage: { } shed })
            UIItemAnimationManager.Instance.PlayCloverAnim(from, shed.Position, icon, count, fromUI: true, prefix: "X");
    }
}
