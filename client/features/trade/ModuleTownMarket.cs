namespace Town;

/// <summary>Market stalls.</summary>
public sealed partial class ModuleTownMarket : ModuleBase
{
    /// <summary>The story that comes with the first discount.</summary>
    [Unbuilt] public string LimitDiscountStoryId => "";
}
