using System.Collections;
using System.Runtime.CompilerServices;

namespace Town;

/// <summary>Lets tasks wait for routines, and routines for tasks.</summary>
public static class AsyncExtensions
{
    /// <summary>Runs the routine, and goes on in the frame in which it ends. If it fails, so does the await.</summary>
    [ForScripts] public static TaskAwaiter<IEnumerator> GetAwaiter(this IEnumerator enumrator) => Finish(enumrator, enumrator).GetAwaiter();

    [ForScripts] public static TaskAwaiter<Wait> GetAwaiter(this Wait yieldInst) => Finish(Once(yieldInst), yieldInst).GetAwaiter();

    /// <summary>A routine that ends, or fails, with the task.</summary>
    public static IEnumerator AsEnum(this Task task)
    {
        while (!task.IsCompleted) yield return null;
        task.GetAwaiter().GetResult();
    }

    /// <summary>Scrolls to a cell. The task ends when the list has arrived there.</summary>
    /// <returns>False at once if there is no such cell.</returns>
    public static Task<bool> ScrollAsync(this LoopList scrollCtrl, int index, float speed)
    {
        if (index < 0 || index >= scrollCtrl.Count) return Task.FromResult(false);
        var done = new TaskCompletionSource<bool>();
        scrollCtrl.ScrollTo(index, speed, () => done.TrySetResult(true));
        return done.Task;
    }

    /// <summary>If the host is destroyed, its routines stop, and whatever awaits them never goes on.</summary>
    static Task<T> Finish<T>(IEnumerator steps, T result)
    {
        var host = CoroutineManager.instance.OrNull() ?? (Component?)Scene.Find("Startup")?.Get<StartUp>()
            ?? throw new InvalidOperationException("routines can only run after the client has started");
        var done = new TaskCompletionSource<T>();
        Complete(host.StartRoutine(steps)).Forget();
        return done.Task;

        async Task Complete(Routine routine)
        {
            try { await routine.Task; }
            catch (OperationCanceledException) { return; }
            catch (Exception failure) { done.SetException(failure); return; }
            done.SetResult(result);
        }
    }

    static IEnumerator Once(Wait wait)
    {
        yield return wait;
    }
}
