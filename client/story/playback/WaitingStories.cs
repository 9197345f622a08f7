namespace Town;

/// <summary>Stories that couldn't be told when it was time. After each window that closes they are tried again, as soon as the
/// player is idle. None waits twice.</summary>
public sealed class WaitingStories
{
    readonly HashSet<string> _names = [];

    /// <param name="isDone">Tries to tell the story. Returns true when there is nothing left to wait for.</param>
    /// <param name="rest">Waits for the right moment to try; by default until the player is idle.</param>
    public void Add(string name, Func<bool> isDone, Func<Action, Task>? rest = null)
    {
        if (!_names.Add(name)) return;
        bool isOnItsWay = false;
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, Look);

        void Look(object?[] closed)
        {
            if (!isOnItsWay) TryLater().Forget();
        }

        async Task TryLater()
        {
            isOnItsWay = true;
            try { await (rest ?? GUIManager.Instance.WhenIdle)(Try); }
            catch (OperationCanceledException) { isOnItsWay = false; } // another player has signed in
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
