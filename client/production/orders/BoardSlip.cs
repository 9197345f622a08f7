namespace Town;

/// <summary>A slip of paper on a board. One of each kind is selected at a time.</summary>
public abstract class BoardSlip<T> : Component where T : BoardSlip<T>
{
    const float SINKS = 3;

    public Node spr_select;

    [NonSerialized] public Action? OnSelect;

    /// <summary>The slip that was selected last, in whichever window.</summary>
    public static T? current_select { get => field.OrNull(); private set; }

    protected void LetChoose(Action onSelect)
    {
        OnSelect = onSelect;
        Node.OnTap(() => SetSelected(true));
        EventListener.Get(Node).onPress = static (slip, isPressed) =>
            slip.GetOrAdd<GivesWay>().To(isPressed && !EventListener.CheckIsStory() ? SINKS : 0);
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
