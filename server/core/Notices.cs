namespace Town.Server;

/// <summary>What a player has to know about the server itself, as keys of the client's texts.</summary>
static class Notices
{
    public const string NothingKept = "ui.server.full", KeptAgain = "ui.server.kept", SomethingLost = "ui.server.lost";

    /// <summary>Shows the player a notice at once, whatever they are doing.</summary>
    public static void Notify(this Account account, string text) => account.Push(new RespServerNotice { text = text });
}
