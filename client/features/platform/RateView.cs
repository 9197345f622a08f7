namespace Town;

/// <summary>Asks how the player likes the game.</summary>
public sealed class RateView : LayoutBase
{
    [Unbuilt] public static bool CheckOnEnterMap() => false;

    [Unbuilt] public static void CheckNextShow() { }
}
