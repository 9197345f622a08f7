/*
 * Keeps a second thread waiting from the node's creation until it is destroyed or the game quits,
 * while Update logs on the game's thread. Both endings call Stop, which sets _end, the event that
 * the thread watches.
 */
using System.Collections;

namespace Town;

/// <summary>Shows a thread beside the game's own.</summary>
[ForScripts]
public sealed class TestThread : Component
{
    const int STEP = 100, FRAMES = 100;

    readonly ManualResetEventSlim _end = new();
    Thread? work_thread;

    protected override void OnCreated()
    {
        work_thread = new(() =>
        {
            // Wait gives false after each 100 ms without a signal, and true as soon as _end is
            // set, which ends the thread.
            while (!_end.Wait(STEP)) { }
        });
        work_thread.Start();
        Loop.Quitting += Stop;
    }

    protected override void Update() => Log.Info("Main Thread Update");

    protected override void OnDestroyed() => Stop();

    public static IEnumerator WorkCoroutine()
    {
        for (int i = 0; i < FRAMES; i++)
        {
            Log.Info("Work Coroutine Update!");
            yield return null;
        }
    }

    void Stop()
    {
        // A second call does no harm: removing an absent handler and setting a set event change
        // nothing.
        Loop.Quitting -= Stop;
        _end.Set();
        work_thread = null;
    }
}
