/*
 * Shows the painting stored from last time beside the new one and submits whichever the player
 * picks. SetData fills both sides, Choose keeps the picked index, and Ask confirms before Submit
 * sends it. That index is shared by the frames, the paintings and the tap handlers, so their order
 * must agree.
 */
namespace Town;

/// <summary>Only one kite can fly: the player chooses between last time's and the new one.</summary>
public sealed class TurkeyDrawReproductionView : LayoutBase
{
    const int NOTHING = -1;

    public Node mask;
    public Image btnYes;

    /// <summary>First the old kite, then the new one, each with a frame that marks it as chosen, and its reward.</summary>
    public TurkeyDrawRootItem[] roots;
    public Node[] objBgs;
    public CommonItem[] objRewards;

    string _tplId = "";
    string[] _contents = [];
    int _index = NOTHING;

    public static void Show(string content, string tplId) => Open<TurkeyDrawReproductionView>(view => view.SetData(content, tplId));

    protected override void OnCreated()
    {
        btnYes.OnTap(Ask);
        for (int i = 0; i < roots.Length; i++)
        {
            // The lambda captures the variable, not its value: without this copy both taps would
            // pass the final i, which is 2 for two kites.
            int index = i;
            roots[i].OnTap(() => Choose(index));
        }
    }

    public override void OnShow() => Listen(moduleTurkeyDraw, ModuleTurkeyDraw.EVENT_DATA_UPDATE, () =>
    {
        if (!moduleTurkeyDraw.CanSubmit(_tplId)) Hide();
    });

    void SetData(string content, string tplId)
    {
        _tplId = tplId;
        // Clears the choice first, so one from an earlier opening can't carry over.
        Choose(NOTHING);
        if (moduleTurkeyDraw.GetData(tplId) is not { } last || moduleTurkeyDraw.GetReward(tplId) is not { } reward)
        {
            Hide();
            return;
        }
        // Index 0 is the stored painting and 1 the new one, as Submit reads them.
        _contents = [last.data, content];
        foreach (var cell in objRewards) cell.SetData(reward, num_prefix: "x");
        for (int i = 0; i < roots.Length; i++) roots[i].SetData(tplId, _contents[i]);
    }

    void Choose(int index)
    {
        _index = index;
        btnYes.SetGreyColor(index == NOTHING);
        // NOTHING is -1 and matches no i, so it turns all frames off.
        for (int i = 0; i < objBgs.Length; i++) objBgs[i].SetActive(i == index);
    }

    void Ask()
    {
        if (_index == NOTHING)
            moduleView.ShowStaticTipsWithId("ui.turkeydraw.selectone.tips");
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.turkeydraw.selectone.desc"),
                funcOK: () => Submit().Forget());
    }

    async Task Submit()
    {
        // With nothing chosen, ElementAtOrDefault(-1) gives null and the method returns.
        if (_contents.ElementAtOrDefault(_index) is not { Length: > 0 } content
                || moduleActivity.GetCurMapScheduleId() is not { Length: > 0 } schedule)
            return;
        if (await HideIf(moduleTurkeyDraw.SubmitTurkeyDrawData(schedule, _tplId, content)))
            GUIManager.Instance.HideLayout(LayoutType.TurkeyDrawView);
    }
}
