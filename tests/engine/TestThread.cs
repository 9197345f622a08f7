using System.Reflection;

namespace Town.Tests;

/// <summary>
/// The runner puts a context of its own around each test, counts what is awaited in it, and afterwards waits until it has all run.
/// No frame comes by then: one thing still on its way would hold it for ever. So things count only while they run.
/// </summary>
sealed class TestThread : SynchronizationContext
{
    public override void Post(SendOrPostCallback d, object? state)
    {
        var runner = d.Target?.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Select(field => field.GetValue(d.Target)).OfType<SynchronizationContext>().FirstOrDefault();
        runner?.OperationCompleted();
        MainThread.Post(() =>
        {
            runner?.OperationStarted();
            d(state);
        });
    }
}
