using static Town.RespCommon;

namespace Town;

// Arrows to what waits for the player out of sight: requests of others, and chests that they share. Chests come first.
public partial class GuildChatView
{
    int _prevReq = -1, _nextReq = -1, _prevChest = -1, _nextChest = -1;

    /// <summary>Shows or hides the arrows, but not while the list moves.</summary>
    void _RefreshFlags()
    {
        _lastCheckTime = Clock.RealSeconds;
        if (_chatMsgs.Count > 0 && scrollChat.Velocity.Length() > 1) return;
        var (first, last) = _chatMsgs.Count > 0 ? scrollChat.InSight : (-1, -1);
        (_prevChest, _nextChest) = Nearest(first, last, IsClaimable);
        (_prevReq, _nextReq) = Nearest(first, last, IsOpen);
        imageUpChest.SetActive(_prevChest >= 0);
        imageDownChest.SetActive(_nextChest >= 0);
        imageUp.SetActive(_prevReq >= 0 && _prevChest < 0);
        imageDown.SetActive(_nextReq >= 0 && _nextChest < 0);
    }

    /// <summary>The nearest waiting row above or below; the other value is -1, and so are both while one is in sight.</summary>
    (int Before, int After) Nearest(int first, int last, Predicate<GuildChatItem> waits)
    {
        if (first < 0 || _chatMsgs.FindIndex(first, last - first + 1, waits) >= 0) return (-1, -1);
        int before = first > 0 ? _chatMsgs.FindLastIndex(first - 1, waits) : -1,
            after = last + 1 < _chatMsgs.Count ? _chatMsgs.FindIndex(last + 1, waits) : -1;
        return after >= 0 && (before < 0 || after - last < first - before) ? (-1, after) : (before, -1);
    }

    static bool IsOpen(GuildChatItem item) =>
        (item.IsResReq && item.resReq!.playerId != moduleUser.userId && item.resReq.IsOpen())
        || (item.IsExBoard && item.exBoard!.playerId != moduleUser.userId);

    static bool IsClaimable(GuildChatItem item)
    {
        if (!item.IsSharedChest) return false;
        var shared = item.sharedChest!;
        if (shared.playerId == moduleUser.userId || moduleHomeEvent.IsSharedChestClaimed(shared.chestId)) return false;
        if (moduleHomeEvent.FindSharedChest(shared) is not { } chest || Now >= chest.expireTime) return false;
        bool hasFreePart = chest.rewardInfoList?.Exists(static slot => string.IsNullOrEmpty(slot.playerId)) ?? false;
        return hasFreePart && moduleTpl.GetHomeEventSharedChestTpl(chest.tplId) is { } row && !row.IsAtLimit();
    }

    void JumpTo(int row)
    {
        if (row >= 0 && row < scrollChat.Count) scrollChat.ScrollTo(row, SPEED);
    }
}
