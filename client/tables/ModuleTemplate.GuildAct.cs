namespace Town;

public partial class ModuleTemplate
{
    public TplGuildActivity? GetGuildActivityTpl(object? key) => Row<TplGuildActivity>(key);
    public TplGuildActivityLevel? GetGuildActivityLevelTpl(object? key) => Row<TplGuildActivityLevel>(key);
    public TplGuildActivityTask? GetGuildActivityTaskTpl(object? key) => Row<TplGuildActivityTask>(key);
    public TplGuildGoods? GetGuildGoodsTpl(object? key) => Row<TplGuildGoods>(key);
}
