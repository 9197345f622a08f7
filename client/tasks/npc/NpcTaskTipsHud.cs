/*
 * Show hooks up the tap and the news; with each piece of news _RefreshShow reads the wish again
 * and picks the part to show. Update keeps the time current as long as _needCount is set.
 */
namespace Town;

/// <summary>The bubble over somebody with a wish: first it says that there is one, then how long they still wait.</summary>
public sealed class NpcTaskTipsHud : ListeningComponent
{
    public Node BtnClick, NewPart, CountPart;
    public Text CountText;

    int _endTime;
    bool _needCount;

    public void Show()
    {
        BtnClick.OnTap(moduleTask.OpenWish);
        Listen(moduleTask, ModuleTask.EVENT_TASKNPC_UPDATE, _RefreshShow);
        _RefreshShow();
        Node.SetActive(true);
    }

    void _RefreshShow()
    {
        if (moduleTask.GetNpcTaskData() is not { } wish) return;
        bool isNew = wish.status == RespCommon.NPCTaskData.OFFERED;
        NewPart.SetActive(isNew);
        CountPart.SetActive(!isNew);
        _endTime = wish.endTime;
        _needCount = !isNew;
        RefreshTimeText();
    }

    public void RefreshTimeText()
    {
        if (!_needCount) return;
        int left = _endTime - Now;
        CountText.Value = left > 0 ? UtilsFunc.formatH2M2S2Timer(left) : "";
        // At zero the text is emptied once and the flag falls, so later frames do nothing until
        // news of a running wish sets it again.
        _needCount = left > 0;
    }

    protected override void Update() => RefreshTimeText();
}
