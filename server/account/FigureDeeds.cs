namespace Town.Server;

/// <summary>Reports once a second how much stamina was used and gold earned, wherever that was, and each new day on which the player comes.
/// Also counts some deeds for the player's card.</summary>
static class FigureDeeds
{
    [Kept("Town.Server.FigureDeeds+Told")]
    sealed class Told
    {
        public int money = -1, stamina = -1, day;
    }

    [Hears]
    static void Count(Account account, Deed deed)
    {
        if (deed.What == Deeds.Produce) account.Figures.composeTimes += deed.Count;
        else if (deed.What == Deeds.NewDay) account.Figures.giftSign++;
    }

    public static void Report(Account account)
    {
        var told = account.Get<Told>();
        var figures = account.Figures;
        int money = (int)figures.totalAddMoney;
        int stamina = (int)figures.totalConsumeStamina;
        var (earned, used) = told.money < 0 ? (0, 0) : (money - told.money, stamina - told.stamina);
        told.money = money;
        told.stamina = stamina;
        account.Did(Deeds.EarnMoney, "", QMConfig.PRICE_TYPE_MONEY, earned);
        account.Did(Deeds.UseStamina, "", QMConfig.ITEM_STAMINA, used);
        if (account.World.IsNewDay(ref told.day)) account.Did(Deeds.NewDay, "", "");
    }
}
