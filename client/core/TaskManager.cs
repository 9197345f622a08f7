namespace Town;

/// <summary>A dispatcher: takes actions from any thread and runs them on the game's thread, once per frame. Answers
/// of the platform arrive this way.</summary>
public sealed class TaskManager : Component
{
    /// <summary>Exists from the first frame after <see cref="InitManager"/>. While it is null, callers drop their actions.</summary>
    public static TaskManager? instance;

    readonly Lock _tasksLock = new();
    readonly List<Action> _mainThreadTasks = [];

    public static void InitManager() => Host<TaskManager>.Create();

    public static void DestroyTaskManager()
    {
        if (!instance.Exists()) return;
        instance.ClearAllTasks();
        instance.Node.Destroy();
        instance = null;
    }

    public void AddMainThreadTasks(Action task)
    {
        lock (_tasksLock) _mainThreadTasks.Add(task);
    }

    public void ClearAllTasks()
    {
        lock (_tasksLock) _mainThreadTasks.Clear();
        StopAllRoutines();
    }

    protected override void OnStarted() => instance = this;

    /// <summary>Runs each action outside the lock, so that threads that add one needn't wait for the game.
    /// Actions added meanwhile run, too. If one fails, the others wait for the next frame.</summary>
    protected override void Update()
    {
        while (Next() is { } task) task();
    }

    Action? Next()
    {
        lock (_tasksLock)
        {
            if (_mainThreadTasks.Count == 0) return null;
            var first = _mainThreadTasks[0];
            _mainThreadTasks.RemoveAt(0);
            return first;
        }
    }
}

/// <summary>Runs routines for code that has no node of its own, and for work that must outlive a window.</summary>
public sealed class CoroutineManager : Component
{
    /// <summary>Exists from the first frame after <see cref="InitCoroutineManager"/>; null during a restart.</summary>
    public static CoroutineManager? instance;

    public static void InitCoroutineManager() => Host<CoroutineManager>.Create();

    public static void DestroyCoroutineManager()
    {
        if (!instance.Exists()) return;
        instance.StopAllRoutines();
        instance.Node.Destroy();
        instance = null;
    }

    protected override void OnStarted() => instance = this;
}

/// <summary>Starts asynchronous work from code that cannot wait for it.</summary>
[ForScripts]
public static class TaskRunner
{
    /// <summary>Starts the work without waiting for it. A failure is logged.</summary>
    public static void Invoke(Func<Task>? asyncFunc) => asyncFunc?.Invoke().Forget();

    public static Task<M>? Invoke<M>(Func<Task<M>>? asyncFunc) => asyncFunc?.Invoke();
}

/// <summary>Kept for its place in the start and the restart; there is nothing to do.</summary>
public static class GDSManager
{
    public static void Init() { }

    public static void Clear() { }
}
