namespace Town;

/// <summary>How the ids of players and guilds begin. The code that players tell each other follows, such as "1-1024".</summary>
public static class IdPrefix
{
    public const string PLAYER = "GameAccount-", GUILD = "GameGuild-";
}
