namespace Town;

public partial class ModuleTemplate
{
    public TplMinionGossip[] minionGossips => Sorted<TplMinionGossip>();
    public TplMinionInteractive[] minionInteractives => Sorted<TplMinionInteractive>();

    public TplMinion? GetMinionTpl(object? key) => Row<TplMinion>(key);
    public TplMinionGossip? GetMinionGossipTpl(object? key) => Row<TplMinionGossip>(key);
    public TplMinionInteractive? GetMinionInteractiveTpl(object? key) => Row<TplMinionInteractive>(key);
}
