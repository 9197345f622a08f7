namespace Town;

public partial class ModuleTemplate
{
    public TplHelpItem[] helpItem => Sorted<TplHelpItem>();

    public TplSound? GetSoundTpl(object? key) => Row<TplSound>(key);
    public TplEffect? GetEffectTpl(object? key) => Row<TplEffect>(key);
    public TplHelpItem? GetHelpItemTpl(object? key) => Row<TplHelpItem>(key);

    /// <summary>The pages of a help window.</summary>
    public TplHelpItem[]? GetHelpItemList(object? key) =>
        Group<TplHelpItem>(static row => row.viewId, static row => Tables.Order(row.id))[key];
}
