namespace Town;

/// <summary>A shop that stays for a few days.</summary>
public sealed class LimitStoreView : LayoutBase
{
    /// <param name="targetGoodsId">What the player was sent for; "" for nothing.</param>
    [Unbuilt] public static void Show(string scheduleId, string targetGoodsId) => UnbuiltAttribute.Window();
}
