namespace Town;

/// <summary>The contest of the guilds.</summary>
public static class GuildActView
{
    [Unbuilt] public static void Show(int tab) => UnbuiltAttribute.Window();
}
