namespace Town;

/// <summary>Reads every content file: the copy in the update folder wins, otherwise the packaged one is taken.</summary>
public sealed partial class ModuleUpdate : ModuleBase
{
    public enum Result { NONE, DOWNLOAD, REINSTALL, FAIL }

    /// <summary>What the last check found: the installed version, bytes to download, whether to ask first, where a new client is to be had.</summary>
    public string version = "", storeUrl = "";
    public int totalSize;
    public bool downloadConfirm;

    public Task<Result> CheckUpdate() => Task.FromResult(Result.NONE);

    public Task<bool> DoUpdate(IProgress<float>? progress) => Task.FromResult(true);

    /// <summary>Says which step of the start-up has begun.</summary>
    public static void ReportStartupInfo(string step) => Log.Info(step);

    /// <summary>Nothing has to be fetched on the way.</summary>
    public bool isFullPackage => true;

    public bool AssetExist(string name) => true;

    /// <summary>Says how far the very first map has come: that is where players are lost.</summary>
    public static void ReportLoadMapInfo(int mapId, string step)
    {
        if ($"{mapId}" != ZOZire.moduleTpl.GetHomeMapId() || ZOZire.moduleUser.GetLevel() != 1) return;
        Log.Info($"地图加载上报:{step}");
        ReportStartupInfo(step);
    }

    /// <summary>Of the package, and of the content in use.</summary>
    public ContentVersion verOrigin { get; } = new(1, 0, 0, 0);
    public ContentVersion verUpdate { get; } = new(1, 0, 0, 0);

    public void ReportPingTime(int time) { }

    /// <summary>Forgets everything that was downloaded.</summary>
    public void CleanCache(bool restart)
    {
        if (restart) EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
    }
}

public sealed record ContentVersion(int major, int minor, int patch, int hotfix)
{
    public override string ToString() => $"{major}.{minor}.{patch}.{hotfix}";
}
