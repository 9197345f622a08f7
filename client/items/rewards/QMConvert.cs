namespace Town;

/// <summary>Turns rewards as tables write them (kind, id, number in parallel arrays) into what the reward cells show.</summary>
public static class QMConvert
{
    /// <summary>Returns the id of the item that stands for a reward, negative for seeds and plants; 0 for none.</summary>
    public static int ConvertRewardStrToConfigItemId(int type, string rewardStr)
    {
        int id = rewardStr.ToInt();
        return type switch
        {
            QMConfig.MAPITEM_TYPE_RESOURCE or QMConfig.MAPITEM_TYPE_BUILD or QMConfig.MAPITEM_TYPE_CHEST or QMConfig.MAPITEM_TYPE_ROLE
                or QMConfig.MAPITEM_TYPE_ITEM => id,
            QMConfig.MAPITEM_TYPE_FINANCE => rewardStr switch
            {
                QMConfig.PRICE_TYPE_MONEY => 2,
                QMConfig.PRICE_TYPE_SUPERMONEY => 1,
                QMConfig.PRICE_TYPE_SPIRITUAL => 6,
                _ => 0
            },
            QMConfig.MAPITEM_TYPE_STAMINA => 3,
            QMConfig.MAPITEM_TYPE_EXP => 4,
            QMConfig.MAPITEM_TYPE_SEED or QMConfig.MAPITEM_TYPE_PLANT => -Math.Abs(id),
            _ => 0
        };
    }

    public static List<RewardItemData> ConvertRewardTplData2RewardItemDataList(int[] types, string[] ids, int[] nums)
    {
        if (types.Length == ids.Length && ids.Length == nums.Length)
            return [.. types.Select((type, i) => new RewardItemData(ids[i], type, nums[i]))];
        Log.Error("ConvertRewardTplData2RewardItemDataList：传入的Tpl数据有错，需检查"); // the columns differ in length
        return [];
    }
}
