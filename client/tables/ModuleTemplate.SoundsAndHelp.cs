namespace Town;

public partial class ModuleTemplate
{
    public TplHelpItem[] helpItem => Sorted<TplHelpItem>();

    public TplSound? GetSoundTpl(object? key) => Row<TplSound>(key);
    public TplEffect? GetEffectTpl(object? key) => Row<TplEffect>(key);
    public TplHelpItem? GetHelpItemTpl(object? key) => Row<TplHelpItem>(key);
}
