namespace Town;

/// <summary>What all main menus share.</summary>
public abstract class MainMenuBase : LayoutBase
{
    /// <summary>No second bomb before the first has gone off.</summary>
    public virtual void BombTick() { }
}
