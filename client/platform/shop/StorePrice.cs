namespace Town;

/// <summary>Shows what something costs in the store: the usual price at once, the store's own as soon as it answers.</summary>
public sealed class StorePrice : Component
{
    string _goodsId = "";

    /// <param name="shown">Called with every price, as the store writes it.</param>
    public static void Show(Text label, string goodsId, Action<string>? shown = null)
    {
        var price = label.Node.GetOrAdd<StorePrice>();
        price._goodsId = goodsId;
        if (moduleTpl.GetPayGoodsTpl(goodsId) is not { } goods) return;
        Write(goods.priceDefault);
        PlatformManager.Instance.PlatformSDK.SDKQueryPrice(goods.id, answer =>
        {
            // The label may be used for other goods by now.
            if (price.Exists() && price._goodsId == goodsId && answer is { Length: > 0 }) Write(answer);
        });

        void Write(string text)
        {
            label.Value = UtilsFunc.Price(text);
            shown?.Invoke(text);
        }
    }
}
