namespace Town;

/// <summary>Keeps a panel clear of what covers the left and right ends of some screens.</summary>
public sealed class SafeAreaHelper : Component
{
    static SafeAreaHelper? instance;

    public Node trans;

    [NonSerialized] public (float X, float Y, float Width, float Height) LastSafeArea;

    /// <summary>The one that started last.</summary>
    public static SafeAreaHelper? Instance => instance.OrNull();

    protected override void OnStarted()
    {
        instance = this;
        Screen.Changed += RefreshSafeArea;
        RefreshSafeArea();
    }

    protected override void OnDestroyed()
    {
        Screen.Changed -= RefreshSafeArea;
        if (instance == this) instance = null;
    }

    public void RefreshSafeArea()
    {
        var safe = Screen.SafeArea;
        if (safe == LastSafeArea) return;
        LastSafeArea = safe;
        (trans.Rect.AnchorMin, trans.Rect.AnchorMax) = (new(safe.X / Screen.Width, 0), new((safe.X + safe.Width) / Screen.Width, 1));
    }
}
