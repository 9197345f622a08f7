namespace Town;

/// <summary>Reads every content file: the copy in the update folder wins, otherwise the packaged one is taken.</summary>
public sealed partial class ModuleUpdate : ModuleBase
{
    /// <summary>Says which step of the start-up has begun.</summary>
    public static void ReportStartupInfo(string step) => Log.Info(step);
}
