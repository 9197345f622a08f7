namespace Town;

/// <summary>A page of the guild's window.</summary>
public abstract class GuildPageBase : PageBase
{
    [NonSerialized] public GuildMainView mainView;

    /// <summary>Tells the page what to show; null: whatever it shows by itself.</summary>
    public virtual void SetData(object? data) { }

    public void ShowPage(object? data)
    {
        ShowOnly();
        SetData(data);
        ShowPage();
    }
}
