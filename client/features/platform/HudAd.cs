namespace Town;

/// <summary>A bubble over a building that offers an advert.</summary>
public sealed class HudAd : Component
{
    public enum ShowType { None, ComposeTime, ComposeQueue, Worker, OrderRefresh, MarketTrader }

    /// <summary>Shows what the advert gives.</summary>
    [Unbuilt] public void Refresh(ShowType type) => Node.SetActive(type != ShowType.None);
}
