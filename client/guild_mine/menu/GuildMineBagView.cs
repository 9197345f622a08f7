namespace Town;

/// <summary>The bag of items that can be used during a run, or turn into something else after it.</summary>
public sealed class GuildMineBagView : GuildMineBagLayout
{
    protected override IEnumerable<string> Stacks => Of("item").Concat(Of(ModuleGuildMine.CONSUMABLE)).OrderBy(ModuleItem.NumberOf);

    public static void Show() => Open<GuildMineBagView>();
}
