using System.Collections;
using System.Runtime.CompilerServices;

namespace Town;

/// <summary>Lets awaited work wait for routines, and routines for awaited work.</summary>
public static class AsyncExtensions
{
    /// <summary>Runs the routine and goes on, in the same frame, when it has ended. If it fails, so does the waiting.</summary>
    public static TaskAwaiter<IEnumerator> GetAwaiter(this IEnumerator enumrator) => Finish(enumrator, enumrator).GetAwaiter();

    public static TaskAwaiter<Wait> GetAwaiter(this Wait yieldInst) => Finish(Once(yieldInst), yieldInst).GetAwaiter();

    /// <summary>A routine that ends, or fails, with the task.</summary>
    public static IEnumerator AsEnum(this Task task)
    {
        while (!task.IsCompleted) yield return null;
        task.GetAwaiter().GetResult();
    }

    /// <summary>Ends when the list has arrived at the cell.</summary>
    /// <returns>False at once if there is none.</returns>
    public static Task<bool> ScrollAsync(this LoopList scrollCtrl, int index, float speed)
    {
        if (index < 0 || index >= scrollCtrl.Count) return Task.FromResult(false);
        var done = new TaskCompletionSource<bool>();
        scrollCtrl.ScrollTo(index, speed, () => done.TrySetResult(true));
        return done.Task;
    }

    /// <summary>Routines of a host that is destroyed stop, and whoever waits for them never goes on.</summary>
    static Task<T> Finish<T>(IEnumerator steps, T result)
    {
        var host = CoroutineManager.instance.OrNull() ?? (Component?)Scene.Find("Startup")?.Get<StartUp>()
            ?? throw new InvalidOperationException("nobody is there yet to run the routine");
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
