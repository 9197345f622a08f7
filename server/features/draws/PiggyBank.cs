namespace Town.Server;

/// <summary>The piggy bank (the Mayor's sofa):
/// it collects gems while the player works, and for a few days the player can buy them.</summary>
static class PiggyBank
{
    [Kept("Town.Server.SofaCushion+Sofa")]
    sealed class Kept
    {
        public RespCommon.RespPiggyBank bank = new();

        /// <summary>When the next piggy bank comes, whether this one was bought or not.</summary>
        public int nextTime;

        /// <summary>How many deeds already count towards the next gem, by their word.</summary>
        public Dictionary<string, int> rest = [];
    }

    static TplPiggyBank? RowOf(Account account, int idx) =>
        account.Tables.Row<TplPiggyBank>(account.Settings.PiggyBankIds.ElementAtOrDefault(idx));

    /// <summary>Returns the current piggy bank and its row, or null while there is none.</summary>
    static (Kept Kept, TplPiggyBank Row)? Find(Account account)
    {
        var kept = account.Get<Kept>();
        return account.Now < kept.bank.expirationTime && RowOf(account, kept.bank.idx) is { } row ? (kept, row) : null;
    }

    static void Tell(Account account) => account.Push(account.Get<Kept>().bank);

    [Request<ReqGetPiggyBankData>]
    static RespCommonUpdate<RespCommon.RespPiggyBank> Get(Account account) => new() { data = Find(account)?.Kept.bank };

    /// <summary>Brings the next piggy bank. It has another number, so late news of the last one can't confuse the client.</summary>
    [EverySecond]
    static void Begin(Account account)
    {
        var kept = account.Get<Kept>();
        string[] ids = account.Settings.PiggyBankIds;
        if (account.Record.level < account.Settings.PiggyBankUnlockLevel || account.Now < kept.nextTime || ids.Length == 0)
            return;
        Lay(account, kept.nextTime == 0 ? 0 : (kept.bank.idx + 1) % ids.Length, 0);
        Tell(account);
    }

    static void Lay(Account account, int idx, int gems)
    {
        if (RowOf(account, idx) is not { } row) return;
        var kept = account.Get<Kept>();
        kept.bank = new() { idx = idx, progress = gems, expirationTime = account.Now + row.time };
        kept.nextTime = kept.bank.expirationTime + row.cooldown;
        kept.rest.Clear();
    }

    [Hears]
    static void Fill(Account account, Deed deed)
    {
        if (deed.What is not (Deeds.UseStamina or Deeds.SubmitOrderBoard or Deeds.SubmitOrderShip) || Find(account) is not var (kept, row)
                || kept.bank.progress >= row.upperLimit)
            return;
        bool isFreight = deed.What == Deeds.SubmitOrderShip && account.Tables.Row<TplOrderShip>(deed.Id) is null;
        var (need, gain) = deed.What switch
        {
            Deeds.UseStamina => (row.staminaThreshold, row.staminaProgress),
            Deeds.SubmitOrderBoard => (row.orderBoardThreshold, row.orderBoardProgress),
            _ => isFreight
                ? (row.freighterOrdersThreshold, row.freighterOrdersProgress)
                : (row.trainOrdersThreshold, row.trainOrdersProgress)
        };
        if (need < 1) return;
        string key = isFreight ? deed.What + "Freight" : deed.What;
        int done = kept.rest.GetValueOrDefault(key) + Math.Min(deed.Count, need * row.upperLimit), times = done / need;
        kept.rest[key] = done % need;
        if (times == 0) return;
        kept.bank.progress = Math.Min(row.upperLimit, kept.bank.progress + times * gain);
        Tell(account);
    }

    /// <summary>For prepared accounts: brings a piggy bank with gems in it.</summary>
    internal static void Stuff(Account account, int gems) => Lay(account, 0, gems);

    [Sale(Purchases.PIGGY_BANK, Causes.BuyPiggyBank)]
    static Func<RespCommon.RewardsInfo?> Sell(Account account, TplPayGoods goods, string[] words)
    {
        if (Find(account) is not var (kept, row) || words is not [var id] || id != row.id || goods.id != row.payGoodsId
                || kept.bank.progress < row.lowerLimit)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        return () =>
        {
            int saved = kept.bank.progress;
            kept.bank.progress = 0;
            kept.bank.expirationTime = account.Now;
            kept.nextTime = account.Now + row.cooldown;
            return account.Give([row.rewardId], [saved], [row.rewardType], Causes.PiggyBank);
        };
    }
}
