namespace Town;

/// <summary>The house of the guild, or the way into one.</summary>
public static class GuildMainView
{
    /// <summary>The page for those who look for one.</summary>
    public const int SEARCH = 2;

    [Unbuilt] public static void Show(int tab) => UnbuiltAttribute.Window();

    /// <summary>Somebody wants to see a certain one.</summary>
    [Unbuilt] public static void Show(int tab, RespGuildGetInfoByOther guild) => UnbuiltAttribute.Window();
}
