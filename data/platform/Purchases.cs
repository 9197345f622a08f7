namespace Town;

/// <summary>What is sold for real money. The client gives the store one of these kinds and its ids, joined with "|"; the server's methods
/// with [Sale] hand over the goods.</summary>
public static class Purchases
{
    public const string OFFER = Causes.PayTimeLimit, SALE = Causes.PayPreferential, LEVEL_GIFT = Causes.PayLevelGift,
        PIGGY_BANK = Causes.PiggyBank, SEASON_PASS = Causes.SeasonPass, SLOT_BAG = "SlotMachineGiftBag", SLOT_GOODS = "SlotMachineShop";
}
