/*
 * Finds sounds and effects by key, and gathers help pages by viewId, in Tables.Order of their ids.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplSound? GetSoundTpl(object? key) => Row<TplSound>(key);
    public TplEffect? GetEffectTpl(object? key) => Row<TplEffect>(key);

    /// <summary>The pages of a help window.</summary>
    public TplHelpItem[]? GetHelpItemList(object? key) =>
        Group<TplHelpItem>(static row => row.viewId, static row => Tables.Order(row.id))[key];
}
