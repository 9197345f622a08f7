namespace Town;

/// <summary>A slip of paper on a board. One of its kind is chosen.</summary>
public abstract class BoardSlip<T> : Component where T : BoardSlip<T>
{
    const float SINKS = 3;

    public Node spr_select;

    [NonSerialized] public Action? OnSelect;

    /// <summary>Where it hangs, while a finger presses it down.</summary>
    Vector3? _rest;

    /// <summary>The one that was chosen last, in whichever window.</summary>
    public static T? current_select { get => field.OrNull(); internal set; }

    protected void LetChoose(Action onSelect)
    {
        OnSelect = onSelect;
        Node.OnTap(() => SetSelected(true));
        EventListener.Get(Node).onPress = Sink;
    }

    /// <summary>Under a finger it gives way a little. One that came too early to count lifts off as well.</summary>
    void Sink(Node node, bool isPressed)
    {
        if (isPressed && !EventListener.CheckIsStory())
        {
            _rest = node.LocalPosition;
            node.LocalPosition -= new Vector3(0, SINKS, 0);
        }
        else if (!isPressed && _rest is { } rest) (node.LocalPosition, _rest) = (rest, null);
    }

    public void SetSelected(bool isSelected)
    {
        spr_select.SetActive(isSelected);
        if (!isSelected) return;
        if (current_select is { } other && other != this) other.SetSelected(false);
        current_select = (T)this;
        OnSelect?.Invoke();
    }
}
