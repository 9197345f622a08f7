namespace Town;

/// <summary>The rewards in the garden's tables, as windows show them.</summary>
static class GardenRewards
{
    extension(TplGardenPrestigeLevel row)
    {
        /// <summary>The rewards in the chest of the week.</summary>
        public RewardItemData[] WeeklyRewards => Zip(row.weeklyRewardIds, row.weeklyRewardTypes, row.weeklyRewardNums);
    }

    extension(TplGardenPlantType row)
    {
        /// <summary>The rewards for a whole family.</summary>
        public RewardItemData[] CollectionRewards => Zip(row.collectionRewardIds, row.collectionRewardTypes, row.collectionRewardNums);
    }

    static RewardItemData[] Zip(string[] ids, int[] types, int[] nums) =>
        [.. ids.Zip(types, nums).Select(static reward => new RewardItemData(reward.First, reward.Second, reward.Third))];
}
