namespace Town;

/// <summary>Goals and ranks of the guild's mine.</summary>
public sealed class GuildMineAltarView : LayoutBase
{
    public enum GuildMineTab { Goal }

    [Unbuilt] public static void Show(GuildMineTab tab) => UnbuiltAttribute.Window();
}
