using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

// The client keeps its state in statics: one process plays one client at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Town.Tests;

/// <summary>What the game learns from the machine it runs on is the same everywhere.</summary>
static class Machine
{
    static PosixSignalRegistration? _end;

    [ModuleInitializer]
    internal static void Prepare()
    {
        Environment.SetEnvironmentVariable("LANG", "en_US.UTF-8"); // a new player's language
        Environment.SetEnvironmentVariable("TZ", "UTC");
        TimeZoneInfo.ClearCachedData();
        // Whoever ends the tests means all of them. Otherwise only the server of the present one would hear it, and close the line:
        // that test would fail, and the others go on.
        _end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, static _ => Environment.Exit(1));
    }

    /// <summary>Bytes that somebody really holds. One collection leaves what its finalizers let go of.</summary>
    public static long Memory()
    {
        for (int i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        return GC.GetTotalMemory(forceFullCollection: true);
    }
}
