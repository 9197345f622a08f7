namespace Town;

// What items ask of features that are still being written. Whoever writes the real one deletes its line here.

public partial class ModuleAd
{
    public const string EVENT_AD_STATUS_UPDATE = "EVENT_AD_STATUS_UPDATE", EVENT_OFFER_WALL_UPDATE = "EVENT_OFFER_WALL_UPDATE";

    public bool CanWatch(string logic, string param) => false;

    public bool UsingTempAdWorker() => false;

    public bool IsAdEnabled(string logic) => false;

    public float GetBarValue(string logic) => 0;

    public string[] GetShowingAdParam(string logic) => [];

    public void ResetAdFunction(string logic) { }

    public void WatchAd(string logic, Action callback) { }

    public Task<bool> FinishWatchAdvertisement(string logic, string mapId, string itemId, string partitionId, string productGid, int index, string scheduleId) => Task.FromResult(false);

    public bool GetOfferWallNew(string placement) => false;

    public void SetOfferWallNew(string placement) { }

    public Task<bool> StartWatchOfferWall(string placement) => Task.FromResult(false);
}

public partial class ModulePayment
{
    public void HandleGemNotEnough() => PaymentView.Show(0, 0, 0);
}

public partial class ModuleActivity
{
    public RespCommon.OperationScheduleData? GetActivityGiftSignScheduleData() => null;
}

public partial class ModuleDreamStarPlate
{
    public bool IsGemUpgradeMaterial(string itemId) => false;
}

public partial class ModuleAchievement
{
    /// <summary>Whether the album of an event shows this building.</summary>
    public bool IsInAlbum(string actId, string buildingId) => false;
}

/// <summary>The greeting of an event's gift of the day.</summary>
public static class ActivityLoginRewardView
{
    public static void Show() { }
}

/// <summary>A new picture in the album.</summary>
public static class IllustrationActiveView
{
    public static void Show(string tplId, int num) { }
}

/// <summary>Pages of the past.</summary>
public static class MemoirView
{
    public static void Show(string id, Vector3 from = default, Vector3 to = default, bool posFromUI = false) { }
}

/// <summary>Stories to be seen again.</summary>
public static class StoryReviewView
{
    public static void Show(string reviewId, Action? callback, bool isStory, TplItem? item) { }
}

/// <summary>Pictures in pieces.</summary>
public static class PictureView
{
    public static void Show(string tplId, string buildingGid, bool showOnly) { }
}

/// <summary>A name for what everybody builds.</summary>
public static class UnionBuildNameView
{
    public static void Show(TplItem item, string gid) { }
}

/// <summary>The night sky on the player's profile.</summary>
public static class DreamStarPlateSetView
{
    public static void Show(int page) { }
}

public partial class ModuleProduct
{
    /// <summary>A helper who was hired for a while.</summary>
    public RespCommon.WorkerInfo? GetWorkerInfo(int workerNum) => null;
}

public partial class ModuleOtherUser
{
    public int staminaPotLevel => 1;
}
