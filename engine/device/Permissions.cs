namespace Town.Engine;

/// <summary>What the system lets the game do. A desktop asks nobody: everything is allowed unless it was taken away.</summary>
public static class Permissions
{
    public static readonly HashSet<string> Denied = [];

    public static bool Has(string permission) => !Denied.Contains(permission);

    /// <summary>The answer counts when the game has the player's attention again.</summary>
    public static void Ask(string permission) => Denied.Remove(permission);
}
