/*
 * Runs the callback at once if the player's gems cover num, otherwise does nothing.
 */
namespace Town;

/// <summary>Asks before gems are spent.</summary>
public sealed class CostGemConfirmView : LayoutBase
{
    public static void Show(int num, Action? callback)
    {
        if (ZOZire.moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY) >= num) callback?.Invoke();
    }
}
