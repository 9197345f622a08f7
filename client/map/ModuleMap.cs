namespace Town;

/// <summary>The maps, and everything that can be done on them.</summary>
public sealed partial class ModuleMap : ModuleBase
{
    /// <summary>Empty before the first map is entered.</summary>
    public string curMapId => "";

    public bool CheckOrderBoardGuideArrow() => false;
}
