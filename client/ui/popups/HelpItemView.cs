namespace Town;

/// <summary>Explains a part of the game.</summary>
public sealed class HelpItemView : LayoutBase
{
    public static void Show(string helpId, string subId) => Log.Warning($"there is no help {helpId} yet");
}
