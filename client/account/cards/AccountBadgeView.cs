/*
 * Lists the badges in a grid and explains the chosen one, _cur, beside it. OnShow builds _badges,
 * Refresh draws a cell for each, and ShowBadgeInfo sets _cur and fills the details. Wear passes
 * the choice to Toggle, which asks moduleUser to change it; EVENT_ACCOUNT_BADGE_UPDATE then
 * redraws the grid. The static helpers for schedules, dimming and bouncing are also used by other
 * badge and icon views.
 */
namespace Town;

/// <summary>All badges, including those that can still be earned. The one that was tapped is explained beside them,
/// and can be put on or taken off.</summary>
public sealed class AccountBadgeView : LayoutBase
{
    /// <summary>
    /// White with about 62% opacity, so the picture keeps its colours and only turns paler.
    /// </summary>
    static readonly Color Dimmed = Color.White with { A = 158 / 255f };

    public Node mask, btnClose, objInfo, btnSet, btnView, imgLocked;
    public GridView gvBadges;
    public Image imgBigIcon;
    public Text lblName, lblDesc, lblSet, lblStatus;

    List<TplAccountBadge> _badges = [];
    TplAccountBadge? _cur;

    /// <summary>
    /// With 2 badges worn and 3 places unlocked there is room; with 3 of 3 there isn't.
    /// </summary>
    static bool HasRoom => moduleUser.GetShowBadgeIdList().Count < moduleUser.GetUnlockMaxBadgeShowNum();

    public static void Show() => Open<AccountBadgeView>(static view => view.Refresh());

    protected override void OnCreated()
    {
        btnSet.OnTap(Wear);
        btnView.OnTap(() => AccountBadgeShowView.Show(_cur!.id, isSelf: true, 0));
    }

    public override void OnShow()
    {
        Listen(moduleUser, ModuleUser.EVENT_ACCOUNT_BADGE_UPDATE, Refresh);
        // Splits the badges into earned (true) and missing (false). A lookup gives an empty
        // sequence for an absent key, so a player with no badges needs no special case.
        var earned = moduleTpl.accountBadges.ToLookup(static tpl => moduleUser.IsAccountBadgeUnlock(tpl.id));
        // hide applies to missing badges only; one that was earned stays in the list.
        var missing = earned[false].Where(static tpl => tpl.hide == 0);
        // Missing badges of running events come first, then the earned ones, then missing ones
        // without an event. With A earned, B permanent but missing and C from a running event, the
        // order is C, A, B. A missing badge whose event has no schedule is left out.
        _badges =
        [
            .. missing.Where(static tpl => ScheduleOf(tpl.actId) is not null)
                .OrderBy(static tpl => ScheduleOf(tpl.actId)!.scheduleId, StringComparer.Ordinal),
            .. earned[true].OrderBy(static tpl => tpl.index),
            .. missing.Where(static tpl => tpl.actId == "").OrderBy(static tpl => tpl.index)
        ];
        objInfo.SetActive(_badges.Count > 0);
        if (_badges.Count > 0) ShowBadgeInfo(_badges[0]);
    }

    /// <summary>
    /// Updates just the countdown texts, which is cheaper than a Refresh of the whole grid.
    /// </summary>
    public override void UpdatePerSecond()
    {
        foreach (var cell in gvBadges.Node.All<AccountBadgeItem>()) cell.ShowTimeLeft();
    }

    /// <summary>Whether something can be earned now: always, or while its event runs.</summary>
    internal static bool IsOffered(int hide, string actId) => hide == 0 && (actId == "" || ScheduleOf(actId) is not null);

    internal static RespCommon.OperationScheduleData? ScheduleOf(string actId) =>
        actId == "" ? null : moduleActivity.GetOperationScheduleDataByActId(actId);

    internal static void Dim(Image badge, bool isLocked) => badge.Color = isLocked ? Dimmed : Color.White;

    /// <summary>
    /// Shrinks to 0.9, overshoots to 1.05 and ends at 1, so the cell is back at its normal size
    /// after 0.4 seconds.
    /// </summary>
    internal static void Bounce(Node cell) =>
        Tweens.Sequence(cell).Append(cell.Scale(0.9f, 0.15f)).Append(cell.Scale(1.05f, 0.1f)).Append(cell.Scale(1, 0.15f));

    /// <summary>Puts a badge on, or takes it off; says so when there is no room.</summary>
    internal static async Task Toggle(string badgeId)
    {
        // Taking a badge off needs no free place, so room matters only for putting one on.
        bool isWorn = moduleUser.GetAccountBadgeData(badgeId) is { isShow: 1 };
        if (isWorn || HasRoom) await moduleUser.SetAccountBadgeShow(badgeId, !isWorn);
        else GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n("ui.badge.maxshow"), "ui.badgeunlock.max", "FFFFFF");
    }

    /// <summary>
    /// The unused parameters let the same method serve as an event listener and be called without
    /// arguments.
    /// </summary>
    void Refresh(string name = "", params object?[] param) => gvBadges.Show<AccountBadgeItem>(_badges.Count, (cell, index) =>
    {
        var tpl = _badges[index];
        cell.SetData(tpl, isChosen: tpl == _cur);
        cell.Node.OnTap(() =>
        {
            Bounce(cell.Node);
            // Has to come before Refresh, which compares each badge with _cur to highlight the
            // chosen one.
            ShowBadgeInfo(tpl);
            Refresh();
        });
    });

    void ShowBadgeInfo(TplAccountBadge tpl)
    {
        _cur = tpl;
        moduleUser.CheckAccountBadge(tpl.id);
        bool isWorn = moduleUser.GetAccountBadgeData(tpl.id) is { isShow: 1 }, isMine = moduleUser.IsAccountBadgeUnlock(tpl.id);
        lblName.Value = UtilsFunc.I18n(tpl.nameId);
        lblDesc.Value = UtilsFunc.I18n(tpl.unlockDescId);
        lblSet.Value = UtilsFunc.I18n(isWorn ? "btn.badge.takeoff" : "btn.badge.takeon");
        imgBigIcon.SetTexture(tpl.icon);
        Dim(imgBigIcon, !isMine);
        // A worn badge can always be taken off. An earned one that isn't worn gets the button if
        // there is room and the status text if not; a missing one gets neither.
        btnSet.SetActive(isWorn || (isMine && HasRoom));
        lblStatus.Node.SetActive(isMine && !isWorn && !HasRoom);
        imgLocked.SetActive(!isMine);
    }

    async Task Wear()
    {
        if (_cur is not { } tpl || !moduleUser.IsAccountBadgeUnlock(tpl.id)) return;
        await Toggle(tpl.id);
        // While the request was running, the window may have closed or another badge may have been
        // tapped; the details are redrawn only if neither happened.
        if (isShow && _cur == tpl) ShowBadgeInfo(tpl);
    }
}

/// <summary>
/// One cell of the grid. SetData works out the end of the badge's event once, and ShowTimeLeft
/// turns it into text each second.
/// </summary>
public sealed class AccountBadgeItem : Component
{
    public Image icon;
    public Node isNew, select, isLock, highlight, obj_cd;
    public Text lbl_cd;

    /// <summary>
    /// End of the event in the same seconds as Now; 0 means that there is no countdown.
    /// </summary>
    int _endTime;

    public void SetData(TplAccountBadge tpl, bool isChosen)
    {
        var own = moduleUser.GetAccountBadgeData(tpl.id);
        bool isMine = moduleUser.IsAccountBadgeUnlock(tpl.id);
        icon.SetTexture(tpl.icon);
        AccountBadgeView.Dim(icon, !isMine);
        select.SetActive(own is { isShow: 1 });
        isNew.SetActive(own is { isNew: true });
        isLock.SetActive(!isMine);
        highlight.SetActive(isChosen);
        // An earned badge can't be missed any more, so it gets no countdown even while its event
        // runs.
        _endTime = isMine ? 0 : AccountBadgeView.ScheduleOf(tpl.actId)?.endTime ?? 0;
        obj_cd.SetActive(_endTime != 0);
        ShowTimeLeft();
    }

    public void ShowTimeLeft()
    {
        if (_endTime == 0) return;
        // With an end at 1000 and Now at 940, 60 seconds are left. From 0 downwards the text says
        // expired.
        int left = _endTime - Now;
        lbl_cd.Value = left > 0 ? UtilsFunc.formatH2M2S2Timer(left) : UtilsFunc.I18n("ui.mail.text.expired");
    }
}
