namespace Town;

// How many of a stack are sold. Held controls run faster and faster.
public partial class BagLayoutUITips
{
    const float FIRST_REPEAT = 0.3f, NEXT_REPEAT = 0.1f;

    bool isPressingAdd, isPressingReduce;
    float countTime;

    /// <summary>Steps made since the control is held.</summary>
    int count;

    void ListenToHolds()
    {
        EventListener.Get(btnAdd).onPress = (_, isDown) => Press(ref isPressingAdd, isPressingReduce, isDown, 1);
        EventListener.Get(btnReduce).onPress = (_, isDown) => Press(ref isPressingReduce, isPressingAdd, isDown, -1);
    }

    void Press(ref bool isPressed, bool isOtherPressed, bool isDown, int step)
    {
        if (isOtherPressed) return;
        isPressed = isDown;
        if (!isDown) return;
        (countTime, count) = (0, 0);
        SetSellNum(sellNum + step);
    }

    public void SetSellNum(int num)
    {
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

    protected override void FixedUpdate()
    {
        if (isPressingAdd && sellNum < bagNum) Repeat(1);
        if (isPressingReduce && sellNum >= 2) Repeat(-1);
    }

    void Repeat(int direction)
    {
        countTime += Clock.FixedDelta;
        if (countTime < FIRST_REPEAT) return;
        countTime = FIRST_REPEAT - NEXT_REPEAT;
        SetSellNum(sellNum + direction * GetChangeNum());
        count++;
    }

    /// <summary>Ten steps of each size.</summary>
    public int GetChangeNum() => (count / 10) switch { 0 => 1, 1 => 10, 2 => 100, 3 => 1000, _ => 10000 };
}
