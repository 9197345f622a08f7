namespace Town.Engine;

/// <summary>Rows, columns and grids place their children again when one appears, vanishes or changes size, or when code asks.</summary>
public static class Layouts
{
    /// <summary>Something that a group at this node may care about has changed.</summary>
    internal static void Touch(Node? node) { }

    /// <summary>Lays out this node and all below it now, from the inside out.</summary>
    public static void Now(Node node) { }

    internal static void Run() { }
}
