namespace Town;

/// <summary>Shows a picture or badge that the player has just earned.</summary>
public sealed class AccountInfoUnlockView : LayoutBase
{
    public static void Show(int kind, string id) => Log.Warning($"nobody shows the new {id} yet");
}
