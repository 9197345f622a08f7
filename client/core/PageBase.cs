namespace Town;

/// <summary>A page of a window that has several. One that another page covers keeps what it shows.</summary>
public abstract class PageBase : ListeningComponent
{
    bool _pageShowing;

    /// <summary>It has become the page in sight, or lies on top of others.</summary>
    protected virtual void OnPageShow() { }

    /// <summary>What it listens to ends by itself.</summary>
    protected virtual void OnPageHide() { }

    /// <summary>The whole window opens or closes; every page hears it, in sight or not.</summary>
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
