namespace Town;

/// <summary>The maze.</summary>
public sealed partial class ModuleMaze : ModuleBase
{
    public bool CheckMazeEntryGuide() => false;
}
