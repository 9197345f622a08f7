namespace Town;

public partial class ModuleTemplate
{
    public TplFreighter[] freighterList => Sorted<TplFreighter>();
    public TplMarketItem[] marketItem => Sorted<TplMarketItem>();
    public TplMarketHire[] marketHire => Sorted<TplMarketHire>();

    public TplFreighter? GetFreighterTpl(object? key) => Row<TplFreighter>(key);
    public TplMarketGoods? GetMarketGoodsTpl(object? key) => Row<TplMarketGoods>(key);
    public TplMarketItem? GetMarketItemTpl(object? key) => Row<TplMarketItem>(key);
    public TplMarketHire? GetMarketHireTpl(object? key) => Row<TplMarketHire>(key);
    public TplExchangeBoard? GetExchangeBoardTpl(object? key) => Row<TplExchangeBoard>(key);
    public TplExchangeBoardLib? GetExchangeBoardLibTpl(object? key) => Row<TplExchangeBoardLib>(key);
    public TplExchangeBoardReward? GetExchangeBoardRewardTpl(object? key) => Row<TplExchangeBoardReward>(key);
}
