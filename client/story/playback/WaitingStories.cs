namespace Town;

/// <summary>What could not be told when it was time. Each time a window has closed it is tried again, as soon as the player rests.
/// Nothing waits twice.</summary>
public sealed class WaitingStories
{
    readonly HashSet<string> _names = [];

    /// <param name="isDone">Tries, and says whether there is still something to wait for.</param>
    /// <param name="rest">When to try; usually when the player has nothing in hand.</param>
    public void Add(string name, Func<bool> isDone, Func<Action, Task>? rest = null)
    {
        if (!_names.Add(name)) return;
        bool isOnItsWay = false;
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, Look);

        void Look(object?[] closed)
        {
            if (isOnItsWay) return;
            isOnItsWay = true;
            (rest ?? GUIManager.Instance.WhenIdle)(Try).Forget();
        }

        void Try()
        {
            isOnItsWay = false;
            if (!isDone()) return;
            _names.Remove(name);
            EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_HIDE, Look);
        }
    }
}
