/*
 * Serves both badges and faces with one layout: SetData turns on the half that fits the kind and
 * fills it from the template row. The button for using the prize hands its request to HideAfter,
 * while btn_ok just hides the window.
 */
namespace Town;

/// <summary>Shows a face or badge that the player has just earned, and offers to use it at once.</summary>
public sealed class AccountInfoUnlockView : LayoutBase
{
    public Node mask, obj_badge, obj_icon, btn_setbadge, btn_seticon, btn_ok;
    public Image image_badge, image_icon;
    public Text lbl_title, lbl_unlock_desc;

    /// <param name="kind">1 a badge, 2 a face.</param>
    public static void Show(int kind, string id) => Open<AccountInfoUnlockView>(view => view.SetData(kind, id), about: id);

    protected override void OnCreated() => btn_ok.OnTap(Hide);

    void SetData(int kind, string id)
    {
        bool isBadge = kind == QMConfig.ACCOUNT_UNLOCK_TYPE_BADGE;
        obj_badge.SetActive(isBadge);
        btn_setbadge.SetActive(isBadge);
        obj_icon.SetActive(!isBadge);
        btn_seticon.SetActive(!isBadge);
        var badge = moduleTpl.GetAccountBadgeTpl(id);
        var icon = moduleTpl.GetAccountIconTpl(id);
        if (isBadge) image_badge.SetTexture(badge?.icon);
        else image_icon.SetTexture(icon?.icon);
        string kindOf = isBadge ? "badge" : "icon";
        lbl_title.Value = UtilsFunc.I18n($"ui.{kindOf}.unlock");
        // An id without a template row leaves the name null, so an empty key is passed instead.
        lbl_unlock_desc.Value = UtilsFunc.I18n($"ui.{kindOf}.unlock.desc", UtilsFunc.I18n((isBadge ? badge?.nameId : icon?.nameId) ?? ""));
        btn_setbadge.OnTap(() => HideAfter(AccountBadgeView.Toggle(id)));
        // The face already worn needs no request, so a finished task goes to HideAfter instead.
        btn_seticon.OnTap(() =>
            HideAfter(id == moduleUser.GetCurrentAccountIconTpl()?.id ? Task.CompletedTask : moduleUser.SetAccountIcon(id)));
    }
}
