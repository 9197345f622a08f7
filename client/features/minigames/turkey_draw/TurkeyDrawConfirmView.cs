/*
 * Shows one painting, either to hand it in or only to view. Show passes its arguments to SetData,
 * which keeps them for Submit and hides the buttons and reward when nothing is to be confirmed. A
 * successful Submit closes the painting window too.
 */
namespace Town;

/// <summary>A painted kite, to be handed in for its reward or only to be looked at.</summary>
public sealed class TurkeyDrawConfirmView : LayoutBase
{
    public Node mask, objBtns, btnYes, btnNo, bgReward;
    public TurkeyDrawRootItem root;
    public CommonItem objReward;

    string _tplId = "", _content = "";
    bool _isConfirm;

    public override bool HideMainMenu => true;

    public static void Show(string content, string tplId, bool isConfirm) =>
        Open<TurkeyDrawConfirmView>(view => view.SetData(content, tplId, isConfirm));

    protected override void OnCreated()
    {
        btnNo.OnTap(Hide);
        btnYes.OnTap(Submit);
    }

    public override void OnShow() => Listen(moduleTurkeyDraw, ModuleTurkeyDraw.EVENT_DATA_UPDATE, () =>
    {
        // Only the confirming mode closes here; a kite shown just for viewing stays open even when
        // it can't be submitted.
        if (_isConfirm && !moduleTurkeyDraw.CanSubmit(_tplId)) Hide();
    });

    void SetData(string content, string tplId, bool isConfirm)
    {
        _content = content;
        _tplId = tplId;
        _isConfirm = isConfirm;
        objBtns.SetActive(isConfirm);
        bgReward.SetActive(isConfirm);
        if (isConfirm && moduleTpl.GetTurkeyDrawTpl(tplId) is { } row)
            objReward.SetData(new RewardItemData(row.rewardId, QMConfig.MAPITEM_TYPE_BUILD, 1), bindTips: true,
                tipsIsTop: true, "x");
        root.SetData(tplId, content);
    }

    async Task Submit()
    {
        // An empty painting or a map without a schedule id ends this before any request.
        if (_content == "" || moduleActivity.GetCurMapScheduleId() is not { Length: > 0 } schedule) return;
        if (await HideIf(moduleTurkeyDraw.SubmitTurkeyDrawData(schedule, _tplId, _content)))
            GUIManager.Instance.HideLayout(LayoutType.TurkeyDrawView);
    }
}
