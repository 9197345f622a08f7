namespace Town;

/// <summary>The bar with which the player confirms, turns, stores or sells what he is placing.</summary>
public sealed partial class csConsoleLayout : Component
{
    /// <summary>Null before the windows exist.</summary>
    public static csConsoleLayout? Instance { get; private set; }

    public void SetData(BaseGameObject? target_object, bool is_create, bool is_prize) { }

    public void SetOkEnable(bool is_enable) { }

    public void HideConsole() { }
}

/// <summary>The bar that fills before an object can be moved.</summary>
public sealed class MoveBuild : Component
{
    public Image img_ani;

    public void SetProgressBar() { }
}
