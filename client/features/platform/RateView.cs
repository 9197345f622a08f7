namespace Town;

/// <summary>Asks how the player likes the game.</summary>
public sealed class RateView : LayoutBase
{
    [Unbuilt] public static bool CheckOnEnterMap() => false;

    /// <summary>After the reward of a main task.</summary>
    [Unbuilt] public static bool CheckFirstShow(int taskId) => false;

    [Unbuilt] public static void CheckNextShow() { }
}
