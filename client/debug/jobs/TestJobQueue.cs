/*
 * Runs four sums of very different length on a JobQueue while the node is enabled. OnEnabled makes
 * the queue, Update hands finished jobs back and starts waiting ones, and OnDisabled shuts it
 * down, so enabling the node again starts afresh.
 */
namespace Town.Test;

/// <summary>Shows a queue of jobs at work: put it on a node, and read the log.</summary>
[ForScripts]
public sealed class TestJobQueue : Component
{
    JobQueue<CalcLimit2>? _queue;

    protected override void OnEnabled()
    {
        // With two threads, the first two jobs begin as they are added; the others wait until
        // Update takes a thread back.
        _queue = new(2);
        _queue.AddJob(new() { count = 200, CustomName = "200 iterations" });
        _queue.AddJob(new() { count = 20, CustomName = "Do 20 iterations" });
        _queue.AddJob(new() { count = 9001, CustomName = "over 9000" });
        _queue.AddJob(new() { count = 50_000_000, CustomName = "50M" });
    }

    protected override void Update() => _queue?.Update();

    protected override void OnDisabled() => _queue?.ShutdownQueue();

    /// <summary>Adds 1, 1/2, 1/4 and so on.</summary>
    public sealed class CalcLimit2 : JobItem
    {
        const int BETWEEN_LOOKS = 100;

        public string CustomName = "";
        public int count = 5;
        public float Result { get; private set; }

        protected override void DoWork()
        {
            float sum = 0;
            for (int p = 0; p < count; p++)
            {
                // Looks at p = 0, 100, 200 and so on, so a shutdown ends even the longest job
                // soon; Result then stays 0.
                if (p % BETWEEN_LOOKS == 0 && m_Abort) return;
                sum += MathF.Pow(0.5f, p);
            }
            Result = sum;
        }

        public override void OnFinished() => Log.Info($"Job: {CustomName} has finished with the result: {Result}");
    }
}
