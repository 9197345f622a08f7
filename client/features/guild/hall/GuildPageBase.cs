namespace Town;

/// <summary>A page of the guild's window. One that another page covers keeps what it shows.</summary>
public abstract class GuildPageBase : ListeningComponent
{
    [NonSerialized] public GuildMainView mainView;

    bool _pageShowing;

    /// <summary>Tells the page what to show; null: whatever it shows by itself.</summary>
    public virtual void SetData(object? data) { }

    /// <summary>It has become the page of its tab, or lies on top of others.</summary>
    protected virtual void OnPageShow() { }

    /// <summary>What it listens to ends by itself.</summary>
    protected virtual void OnPageHide() { }

    public virtual void OnViewShow() { }

    public virtual void OnViewHide() { }

    public void ShowPage(object? data)
    {
        ShowOnly();
        SetData(data);
        if (_pageShowing) return;
        _pageShowing = true;
        OnPageShow();
    }

    public void HidePage()
    {
        if (_pageShowing)
        {
            StopListening();
            OnPageHide();
        }
        _pageShowing = false;
        HideOnly();
    }

    public void ShowOnly() => Node.SetActive(true);

    public void HideOnly() => Node.SetActive(false);
}
