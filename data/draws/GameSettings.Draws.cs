namespace Town;

// The lottery, the player's wheel of fortune, and the piggy bank.
public partial class GameSettings
{
    /// <summary>The item that pays for the lottery: clovers.</summary>
    public string FriendLotteryCostItemId => Text("account.friendLotteryCostItemId") ?? "";

    /// <summary>How many clovers a draw in the lottery costs.</summary>
    public int FriendLotteryCostNum => Number("account.friendLotteryCostNum") ?? 0;

    /// <summary>How many clovers players can collect, as windows show it. Letters of thanks can still bring more.</summary>
    public int FriendLotteryCostItemMax => Number("account.friendLotteryCostItemMax") ?? 0;

    /// <summary>What can be in the chests of the lottery, from RewardLibTemplate. Each draw lays out five of them.</summary>
    public string[] FriendLotteryRewardIds => Texts("account.friendLotteryRewardIds") ?? [];

    /// <summary>What can be won on a friend's wheel of fortune: a list in LotteryTurntableRewardTemplate.</summary>
    public string LotteryTurntableFriendRewardLibId => Text("account.LotteryTurntableFriendRewardLibId") ?? "";

    /// <summary>How many visits the log of the wheel of fortune keeps.</summary>
    public int LotteryTurntableLogCount => Number("account.LotteryTurntableLogCount") ?? 50;

    /// <summary>The level from which on there is a piggy bank.</summary>
    public int PiggyBankUnlockLevel => Number("account.PiggyBankUnlockLevel") ?? int.MaxValue;

    /// <summary>The piggy banks, one after the other, from PiggyBankTemplate.</summary>
    public string[] PiggyBankIds => Texts("account.PiggyBankIds") ?? [];
}
