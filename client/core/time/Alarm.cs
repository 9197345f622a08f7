namespace Town;

/// <summary>Does something once the server's clock has come to a time: buttons that wait turn green by themselves.
/// Setting it anew forgets the time before.</summary>
public sealed class Alarm
{
    int _timer = -1;

    /// <param name="seconds">Below 1: never.</param>
    public void Set(int seconds, Action ring)
    {
        Stop();
        if (seconds < 1) return;
        _timer = TimerManager.Instance.DelayCallFunc(_ =>
        {
            _timer = -1;
            ring();
        }, seconds);
    }

    public void Stop()
    {
        if (_timer >= 0) TimerManager.Instance.DestroyTimer(_timer);
        _timer = -1;
    }
}
