/*
 * Times how long a window takes to appear, in three ways: built from its file, switched on again,
 * and taken from the game's pool. Each Take gathers times over many rounds and returns medians.
 * The first two use the bag window of the shared town and add the recording of one frame to the
 * time of the step itself; their baselines are fixed limits. WindowAgain times pool and template
 * side by side in the same round, so its baseline is measured too.
 */
using Town.Engine;

namespace Town.Bench;

/// <summary>Measures of a window with 200 nodes: the time until its first frame is recorded, compared with the most it may take.</summary>
public abstract class WindowMeasure : FrameMeasure
{
    protected const int Rounds = 60;

    protected override double Most => 1;

    /// <summary>
    /// Runs three frames outside the timing with the camera at rest, so that work left over from
    /// one round isn't charged to the next.
    /// </summary>
    private protected static void Rest()
    {
        for (int i = 0; i < 3; i++) Town.Frame(pans: false);
    }
}

/// <summary>A window that is read from its file, built and shown.</summary>
public sealed class WindowFirst : WindowMeasure
{
    public override string Name => "window first";

    protected override (double Ours, double Baseline) Take()
    {
        // The town has a bag window of its own, which would be drawn along with the new one. It is
        // switched on again after the rounds.
        Town.HasWindow = false;
        var times = new List<double>();
        for (int i = 0; i < Rounds; i++)
        {
            Rest();
            Node? window = null;
            double built = Time(() => window = Town.Open("bag", 20));
            // Leaves out the time of the graphics card, which Frame returns separately as Drawn.
            times.Add(built + Town.Frame(pans: false).Recorded);
            // A window that lost part of its content would give a time that is too good.
            if (window!.Tree().Count() < 200) throw new InvalidOperationException("the window has fewer nodes than it should");
            window.DestroyNow();
        }
        Town.HasWindow = true;
        return (Median(times), 50);
    }
}

/// <summary>A window that is switched on again, as the pool does it.</summary>
public sealed class WindowPooled : WindowMeasure
{
    public override string Name => "window pooled";

    protected override (double Ours, double Baseline) Take()
    {
        var times = new List<double>();
        for (int i = 0; i < Rounds; i++)
        {
            // Must be off for the frames of Rest, or switching it on would change nothing and cost
            // next to nothing.
            Town.HasWindow = false;
            Rest();
            times.Add(Time(static () => Town.HasWindow = true) + Town.Frame(pans: false).Recorded);
        }
        return (Median(times), 16);
    }
}

/// <summary>Taking the game's own windows from the pool, compared with building them from their templates.</summary>
public sealed class WindowAgain : WindowMeasure
{
    const int WarmUp = 1000;

    static readonly string[] Windows = ["MapEvaluateView", "BagView", "ItemMeltView", "MessageView"];

    public override string Name => "window again";
    protected override double Most => 0.2;

    /// <summary>
    /// Both results are sums over the four windows of the median for each, so a slow window weighs
    /// more than a quick one.
    /// </summary>
    protected override (double Ours, double Baseline) Take()
    {
        Rest();
        Wait(AssetBundleManager.Initialize());
        var (again, anew) = (0.0, 0.0);
        foreach (string name in Windows)
        {
            var loading = AssetBundleManager.LoadAssetAsync("layout", name, typeof(Template));
            Wait(loading);
            var pool = ObjectPoolManager.Instance;
            var (taken, built) = (new List<double>(), new List<double>());
            // Counts from -1000 to 59: at 0 the lists are emptied, so the warm-up rounds run the
            // same code but leave no times behind.
            for (int i = -WarmUp; i < Rounds; i++)
            {
                if (i == 0)
                {
                    taken.Clear();
                    built.Clear();
                }
                Node? window = null;
                double took = Time(() => pool.GetObject("layout", name, given => window = given, is_ui: true));
                // The pool hands the window over through the callback, which may come after
                // GetObject has returned. That round gives no time for the pool, and the frames of
                // Rest let the window arrive before it is returned below.
                if (window is null) Rest(); // the first one comes later
                else taken.Add(took);
                // Given back in the same round, so that the next one can take it from the pool
                // again.
                pool.ReturnObject("layout", name, window!, is_ui: true);
                built.Add(Time(() => window = loading.GetAsset<Template>()!.Make(pool.ui_root)));
                window.DestroyNow();
            }
            (again, anew) = (again + Median(taken), anew + Median(built));
        }
        ObjectPoolManager.Destory();
        return (again, anew);

        static void Wait(AssetBundleLoadAssetOperation loading)
        {
            while (!loading.IsDone()) Loop.Frame(0);
        }
    }
}
