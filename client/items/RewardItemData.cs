namespace Town;

/// <summary>What a reward cell shows.</summary>
public sealed class RewardItemData(string id, int type, int count, bool useBigIcon)
{
    public string rewardId = id;
    public int rewardType = type, rewardCount = count;
    public bool useBigIcon = useBigIcon;
}
