namespace Town;

/// <summary>A page of a window that has several. One that another page covers keeps what it shows.</summary>
public abstract class PageBase : ListeningComponent
{
    bool _pageShowing;

    /// <summary>Called when the page has become visible, or lies on top of others.</summary>
    protected virtual void OnPageShow() { }

    /// <summary>Called when the page is hidden. It has already stopped listening to events.</summary>
    protected virtual void OnPageHide() { }

    /// <summary>Called when the whole window opens, for every page, visible or not.
    /// <see cref="OnViewHide"/> is the same for closing.</summary>
    public virtual void OnViewShow() { }

    public virtual void OnViewHide() { }

    public void ShowPage()
    {
        ShowOnly();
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
