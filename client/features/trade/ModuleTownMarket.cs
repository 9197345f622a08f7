namespace Town;

/// <summary>Market stalls.</summary>
public sealed partial class ModuleTownMarket : ModuleBase
{
    /// <summary>The story that comes with the first discount.</summary>
    [Unbuilt] public string LimitDiscountStoryId => "";

    /// <summary>Seconds until somebody can be hired again, and until he who is hired leaves.</summary>
    [Unbuilt] public int GetTraderCDTime() => 0;

    [Unbuilt] public int GetTraderEndTIme() => 0;
}
