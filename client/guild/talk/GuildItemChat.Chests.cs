/*
 * Draws a shared chest in the chat, answers its button and decides whether the player has reached
 * the daily limit. ShowBody calls ShowChest for a new message and again when the chest's update
 * event arrives, which brings back a message hidden while its data was awaited. GoToChest looks
 * the chest up afresh at the tap, since it may have been claimed or have expired meanwhile.
 */
using static Town.RespCommon;

namespace Town;

// A chest that a member shares.
public partial class GuildItemChat
{
    void ShowChest(GuildChatDataSharedChest shared)
    {
        bool isSelf = shared.playerId == Self, isComing = moduleHomeEvent.IsWaitingForChestData(shared.playerId, shared.chestId);
        // Set in both directions, so that the redraw after the data arrives makes the message
        // visible again.
        Node.SetActive(!isComing);
        if (isComing) return;
        var chest = moduleHomeEvent.FindSharedChest(shared);
        // The claimed test spares the player's own chest, which goes only when its data is gone.
        if ((!isSelf && moduleHomeEvent.IsSharedChestClaimed(shared.chestId)) || chest is null)
        {
            moduleGuild.RemoveChatMsg(_item!);
            return;
        }
        var row = moduleTpl.GetHomeEventSharedChestTpl(chest.tplId);
        var slots = chest.rewardInfoList ?? [];
        int claimed = slots.Count(static slot => !string.IsNullOrEmpty(slot.playerId));
        panelSharedChest.SetActive(true);
        // 2 of 5 slots give 0.4; the minimum of 1 makes an empty list 0 instead of a division by
        // zero.
        sliderSharedChest.Value = claimed / MathF.Max(1, slots.Count);
        txtNumSharedChest.Value = $"{claimed}/{slots.Count}";
        txtSharedChest.Value = row is null ? "" : UtilsFunc.I18n("ui.sharedchest.chat.desc", UtilsFunc.I18n(row.nameId));
        btnSharedChestGoto.Grey(isSelf || row?.IsAtLimit() == true);
    }

    void GoToChest()
    {
        var shared = _item!.sharedChest!;
        bool isSelf = shared.playerId == Self;
        var chest = moduleHomeEvent.FindSharedChest(shared);
        // Order matters: claimed, missing or expired chests lose their message, while an own chest
        // or a reached limit only brings a tip.
        if (isSelf && chest is not null) Tip("ui.sharedchest.tips.own");
        else if (!isSelf && moduleHomeEvent.IsSharedChestClaimed(shared.chestId)) Drop("button.received");
        else if (chest is null || Now >= chest.expireTime) Drop("ui.expired.tips");
        else if (moduleTpl.GetHomeEventSharedChestTpl(chest.tplId) is not { } row) return;
        else if (row.IsAtLimit()) Tip(row.isActivity != 0 ? "ui.sharedchest.tips.activitylimit" : "ui.sharedchest.tips.commonlimit");
        else Visit(shared.playerId);
    }

    void Drop(string why)
    {
        Tip(why);
        moduleGuild.RemoveChatMsg(_item!);
    }
}

/// <summary>
/// Activity chests and common ones have separate counts and limits. Without an account the answer
/// is false.
/// </summary>
public static class SharedChestExtension
{
    /// <summary>Whether the player has had as many chests of this kind today as they may.</summary>
    public static bool IsAtLimit(this TplHomeEventSharedChest row) => moduleUser.account is { } own && (row.isActivity != 0
        ? own.activitySharedChestCount >= ModuleHomeEvent.ACTIVITY_SHARED_CHEST_RECEIVE_LIMIT
        : own.commonSharedChestCount >= ModuleHomeEvent.COMMON_SHARED_CHEST_RECEIVE_LIMIT);
}
