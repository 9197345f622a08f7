namespace Town;

/// <summary>Goals and ranks of the guild's mine.</summary>
public sealed class GuildMineAltarView : LayoutBase
{
    public enum GuildMineTab { Goal }

    public static void Show(GuildMineTab tab) { }
}
