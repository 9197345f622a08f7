namespace Town.Server;

/// <summary>What somebody wished the player for the night, and what is offered to him.</summary>
public static class Blessings
{
    /// <summary>What all blessings that work now add up to for one parameter.</summary>
    public static int Sum(Account account, string param) => 0;

    /// <summary>What may be chosen from on the present stage: three, or none.</summary>
    public static GuildMineBuffData[] Offers(Account account) => [];

    /// <summary>How often the compass can still be asked.</summary>
    public static int CompassTimes(Account account) => 0;
}
