namespace Town;

// The chests for playing time. Every day they open one after the other while the player stays in the game.
public partial class ModuleUser
{
    List<TplGiftOnline>? _giftOnlineTpls;

    /// <summary>The server's time from which playing time counts; 0 while there are no gifts.</summary>
    int _giftBaseTime;
    float elapsed;

    public static int GIFT_ONLINE_LEVEL => Settings.GiftOnlineLevel;

    public List<TplGiftOnline> giftOnlineTpls => _giftOnlineTpls ??= moduleTpl.GetAllGiftOnlineTpls();

    /// <summary>The server's time at which each stage is reached.</summary>
    public List<int> giftOnlineTimes { get; private set; } = [];

    public int giftOnlineCurStage { get; private set; }

    public bool IsGiftOnlineOpen() => account is not null && account.level >= GIFT_ONLINE_LEVEL;

    public void InitOnlineTimeReward(int baseTime)
    {
        if (!IsGiftOnlineOpen()) return;
        _giftBaseTime = baseTime;
        int end = baseTime - account!.onlineGiftTime;
        giftOnlineTimes = [.. giftOnlineTpls.Select(stage => end += stage.duration)];
        UpdateOnlineTimeRewardCurStage();
        DispatchEvent(EVENT_GIFTONLINE_UPDATE);
    }

    /// <summary>Sets the current stage: the first that isn't reached yet, or the last of all.</summary>
    void UpdateOnlineTimeRewardCurStage()
    {
        int now = Now, next = giftOnlineTimes.FindIndex(end => end > now);
        if (giftOnlineTimes.Count > 0) giftOnlineCurStage = next < 0 ? giftOnlineTimes.Count - 1 : next;
    }

    /// <summary>Checks once a second whether the next stage has begun.</summary>
    void UpdateOnlineGifts()
    {
        if (_giftBaseTime == 0 || (elapsed += Clock.Delta) < 1) return;
        elapsed %= 1;
        if (giftOnlineCurStage + 1 >= giftOnlineTpls.Count || Now < GetOnlineTimeRewardRefreshTime(giftOnlineCurStage)) return;
        UpdateOnlineTimeRewardCurStage();
        DispatchEvent(EVENT_GIFTONLINE_UPDATE);
    }

    /// <returns>One of QMConfig.GIFT_ONLINE_STATUS_*.</returns>
    public int GetOnlineTimeRewardStatus(int index)
    {
        if (index < 0 || index >= giftOnlineTimes.Count || Now < giftOnlineTimes[index]) return QMConfig.GIFT_ONLINE_STATUS_UNDONE;
        return IsOnlineTimeRewardClaimed(giftOnlineTpls[index].id.ToInt())
            ? QMConfig.GIFT_ONLINE_STATUS_CLAIMED : QMConfig.GIFT_ONLINE_STATUS_CANCLAIM;
    }

    public bool CanClaimAnyOnlineTimeReward() =>
        Enumerable.Range(0, giftOnlineTpls.Count).Any(index => GetOnlineTimeRewardStatus(index) == QMConfig.GIFT_ONLINE_STATUS_CANCLAIM);

    public bool IsOnlineTimeRewardClaimed(int id) => account is not null && (account.onlineGiftId & (1 << id)) != 0;

    public bool AllOnlineTimeRewardClaimed() => giftOnlineTpls.TrueForAll(gift => IsOnlineTimeRewardClaimed(gift.id.ToInt()));

    public int GetOnlineTimeRewardRefreshTime(int index) => index >= 0 && index < giftOnlineTimes.Count ? giftOnlineTimes[index] : 0;

    public string[]? GetCurStageChestIcon() =>
        giftOnlineCurStage < giftOnlineTpls.Count ? giftOnlineTpls[giftOnlineCurStage].chestIcon : null;

    /// <summary>How much of a stage is over, 0 to 1.</summary>
    public float GetSliderValueForStage(int stage)
    {
        float duration = Math.Max(1, giftOnlineTpls[stage].duration);
        return 1 - Math.Clamp(GetOnlineTimeRewardRefreshTime(stage) - Now, 0, duration) / duration;
    }

    /// <summary>How much of all stages is over, 0 to 1; -1 when there is nothing left to wait for.</summary>
    public float GetSliderValueForTotalProgress()
    {
        float mean = giftOnlineTpls.Count == 0 ? 1 : Enumerable.Range(0, giftOnlineTpls.Count).Average(GetSliderValueForStage);
        return mean >= 1 ? -1 : mean;
    }

    /// <summary>Claims a chest. Further taps do nothing until the answer has arrived.</summary>
    public async Task<bool> GetGiftOnline(string giftId, int extraReward)
    {
        if (IsOnlineTimeRewardClaimed(giftId.ToInt())) return false;
        if (moduleNet.IsWaiting<ReqGetGiftOnline>(ask => ask.giftId == giftId)) return false;
        if (await moduleNet.DoOnceAsync(new ReqGetGiftOnline(giftId, extraReward)) is not { } reply) return false;
        account?.onlineGiftId = reply.onlineGiftId ?? account.onlineGiftId | 1 << giftId.ToInt();
        DispatchEvent(EVENT_GIFTONLINE_UPDATE);
        return true;
    }
}
