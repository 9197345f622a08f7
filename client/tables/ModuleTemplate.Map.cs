namespace Town;

public partial class ModuleTemplate
{
    public TplChapter[] chapters => Sorted<TplChapter>();
    public TplMap[] maps => Sorted<TplMap>();
    public TplMapChest[] mapChests => Sorted<TplMapChest>();
    public TplMapResource[] mapResources => Sorted<TplMapResource>();

    public TplBomb? GetBombTpl(object? key) => Row<TplBomb>(key);
    public TplMap? GetMapTpl(object? key) => Row<TplMap>(key);
    public TplChapter? GetChapterTpl(object? key) => Row<TplChapter>(key);
    public TplMapResource? GetMapResourceTpl(object? key) => Row<TplMapResource>(key);
    public TplMapResourceType? GetMapResourceTypeTpl(object? key) => Row<TplMapResourceType>(key);
    public TplMapChestAppearance? GetMapChestAppearanceTpl(object? key) => Row<TplMapChestAppearance>(key);
    public TplInteractive? GetInteractiveTpl(object? key) => Row<TplInteractive>(key);
    public TplFloatObject? GetFloatObjectTpl(object? key) => Row<TplFloatObject>(key);
    public TplTurnOverCardType? GetTurnOverCardTypeTpl(object? key) => Row<TplTurnOverCardType>(key);
    public TplSwitchSceneTips? GetSwitchSceneTipsTpl(object? key) => Row<TplSwitchSceneTips>(key);
    public TplMiniBomb? GetMiniBombTpl(object? key) => Row<TplMiniBomb>(key);
    public TplMapChestParam? GetMapChestParamTpl(object? key) => Row<TplMapChestParam>(key);
}
