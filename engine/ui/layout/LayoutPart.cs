namespace Town.Engine;

/// <summary>A component that layouts go by. Showing and hiding its node changes nothing for them; switching it off and on does.</summary>
public abstract class LayoutPart : Component
{
    [Authored] bool _isKnown;

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Node is not null) Layouts.Resized(Node);
    }

    protected override void OnEnabled()
    {
        if (!_isKnown) Layouts.Resized(Node);
        _isKnown = true;
    }

    protected override void OnDisabled() => _isKnown = Enabled;
}
