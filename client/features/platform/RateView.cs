namespace Town;

/// <summary>Asks how the player likes the game.</summary>
public sealed class RateView : LayoutBase
{
    public static bool CheckOnEnterMap() => false;

    public static void CheckNextShow() { }
}
