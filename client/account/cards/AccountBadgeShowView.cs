/*
 * Explains a single badge. Show opens the window and passes its arguments to Refresh, which takes
 * the state and time from moduleUser for the player's own badge, and from the caller for someone
 * else's.
 */
namespace Town;

/// <summary>A badge, and how it is earned.</summary>
public sealed class AccountBadgeShowView : ShowpieceView
{
    public Image img_badge;
    public Text txt_name, txt_desc, txt_time;

    protected override LayoutType[] Staying => [LayoutType.OtherMainMenuView, LayoutType.SlotView];

    /// <param name="otherUnlockTime">When another player earned it; 0 if that is unknown.</param>
    public static void Show(string badgeId, bool isSelf, int otherUnlockTime) =>
        Open<AccountBadgeShowView>(view => view.Refresh(badgeId, isSelf, otherUnlockTime));

    void Refresh(string badgeId, bool isSelf, int otherUnlockTime)
    {
        // An id without a template leaves nothing to show, so the window closes again.
        if (moduleTpl.GetAccountBadgeTpl(badgeId) is not { } tpl)
        {
            Hide();
            return;
        }
        Shine(img_badge);
        img_badge.SetTexture(tpl.icon);
        txt_name.Value = UtilsFunc.I18n(tpl.nameId);
        txt_desc.Value = UtilsFunc.I18n(tpl.unlockDescId);
        // Only the player's own badge can appear locked; another player's is drawn as earned.
        bool isLocked = isSelf && !moduleUser.IsAccountBadgeUnlock(badgeId);
        AccountBadgeView.Dim(img_badge, isLocked);
        int time = isSelf ? moduleUser.GetAccountBadgeData(badgeId)?.unlockTime ?? 0 : otherUnlockTime;
        // Locked goes first, then a known date; a time of 0 leaves the line empty.
        txt_time.Value = isLocked ? UtilsFunc.I18n("ui.guild.badge.locked")
            : time != 0 ? UtilsFunc.I18n("ui.guild.badge.unlocktime", UtilsFunc.GetDateStringForCurLang(time, "d"))
            : "";
    }
}
