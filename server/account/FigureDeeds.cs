namespace Town.Server;

/// <summary>Pep is used and gold is earned everywhere: once a second it is told how much it was. So is a day on which the player came. His
/// card counts some of it.</summary>
static class FigureDeeds
{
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

    [EverySecond]
    static void Tell(Account account)
    {
        var (told, figures) = (account.Get<Told>(), account.Figures);
        var (money, stamina) = ((int)figures.totalAddMoney, (int)figures.totalConsumeStamina);
        var (earned, used) = told.money < 0 ? (0, 0) : (money - told.money, stamina - told.stamina);
        (told.money, told.stamina) = (money, stamina);
        account.Did(Deeds.EarnMoney, "", QMConfig.PRICE_TYPE_MONEY, earned);
        account.Did(Deeds.UseStamina, "", QMConfig.ITEM_STAMINA, used);
        int today = account.World.Today;
        if (told.day == today) return;
        told.day = today;
        account.Did(Deeds.NewDay, "", "");
    }
}
