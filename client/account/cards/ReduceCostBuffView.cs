/*
 * Counts down one active buff and hides itself when that ends. SetData stores the buff in
 * _curBuff, and Update reads it to redraw the time left; a buff event also hides the window once
 * the buff is no longer active.
 */
namespace Town;

/// <summary>Says what makes clearing cheaper at present, and for how long.</summary>
public sealed class ReduceCostBuffView : LayoutBase
{
    public Node mask, btnConfirm, btnClose;
    public Text lblTitle, lblDesc, lblTime;
    public Image imgBuff;

    RespCommon.Buff? _curBuff;

    public static void Show(string tplId) => Open<ReduceCostBuffView>(view => view.SetData(tplId));

    protected override void OnCreated() => btnConfirm.OnTap(Hide);

    public override void OnShow() => Listen(moduleUser, ModuleUser.EVENT_BUFF_UPDATE, OnBuffUpdate);

    public void SetData(string tplId)
    {
        _curBuff = moduleUser.IsBuffActive(tplId) ? moduleUser.GetBuffData(tplId) : null;
        if (_curBuff?.tpl is not { } row)
        {
            Hide();
            return;
        }
        lblTitle.Value = UtilsFunc.I18n(row.nameId);
        lblDesc.Value = UtilsFunc.I18n(row.desc, row.mineStaminaDiscount);
        // Any other number of entries leaves the picture as it is.
        if (row.bg.Length == 2) imgBuff.SetTexture(row.bg);
        Update();
    }

    protected override void Update()
    {
        if (_curBuff is not { } buff) return;
        // Zero left already counts as expired: an endTime of 100 ends when Now is 100.
        int left = buff.endTime - Now;
        if (left > 0)
        {
            lblTime.Value = UtilsFunc.formatH2M2S2Timer(left);
            return;
        }
        lblTime.Value = UtilsFunc.I18n("ui.expired.tips");
        // Cleared before reporting, so a further Update returns at once and doesn't report the
        // same end again.
        _curBuff = null;
        moduleUser.ReportBuffChanges(buff.tplId);
        Hide();
    }

    void OnBuffUpdate()
    {
        if (_curBuff is null || !moduleUser.IsBuffActive(_curBuff.tplId)) Hide();
    }
}
