namespace Town.Server;

/// <summary>Some rewards are changed into something else: badges and faces that the player has, and buildings if he wants.</summary>
static class Conversion
{
    extension(Account account)
    {
        /// <param name="mapIds">The maps to which the reward belongs: they have the rows.</param>
        /// <param name="chosen">Buildings that shall be changed.</param>
        public RespCommon.RewardsInfo GiveConverted(WithRewards row, string[] mapIds, Dictionary<string, int> chosen, string cause)
        {
            var (ids, nums, types) = ((string[])[.. row.rewardIds], (int[])[.. row.rewardNums], (int[])[.. row.rewardTypes]);
            for (int i = 0; i < ids.Length; i++)
            {
                var other = mapIds.Select(map => account.Tables.Row<TplReproductionConversion>(map + ids[i] + types[i]))
                    .FirstOrDefault(static found => found is not null);
                if (other is not null
                        && (types[i] == QMConfig.MAPITEM_TYPE_BUILD
                            ? chosen.ContainsKey(ids[i])
                            : CardRequests.Has(account, account.Tables.Row<TplItem>(ids[i]))))
                    (ids[i], nums[i], types[i]) = (other.currencyId, other.currencyNum, QMConfig.MAPITEM_TYPE_ITEM);
            }
            return account.Give(ids, nums, types, cause);
        }
    }
}
