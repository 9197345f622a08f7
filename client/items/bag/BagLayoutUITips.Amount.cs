/*
 * Keeps the number to sell within the stack while held buttons step it, and redraws number, price
 * and buttons.
 */
namespace Town;

// How many of a stack are sold.
public partial class BagLayoutUITips
{
    HeldAmount _held;

    void ListenToHolds() => (_held = new(step => SetSellNum(sellNum + step))).Listen(btnAdd, btnReduce);

    public void SetSellNum(int num)
    {
        // The stack's size wins over the minimum of 1: 0 of 7 becomes 1, but an empty stack gives
        // 0.
        sellNum = Math.Min(Math.Max(num, 1), bagNum);
        lblSellNum.Value = $"x{sellNum}";
        lblSellPrice.Value = $"{(ItemConfig.GetRow(curItemID)?.sell_price ?? 0) * sellNum}";
        CheckNumStatus();
    }

    public void CheckNumStatus()
    {
        btnAdd.Get<Graphic>()?.SetGreyColor(sellNum >= bagNum);
        btnReduce.Get<Graphic>()?.SetGreyColor(sellNum < 2);
    }

    protected override void FixedUpdate() => _held.Run();
}
