namespace Town;

/// <summary>A window.</summary>
public abstract class LayoutBase : Component
{
    /// <summary>Runs before it hides.</summary>
    public Action? before_hide_func;

    public void Hide() { }
}
