namespace Town;

/// <summary>Keeps a panel in the safe area: clear of what covers the left and right ends of some screens.</summary>
public sealed class SafeAreaHelper : Component
{
    static SafeAreaHelper? instance;

    /// <summary>The panel; null for its own node.</summary>
    public Node? trans;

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
        float left = safe.X / Screen.Width, right = (safe.X + safe.Width) / Screen.Width;
        var rect = (trans ?? Node).Rect;
        rect.AnchorMin = new(left, 0);
        rect.AnchorMax = new(right, 1);
        rect.Pivot = new((0.5f - left) / (right - left), 0.5f); // points in it still count from the middle of the screen
    }
}
