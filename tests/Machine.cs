using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

// The client keeps its state in statics: one process plays one client at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Town.Tests;

/// <summary>Makes what the game learns from its machine, such as language and time zone, the same everywhere.</summary>
static class Machine
{
    static PosixSignalRegistration? _end;

    [ModuleInitializer]
    internal static void Prepare()
    {
        Environment.SetEnvironmentVariable("LANG", "en_US.UTF-8"); // a new player's language
        Environment.SetEnvironmentVariable("TZ", "UTC");
        TimeZoneInfo.ClearCachedData();
        // This signal must end all tests. Otherwise only the server of the current one would react, and close its connection: that test
        // would fail, and the others would go on.
        _end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, static _ => Environment.Exit(1));
    }

    /// <summary>Returns how many bytes are really in use. A single collection would leave what finalizers release.</summary>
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
