namespace Town;

/// <summary>The shop for money and gems.</summary>
public sealed class PaymentView : LayoutBase
{
    /// <param name="moneyType">1 gold, 2 gems.</param>
    /// <param name="showMore">All there is, not just the beginning.</param>
    /// <param name="isActivity">Only goods, without gifts and the pass.</param>
    [Unbuilt] public static void Show(int moneyType, bool showMore, bool isActivity) => UnbuiltAttribute.Window();
}
