namespace Town;

// What is in the bag, and what is counted beside it.
public partial class GameSettings
{
    /// <summary>The picture (its bundle and its name), the name and the description of what has a counter of its own:
    /// 1 gems, 2 gold, 3 stamina, 4 experience, 6 energy.</summary>
    public string[] FinanceItem(int id) => Texts($"finance.item{id}") ?? [];

    /// <summary>The item that stands for gems when they fly to their counter.</summary>
    public int GemItemId => Number("item.gemItemId") ?? 0;

    /// <summary>The item that stands for gold when it flies to its counter.</summary>
    public int GoldItemId => Number("item.goldItemId") ?? 0;

    /// <summary>The item that stands for stamina when it flies to its counter.</summary>
    public int PowerItemId => Number("item.powerItemId") ?? 0;

    /// <summary>The item that stands for experience when it flies to its counter.</summary>
    public int ExpItemId => Number("item.expItemId") ?? 0;

    /// <summary>The item that stands for the energy of the guild mine (hush) when it flies to its counter.</summary>
    public int SpiritualItemId => Number("item.spiritualItemId") ?? 0;

    /// <summary>The item that is a bomb in the bag.</summary>
    public string BombItemId => Text("item.bombItemId") ?? "";

    /// <summary>Items that come in such numbers that fewer pictures than pieces fly to the bag.</summary>
    public string[] NeedChangeAnimCountItemIdList => Texts("item.NeedChangeAnimCountItemIdList") ?? [];

    /// <summary>The logic of items that come in such numbers that fewer pictures than pieces fly to the bag.</summary>
    public string[] NeedChangeAnimCountItemLogicList => Texts("item.NeedChangeAnimCountItemLogicList") ?? [];

    /// <summary>How often each set of special things can be handed in.</summary>
    public int SpecialCollectionItemNum => Number("map.specialCollectionItemNum") ?? 0;

    /// <summary>The level from which on there are gifts for staying in the game.</summary>
    public int GiftOnlineLevel => Number("account.GiftOnlineLevel") ?? 9;

    // ---- what gems buy, all from GoodsTemplate

    /// <summary>The packs of stamina that gems buy, from GoodsTemplate.</summary>
    public string[] StaminaGoodsIds => Texts("goods.staminaGoodsIds") ?? [];

    /// <summary>The packs of bombs that gems buy, from GoodsTemplate.</summary>
    public string[] BombGoodsIds => Texts("goods.bombGoodsIds") ?? [];

    /// <summary>The workers that gems hire, from GoodsTemplate.</summary>
    public string[] WorkerGoodsIds => Texts("goods.workerGoodsIds") ?? [];

    /// <summary>What gems buy to fill up all stamina, from GoodsTemplate.</summary>
    public string StaminaFullGoodsId => Text("goods.staminaFullGoodsId") ?? "";

    /// <summary>The pack of stamina that is offered beside <see cref="StaminaFullGoodsId"/>.</summary>
    public string Stamina100GoodsId => Text("goods.stamina100GoodsId") ?? "";
}
