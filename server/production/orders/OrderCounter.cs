namespace Town.Server;

/// <summary>Hands over what orders pay for goods.</summary>
static class OrderCounter
{
    extension(Account account)
    {
        /// <summary>About how much gold an order is worth at the player's level, like crates, stalls and tasks.</summary>
        public int OrderWorth => 10 * account.Record.level + 10;

        /// <summary>Pays for an order of the board or of another map: the worth of its goods,
        /// and listed apart what trades and research tickets add.</summary>
        public RespGetCommonReward PayOrder(string mapId, string[] ids, int[] nums, string cause)
        {
            var gold = PayOf("money", QMConfig.RESEARCH_CENTER_LOGIC_ORDERBOARD_MONEY, static row => row.money);
            var exp = PayOf("exp", QMConfig.RESEARCH_CENTER_LOGIC_ORDERBOARD_EXP, static row => row.exp);
            return new()
            {
                rewards = account.GivePay(gold.Plain, exp.Plain, cause), idsRewards = account.GivePay(gold.Trades, exp.Trades, cause),
                rcRewards = account.GivePay(gold.Forecast, exp.Forecast, cause)
            };

            (int Plain, int Trades, int Forecast) PayOf(string trade, string logic, Func<TplOrderItem, int> each) => OrderPay.Board(
                from line in ids.Zip(nums)
                let row = account.Tables.Row<TplOrderItem>(line.First)
                where row is not null
                select (each(row), line.Second, account.TradeBuff(trade, mapId, IndustryRules.KeyOf(row.id, QMConfig.MAPITEM_TYPE_ITEM))),
                account.ForecastBuff(logic));
        }

        public RespCommon.RewardsInfo GivePay(int gold, int exp, string cause)
        {
            var pay = new RespCommon.RewardsInfo { exp = exp };
            if (gold > 0) pay.AddReward(QMConfig.PRICE_TYPE_MONEY, QMConfig.MAPITEM_TYPE_FINANCE, gold);
            account.Give(pay, cause);
            return pay;
        }
    }
}
