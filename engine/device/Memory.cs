using System.Runtime.InteropServices;

namespace Town.Engine;

/// <summary>Unmanaged memory: that of pictures, sounds and fonts, about which the garbage collector knows nothing.</summary>
public static partial class Memory
{
    /// <summary>Gives freed memory back to the system, which doesn't happen by itself where it lies between memory still in use.
    /// Takes a few milliseconds, on another thread.</summary>
    public static void GiveBack()
    {
        if (OperatingSystem.IsLinux())
            Task.Run(static () =>
            {
                try { _ = Trim(0); }
                catch (EntryPointNotFoundException) { } // not every system's C library has this function
            });
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);
}
