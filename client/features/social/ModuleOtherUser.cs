namespace Town;

/// <summary>Visits in another player's town.</summary>
public sealed partial class ModuleOtherUser : ModuleBase
{
    public bool Viewing => false;

    /// <summary>Who is being visited.</summary>
    public RespCommon.OtherAccount? account => null;
}
