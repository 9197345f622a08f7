namespace Town;

/// <summary>Somebody waits for things: the player hands them over.</summary>
public sealed class SubmitItemView : LayoutBase
{
    public static void Show(BaseGameObjectData data) { }
}
