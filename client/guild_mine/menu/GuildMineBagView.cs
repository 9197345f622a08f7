namespace Town;

/// <summary>What can be used in dreams, and what turns into something else at home.</summary>
public sealed class GuildMineBagView : GuildMineBagLayout
{
    protected override IEnumerable<string> Stacks => Of("item").Concat(Of(ModuleGuildMine.CONSUMABLE)).OrderBy(ModuleItem.NumberOf);

    public static void Show() => Open<GuildMineBagView>();
}
