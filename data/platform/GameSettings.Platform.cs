namespace Town;

// Adverts, the shop, and what players are asked about the game.
public partial class GameSettings
{
    /// <summary>The level from which on players see adverts.</summary>
    public int AdMinLevel => Number("account.adMinLevel") ?? 0;

    /// <summary>For how many seconds the button stays that offers something for an advert.</summary>
    public int AdFunctionButtonCycleTime => Number("account.AdFunctionButtonCycleTime") ?? 60;

    /// <summary>How many offers for adverts there are a day, of all kinds together.</summary>
    public int DailyAdFunctionCap => Number("account.DailyAdFunctionCap") ?? 40;

    /// <summary>Seconds between two offers for adverts.</summary>
    public int AdFunctionTypeInterval => Number("account.AdFunctionTypeInterval") ?? 300;

    /// <summary>For how many seconds players wait for an advert at most.</summary>
    public int AdMaxWaitTime => Number("account.AdMaxWaitTime") ?? 45;

    /// <summary>The item that is a chest which an advert opens.</summary>
    public string AdChestItemId => Text("item.adChestItemId") ?? "";

    /// <summary>The item that opens such a chest without an advert.</summary>
    public string OpenAdChestItemId => Text("account.OpenAdChestItemId") ?? "";

    // ---- what is sold for money

    /// <summary>The packs of gems that are sold for money, from PayGoodsTemplate, without <see cref="GoodsIdPrefix"/>.</summary>
    public string[] GemGoodsIds => Texts("paygoods.gemGoodsIds") ?? [];

    /// <summary>The packs of gold that are sold for money, from PayGoodsTemplate, without <see cref="GoodsIdPrefix"/>.</summary>
    public string[] GoldGoodsIds => Texts("paygoods.goldGoodsIds") ?? [];

    /// <summary>How the ids of all packs of gems and gold in PayGoodsTemplate begin.</summary>
    public string GoodsIdPrefix => Text("paygoods.goodsIdPrefix") ?? "";

    /// <summary>For how many seconds the shop's offers don't open by themselves again.</summary>
    public int PayTimeLimitReopenInterval => Number("account.PayTimeLimitReopenInterval") ?? 7200;

    /// <summary>Seconds from the player's last action until the shop's offers may open by themselves.</summary>
    public int PayTimeLimitCheckCD => Number("account.PayTimeLimitCheckCD") ?? 5;

    // ---- how players like the game

    /// <summary>The task after which players are asked how they like the game, if they haven't answered yet.</summary>
    public string FirstRateTaskId => Text("rate.firstRateTaskId") ?? "";

    /// <summary>Seconds until players who want to answer later are asked again how they like the game.</summary>
    public int NextRateInterval => Number("rate.nextRateInterval") ?? 0;
}
