namespace Town;

public partial class ModuleTemplate
{
    public TplCollection[] collections => Sorted<TplCollection>();
    public TplSpecialCollection[] specialCollections => Sorted<TplSpecialCollection>();
    public TplDropList[] dropLists => Sorted<TplDropList>();
    public TplItem[] items => Sorted<TplItem>();
    public TplRewardLib[] rewardLib => Sorted<TplRewardLib>();

    public TplItem? GetItemTpl(object? key) => Row<TplItem>(key);
    public TplFinance? GetFinanceTpl(object? key) => Row<TplFinance>(key);
    public TplGoods? GetGoodsTpl(object? key) => Row<TplGoods>(key);
    public TplStaminaPot? GetStaminaPotTpl(object? key) => Row<TplStaminaPot>(key);
    public TplRewardLib? GetRewardLib(object? key) => Row<TplRewardLib>(key);
    public TplNumber? GetNumberTpl(object? key) => Row<TplNumber>(key);
    public TplDropList? GetDropListTpl(object? key) => Row<TplDropList>(key);
    public TplCollection? GetCollectionTpl(object? key) => Row<TplCollection>(key);
    public TplSpecialCollection? GetSpecialCollectionTpl(object? key) => Row<TplSpecialCollection>(key);
    public TplSpecialCollectionItem? GetSpecialItemTpl(object? key) => Row<TplSpecialCollectionItem>(key);
    public TplActivityMapLuckHunting? GetActivityMapLuckHuntingTpl(object? key) => Row<TplActivityMapLuckHunting>(key);
}
