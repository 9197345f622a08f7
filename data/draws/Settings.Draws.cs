namespace Town;

// The clover booth, the cheese wheel, and what slips behind the sofa.
public partial class Settings
{
    /// <summary>The item that pays for the clover booth: clovers.</summary>
    public string FriendLotteryCostItemId => Text("account.friendLotteryCostItemId") ?? "";

    /// <summary>How many clovers a draw in the booth costs.</summary>
    public int FriendLotteryCostNum => Number("account.friendLotteryCostNum") ?? 0;

    /// <summary>How many clovers players can collect, as windows show it. Letters of thanks can still bring more.</summary>
    public int FriendLotteryCostItemMax => Number("account.friendLotteryCostItemMax") ?? 0;

    /// <summary>What can be in the chests of the clover booth, from RewardLibTemplate. Each draw lays out five of them.</summary>
    public string[] FriendLotteryRewardIds => Texts("account.friendLotteryRewardIds") ?? [];

    /// <summary>What can be won on a friend's cheese wheel: a list in LotteryTurntableRewardTemplate.</summary>
    public string LotteryTurntableFriendRewardLibId => Text("account.LotteryTurntableFriendRewardLibId") ?? "";

    /// <summary>How many visits the log of the cheese wheel keeps.</summary>
    public int LotteryTurntableLogCount => Number("account.LotteryTurntableLogCount") ?? 50;

    /// <summary>The level from which on gems slip behind the sofa.</summary>
    public int PiggyBankUnlockLevel => Number("account.PiggyBankUnlockLevel") ?? int.MaxValue;

    /// <summary>The sofa cushions, one after the other, from PiggyBankTemplate.</summary>
    public string[] PiggyBankIds => Texts("account.PiggyBankIds") ?? [];
}
