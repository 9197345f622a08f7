namespace Town;

/// <summary>Visits in another player's town.</summary>
public sealed partial class ModuleOtherUser : ModuleBase
{
    public bool Viewing => false;

    /// <summary>Who is being visited.</summary>
    public RespCommon.OtherAccount? account => null;

    public bool GetOtherTrainIsOpen() => false;

    public bool GetOtherFreighterIsOpen() => false;

    public bool GetFreighterNeedHelp() => false;

    public void GoOtherFreighter() { }

    public void GoOtherTrain() { }
}
