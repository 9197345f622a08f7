namespace Town;

/// <summary>One badge, large and alone, to be turned with a finger. All other windows are away meanwhile.</summary>
public sealed class AccountBadgeShowView : LayoutBase
{
    public Image mask, img_badge;
    public DragRotateItem item;
    public Text txt_name, txt_desc, txt_time;
    public float fade_in_time = 0.35f, fade_out_time = 0.2f;

    /// <param name="otherUnlockTime">When another player earned it; 0: nobody knows.</param>
    public static void Show(string badgeId, bool isSelf, int otherUnlockTime) => Open<AccountBadgeShowView>(view => view.Refresh(badgeId, isSelf, otherUnlockTime));

    public override void OnShow()
    {
        GUIManager.Instance.SetLayoutsTempShowStatus(false, [GUIManager.Instance.MainMenuType, type, LayoutType.OtherMainMenuView, LayoutType.SlotView]);
        item.Node.LocalAngles = Vector3.Zero;
        item.Reset();
        item.Node.LocalScale = new(0.1f);
        item.Node.Scale(1, fade_in_time);
        mask.Color = mask.Color with { A = 0 };
        mask.Fade(1, fade_in_time);
        before_hide_func = hide =>
        {
            item.Node.Scale(0, fade_out_time);
            mask.Fade(0, fade_out_time).OnEnd(hide);
        };
        Listen(EventConfig.EVENT_ESCAPE, EventEscape);
    }

    public override void OnHide() => GUIManager.Instance.SetLayoutsTempShowStatus(true, []);

    void EventEscape(object?[] param) => Hide();

    void Refresh(string badgeId, bool isSelf, int otherUnlockTime)
    {
        if (ZOZire.moduleTpl.GetAccountBadgeTpl(badgeId) is not { } tpl)
        {
            Hide();
            return;
        }
        item.Enabled = img_badge.GetOrAddComponent<SetMetallicMaterial>().Enabled = !SettingManager.Instance.IsSpeedModeOn;
        img_badge.SetTexture(tpl.icon);
        (txt_name.Value, txt_desc.Value) = (UtilsFunc.I18n(tpl.nameId), UtilsFunc.I18n(tpl.unlockDescId));
        bool isLocked = isSelf && !ZOZire.moduleUser.IsAccountBadgeUnlock(badgeId);
        AccountBadgeView.Dim(img_badge, isLocked);
        int time = isSelf ? ZOZire.moduleUser.GetAccountBadgeData(badgeId)?.unlockTime ?? 0 : otherUnlockTime;
        txt_time.Value = isLocked ? UtilsFunc.I18n("ui.guild.badge.locked") : time != 0 ? UtilsFunc.I18n("ui.guild.badge.unlocktime", UtilsFunc.GetDateStringForCurLang(time, "d")) : "";
    }
}
