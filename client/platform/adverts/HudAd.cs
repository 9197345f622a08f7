/*
 * Refresh sets every part of the bubble from a single ShowType, so nothing is left over from the
 * type before.
 */
namespace Town;

/// <summary>The bubble over a building that says how an advert would help there.</summary>
public sealed class HudAd : Component
{
    public enum ShowType { None, ComposeTime, ComposeQueue, Worker, OrderRefresh, MarketTrader }

    public Picture img_icon;
    public Node img_worker, img_trader, obj_ad_bg, obj_arrow_up, obj_arrow_down, obj_arrow_circle, obj_bubble_ad;

    /// <summary>
    /// The type last given to Refresh. Setting it directly doesn't redraw anything.
    /// </summary>
    [NonSerialized] public ShowType curShowType;

    public void Refresh(ShowType type)
    {
        curShowType = type;
        Node.SetActive(type != ShowType.None);
        // Worker and MarketTrader have pictures of their own, so they get no icon here, and null
        // hides img_icon.
        string[]? icon = type switch
        {
            ShowType.ComposeTime => ["industryicon", "cooldown"],
            ShowType.ComposeQueue => ["industryicon", "queue"],
            ShowType.OrderRefresh => ["showicon", "1001"],
            _ => null
        };
        img_icon.Node.SetActive(icon is not null);
        img_icon.SetTexture(icon);
        img_worker.SetActive(type == ShowType.Worker);
        img_trader.SetActive(type == ShowType.MarketTrader);
        obj_bubble_ad.SetActive(type == ShowType.MarketTrader);
        // MarketTrader shows obj_bubble_ad instead of this background, and it is the one visible
        // type without an arrow.
        obj_ad_bg.SetActive(type is not (ShowType.None or ShowType.MarketTrader));
        obj_arrow_down.SetActive(type == ShowType.ComposeTime);
        obj_arrow_up.SetActive(type is ShowType.ComposeQueue or ShowType.Worker);
        obj_arrow_circle.SetActive(type == ShowType.OrderRefresh);
    }
}
