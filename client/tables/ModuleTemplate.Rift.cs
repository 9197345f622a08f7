namespace Town;

public partial class ModuleTemplate
{
    public TplRiftShopLib[] riftShopLibs => Sorted<TplRiftShopLib>();

    public TplRiftKey? GetRiftKeyTpl(object? key) => Row<TplRiftKey>(key);
    public TplRiftBase? GetRiftBaseTpl(object? key) => Row<TplRiftBase>(key);
    public TplRiftEvent? GetRiftEventTpl(object? key) => Row<TplRiftEvent>(key);
    public TplRiftExclusiveItem? GetRiftExclusiveItemTpl(object? key) => Row<TplRiftExclusiveItem>(key);
    public TplRiftShopLib? GetRiftShopLibTpl(object? key) => Row<TplRiftShopLib>(key);
    public TplRiftShopGoods? GetRiftShopGoodsTpl(object? key) => Row<TplRiftShopGoods>(key);
    public TplRiftEventType? GetRiftEventTypeTpl(object? key) => Row<TplRiftEventType>(key);
    public TplRiftEventChapter? GetRiftEventChapterTpl(object? key) => Row<TplRiftEventChapter>(key);
    public TplRiftReport? GetRiftReportTpl(object? key) => Row<TplRiftReport>(key);
    public TplRiftGlobalReward? GetRiftGlobalRewardTpl(object? key) => Row<TplRiftGlobalReward>(key);
}
