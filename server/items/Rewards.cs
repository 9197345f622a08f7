namespace Town.Server;

/// <summary>Gives what rows of tables promise, and returns what it was.</summary>
public static class Rewarding
{
    extension(Account account)
    {
        public RespCommon.RewardsInfo Give(WithRewards row, string cause = "", int times = 1) =>
            account.Give(row.rewardIds, row.rewardNums, row.rewardTypes, cause, times);

        /// <summary>Gives the rewards of several rows at once.</summary>
        public RespCommon.RewardsInfo Give(IEnumerable<WithRewards> rows, string cause)
        {
            var all = rows.SelectMany(static row => row.Rewards).ToArray();
            return account.Give([.. all.Select(static one => one.Id)], [.. all.Select(static one => one.Count)],
                [.. all.Select(static one => one.Type)], cause);
        }

        /// <param name="times">How often everything is given.</param>
        public RespCommon.RewardsInfo Give(string[] ids, int[] nums, int[] types, string cause = "", int times = 1)
        {
            var rewards = new RespCommon.RewardsInfo();
            for (int i = 0; i < ids.Length; i++)
                if (types[i] == QMConfig.MAPITEM_TYPE_ITEM && account.TurnsInto(ids[i], nums[i]) is not null)
                    // The first may be a building, the next something else.
                    for (int time = 0; time < times; time++) Hand(account.TurnsInto(ids[i], nums[i])!.Value);
                else Hand(new(ids[i], types[i], nums[i] * times));
            return rewards;

            void Hand(Tokens.Thing thing)
            {
                var (id, type, num) = thing;
                switch (type)
                {
                    case QMConfig.MAPITEM_TYPE_BUILD: if (!account.AddFromAlbum(id, num)) account.ChangeStock(id, num, cause); break;
                    case QMConfig.MAPITEM_TYPE_ITEM: account.Give(id, num, cause); break;
                    case QMConfig.MAPITEM_TYPE_FINANCE: account.ChangeFinance(id, num, cause); break;
                    case QMConfig.MAPITEM_TYPE_STAMINA: account.ChangeStamina(num); break;
                    case QMConfig.MAPITEM_TYPE_EXP: account.GiveExperience(num); break;
                    case QMConfig.MAPITEM_TYPE_SEED: account.GiveSeed(id, num); break;
                    case QMConfig.MAPITEM_TYPE_PLANT: account.GivePlant(id, num); break;
                    default: throw new InvalidDataException($"{num} of \"{id}\" can't be given: there are no rewards of the kind {type}");
                }
                if (type == QMConfig.MAPITEM_TYPE_EXP) rewards.exp += num;
                else rewards.AddReward(id, type, num);
            }
        }

        /// <inheritdoc cref="Tokens.TurnsInto"/>
        public Tokens.Thing? TurnsInto(string itemId, int count) => account.Tables.TurnsInto(itemId, count, account.HasBuilding);

        /// <summary>Shows rewards that the player has been given. They fly from where the player tapped last,
        /// unless a feature shows by itself what comes for this cause.</summary>
        public void ShowRewards(RespCommon.RewardsInfo rewards, string cause = QMConfig.CHANGE_TYPE_CHEST) =>
            account.Push(new RespSyncRewardsData { logEventId = cause, rewards = rewards });

        /// <summary>Takes several items from the player. Refuses if any are missing.</summary>
        /// <param name="autoBuy">Whether gems pay for what is missing.</param>
        public void PayAll(string[] ids, int[] nums, string cause = "", bool autoBuy = false, int bag = Bags.Main)
        {
            var missing = ids.Zip(nums, (id, num) => (Id: id, Num: num - account.Count(id, bag)))
                .Where(static item => item.Num > 0).ToList();
            if (missing.Count > 0 && !autoBuy) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
            account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, missing.Sum(item => account.GemPrice(item.Id, item.Num)), cause);
            foreach (var (id, num) in missing) account.Give(id, num, cause, bag);
            foreach (var (id, num) in ids.Zip(nums)) account.Pay(id, num, cause, bag);
        }

        /// <summary>The price in gems for some of an item. Refuses what isn't sold for gems.</summary>
        public int GemPrice(string itemId, int count) =>
            Prices.Each(account.Tables.Row<TplGoods>(
                    account.Tables.Row<TplItem>(itemId)?.goodsId)) is { type: QMConfig.PRICE_TYPE_SUPERMONEY } price
                ? Prices.Total(count, price.value)
                : throw new RefusedException(ErrorCodes.NOT_ENOUGH);
    }
}
