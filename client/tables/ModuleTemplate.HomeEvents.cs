/*
 * Finds home events, their shared chests and the library rows of those chests by key; null when
 * there is none.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplHomeEvent? GetHomeEventTpl(object? key) => Row<TplHomeEvent>(key);
    public TplHomeEventSharedChest? GetHomeEventSharedChestTpl(object? key) => Row<TplHomeEventSharedChest>(key);
    public TplHomeEventSharedChestLib? GetHomeEventSharedChestLibTpl(object? key) => Row<TplHomeEventSharedChestLib>(key);
}
