namespace Town.Server;

/// <summary>What lies under the bed: a riddle, and behind it another dream of the same layer.</summary>
public static class DreamCellar
{
    /// <summary>The riddle of the present layer; empty while there is none.</summary>
    public static string[] Question(Account account) => [];
}
