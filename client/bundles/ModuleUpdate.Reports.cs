using System.Runtime.InteropServices;

namespace Town;

// Short reports that help to find out where players get stuck. The server switches them on for single devices.
public partial class ModuleUpdate
{
    int _startUpIndex;

    /// <summary>A random id that tells this machine from others, and says nothing else about it.</summary>
    static string MachineId
    {
        get
        {
            if (!Preferences.Has("machineId")) Preferences.Set("machineId", $"{Guid.NewGuid():N}");
            return Preferences.GetText("machineId");
        }
    }

    /// <summary>Reports which step of the start-up has begun. Steps are numbered even while reports are switched off.</summary>
    public static void ReportStartupInfo(string step)
    {
        string opt = $"{moduleUpdate._startUpIndex++:D2}_{step}";
        Log.Info(opt);
        moduleUpdate.DebugReport(opt, "");
    }

    public void ReportPingTime(int time) => DebugReport("pingTest", $"{time}");

    /// <summary>Reports how far the very first map has been loaded: this is where players give up.</summary>
    public static void ReportLoadMapInfo(int mapId, string step)
    {
        if ($"{mapId}" != moduleTpl.GetHomeMapId() || moduleUser.GetLevel() != 1) return;
        Log.Info($"地图加载上报:{step}");
        ReportStartupInfo(step);
    }

    public void DebugReport(string opt, string message)
    {
        if (Preferences.GetInt("clientdebug") != 1) return;
        moduleNet.PostsAsync(QMConfig.URLS_CLIENT_DEBUG, new
        {
            machineId = MachineId,
            opt,
            os = RuntimeInformation.OSDescription,
            user = moduleUser?.passport?.gId ?? "",
            accountId = moduleUser?.account?.gId ?? "",
            level = moduleUser?.account?.level ?? 0,
            sfrom = QMConfig.GAME_SFROM,
            message,
            version,
            verOrigin = $"{verOrigin}",
            device = RuntimeInformation.RuntimeIdentifier
        }).Forget();
    }
}
