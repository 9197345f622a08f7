using System.Runtime.InteropServices;

namespace Town.Engine;

/// <summary>The memory of pictures, sounds and fonts, which the collector doesn't look after.</summary>
public static partial class Memory
{
    /// <summary>What they leave lies between what is still there: the system has it back only when somebody asks. Takes some thousandths of
    /// a second, beside the game.</summary>
    public static void GiveBack()
    {
        if (OperatingSystem.IsLinux())
            Task.Run(static () =>
            {
                try { _ = Trim(0); }
                catch (EntryPointNotFoundException) { } // not every system's library keeps some
            });
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);
}
