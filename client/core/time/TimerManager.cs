namespace Town;

/// <summary>Calls functions later, or again and again, on the game's thread. Ids stay unique for the life of the process.</summary>
public sealed class TimerManager
{
    public delegate void OnBeginTimerDelegate();
    public delegate void OnEndTimerDelegate();

    /// <param name="elapsed">Seconds since the previous tick; 0 for the first.</param>
    public delegate void TimerTickDelegate(float elapsed);

    static int timerIndex;

    readonly List<Timer> timerList = [];

    public static TimerManager Instance { get; } = new();

    [ForScripts] public void Init() { }

    /// <param name="triggerTimes">Number of ticks, including the first; below 1 for any number.</param>
    /// <param name="duration">Seconds after which it ends; 0 for never.</param>
    public int StartTimer(TimerTickDelegate? tickFunc, float interval, float delayTime, int triggerTimes, float duration,
        OnBeginTimerDelegate? beginFunc = null, OnEndTimerDelegate? endFunc = null)
    {
        var timer = new Timer
        {
            id = ++timerIndex,
            interval = interval,
            delayTime = delayTime,
            triggerTimes = triggerTimes,
            duration = duration,
            OnTick = tickFunc,
            OnBeginCallBack = beginFunc,
            OnEndCallBack = endFunc
        };
        timer.Init();
        timerList.Add(timer);
        return timer.id;
    }

    public int DelayCallFunc(TimerTickDelegate tickFunc, float delayTime) => StartTimer(tickFunc, 0, delayTime, 1, 0);

    /// <summary>Calls a function again and again, for the first time in the next frame.</summary>
    public int RepeatCallFunc(TimerTickDelegate tickFunc, float interval, float duration = 0, OnBeginTimerDelegate? beginFunc = null,
            OnEndTimerDelegate? endFunc = null) =>
        StartTimer(tickFunc, interval, 0, 0, duration, beginFunc, endFunc);

    /// <summary>Ends a timer in the next frame, with its end callback.</summary>
    public void DestroyTimer(int id)
    {
        if (timerList.Find(timer => timer.id == id) is { } found) found.markToDelete = true;
    }

    /// <summary>Advances all timers, the newest first. A callback may start timers, and may restart the client,
    /// which ends them all.</summary>
    public void Tick(float dt)
    {
        for (int i = timerList.Count - 1; i >= 0; i--)
        {
            if (i >= timerList.Count) continue;
            var timer = timerList[i];
            if (Finishes(timer, dt) && i < timerList.Count && timerList[i] == timer) timerList.RemoveAt(i);
        }
    }

    public void Destroy()
    {
        foreach (var timer in timerList.ToArray()) End(timer);
        timerList.Clear();
    }

    /// <summary>Advances a timer, and returns whether it is over. A failure is logged, and the timer goes on in the next frame.</summary>
    static bool Finishes(Timer timer, float dt)
    {
        try { return timer.Tick(dt); }
        catch (Exception failure)
        {
            Log.Error($"timer {timer.id}", failure);
            return false;
        }
    }

    static void End(Timer timer)
    {
        try { timer.End(); }
        catch (Exception failure) { Log.Error($"end of timer {timer.id}", failure); }
    }
}

/// <summary>One timer: waits, begins, ticks, ends.</summary>
public sealed class Timer
{
    public int id { get; set; }
    public float interval { get; set; }
    public float delayTime { get; set; }
    public int triggerTimes { get; set; }
    public float duration { get; set; }
    public bool markToDelete { get; set; }
    public TimerManager.OnBeginTimerDelegate? OnBeginCallBack { get; set; }
    public TimerManager.OnEndTimerDelegate? OnEndCallBack { get; set; }
    public TimerManager.TimerTickDelegate? OnTick { get; set; }

    bool started, _ended;
    int remainTimes;
    float delayRemainTime, elapsedTime, wholeTime;

    public void Init() => (delayRemainTime, wholeTime) = (delayTime, 0);

    /// <summary>Lets time pass. Returns true when the timer is over.</summary>
    public bool Tick(float dt)
    {
        if (markToDelete || _ended) return End();
        if (!started)
        {
            if (delayTime <= 0 || delayRemainTime <= 0) return Begin();
            delayRemainTime -= dt;
            return false;
        }
        if (duration > 0 && (wholeTime += dt) > duration) return End();
        elapsedTime += dt;
        if (elapsedTime < interval) return false;
        if (triggerTimes < 1 || remainTimes > 0) Trigger(elapsedTime);
        if (triggerTimes >= 1 && remainTimes < 1) return End();
        elapsedTime = 0; // what went beyond the interval is dropped
        return false;
    }

    /// <summary>Ends the timer. Its end callback comes only once, however often this is called.</summary>
    internal bool End()
    {
        if (_ended) return true;
        started = false;
        _ended = true;
        OnEndCallBack?.Invoke();
        return true;
    }

    bool Begin()
    {
        started = true;
        remainTimes = Math.Max(triggerTimes, 0);
        delayRemainTime = elapsedTime = 0;
        OnBeginCallBack?.Invoke();
        Trigger(0);
        return triggerTimes >= 1 && remainTimes < 1 && End();
    }

    void Trigger(float value)
    {
        if (remainTimes > 0) remainTimes--;
        OnTick?.Invoke(value);
    }
}
