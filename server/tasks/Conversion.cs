namespace Town.Server;

/// <summary>Exchanges some rewards for others: badges and faces that the player already has, and buildings if the player wants.</summary>
static class Conversion
{
    extension(Account account)
    {
        /// <param name="mapIds">The maps to which the reward belongs. Their rows say what it is exchanged for.</param>
        /// <param name="chosen">The buildings that the player wants to exchange.</param>
        public RespCommon.RewardsInfo GiveConverted(WithRewards row, string[] mapIds, Dictionary<string, int> chosen, string cause)
        {
            var ids = (string[])[.. row.rewardIds];
            var nums = (int[])[.. row.rewardNums];
            var types = (int[])[.. row.rewardTypes];
            for (int i = 0; i < ids.Length; i++)
            {
                var other = mapIds.Select(map => account.Tables.Row<TplReproductionConversion>(map + ids[i] + types[i]))
                    .FirstOrDefault(static found => found is not null);
                if (other is not null
                        && (types[i] == QMConfig.MAPITEM_TYPE_BUILD
                            ? chosen.ContainsKey(ids[i])
                            : CardRequests.Has(account, account.Tables.Row<TplItem>(ids[i]))))
                {
                    ids[i] = other.currencyId;
                    nums[i] = other.currencyNum;
                    types[i] = QMConfig.MAPITEM_TYPE_ITEM;
                }
            }
            return account.Give(ids, nums, types, cause);
        }
    }
}
