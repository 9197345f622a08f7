namespace Town;

/// <summary>The letters.</summary>
public static class MailboxView
{
    /// <param name="gId">The letter that lies open; "": the first.</param>
    [Unbuilt] public static void Show(string gId) => UnbuiltAttribute.Window();
}
