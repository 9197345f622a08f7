/*
 * Finds companions, their gossip and their interactions, either one row by key or a whole library
 * by libId. A library that doesn't exist is null, but the list of gossip for a situation is then
 * simply empty.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplMinion? GetMinionTpl(object? key) => Row<TplMinion>(key);
    public TplMinionGossip? GetMinionGossipTpl(object? key) => Row<TplMinionGossip>(key);
    public TplMinionInteractive? GetMinionInteractiveTpl(object? key) => Row<TplMinionInteractive>(key);

    /// <summary>
    /// Null for an unknown library; GetMinionGossipTplListByType replaces that with an empty array
    /// before it filters by type.
    /// </summary>
    public TplMinionGossip[]? GetMinionGossipTplLib(object? key) =>
        Group<TplMinionGossip>(static row => row.libId, static row => row.id)[key];

    public TplMinionInteractive[]? GetMinionInteractiveTplLib(object? key) =>
        Group<TplMinionInteractive>(static row => row.libId, static row => row.id)[key];

    /// <summary>What a companion may say in a situation.</summary>
    public List<TplMinionGossip> GetMinionGossipTplListByType(object? key, int type) =>
        [.. (GetMinionGossipTplLib(key) ?? []).Where(gossip => gossip.types.Contains(type))];
}
