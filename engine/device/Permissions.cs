namespace Town.Engine;

/// <summary>What the system lets the game do. On a desktop everything is allowed, unless it has been denied here.</summary>
public static class Permissions
{
    public static readonly HashSet<string> Denied = [];

    public static bool Has(string permission) => !Denied.Contains(permission);

    /// <summary>Asks the player for a permission. The answer is there when the game has the focus again.</summary>
    public static void Ask(string permission) => Denied.Remove(permission);
}
