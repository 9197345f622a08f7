/*
 * Adds a speaking character, her line about each result and a separate count of the tokens owned
 * to the shared wheel window. Show opens it and SetData finds the row for the building, then hands
 * over to Begin, which comes back through WriteCost and FillTurntable. The row must be in _tpl
 * before that, because FillTurntable reads it.
 */
namespace Town;

/// <summary>The window of the event wheel that plays for tokens (Granny's card table).
/// She has something to say about every result.</summary>
public sealed class GamblingTableTurntableView : ActivityTurntableWindow
{
    const float FADE = 0.2f;

    public GamblingTableTurntableItem turntable;
    public Picture img_character, img_cost;
    public AlphaGroup obj_tips;
    public Text txt_tips, txt_cost;

    TplGamblingTableTurntable _tpl;

    protected override ActivityTurntableItem Turntable => turntable;

    public static void Show(string mapId, string itemId, string resourceId) =>
        Open<GamblingTableTurntableView>(view => view.SetData(mapId, itemId, resourceId));

    void SetData(string mapId, string itemId, string resourceId)
    {
        if (moduleTpl.GetGamblingTableTurntableTpl(moduleTpl.GetMapBuildingParamTpl(resourceId)?.tplId) is not { } row)
        {
            Hide();
            return;
        }
        _tpl = row;
        img_cost.SetTexture(moduleTpl.GetItemTpl(row.itemId)?.icon);
        if (row.npcIcon.Length == 2) img_character.SetTexture(row.npcIcon);
        if (row.npcPos is [var x, var y]) img_character.Node.Rect.AnchoredPosition = new(x, y);
        Begin(mapId, itemId, row.itemId, row.costNum, row.rateList);
        // The window is used again, so a line from an earlier visit is hidden. A fade still
        // running would bring it back, so it is killed first.
        Tweens.Kill(obj_tips);
        obj_tips.Alpha = 0;
    }

    protected override void WriteCost()
    {
        txt_cost.Value = $"{Owned}";
        txt_spin_cost.Value = $"x{Cost}";
    }

    protected override void FillTurntable() => turntable.Refresh(_mapId, _itemId, _tpl.itemId, _tpl.libId, _curRate);

    protected override void Spin()
    {
        // Tested before the base call, which sets IsSpinning itself. A refused tap leaves the last
        // line standing.
        if (!IsSpinning && CanSpin) Fade(0);
        base.Spin();
    }

    protected override void OnSpinFinish()
    {
        // The result was saved when the server's reply came. A missing row or an empty npcDesc
        // fades the line out.
        if (moduleTpl.GetGamblingTableTurntableLibTpl(moduleActivityTurntable.GetLastResult(_mapId, _itemId)) is { npcDesc: not "" } card)
        {
            txt_tips.Value = UtilsFunc.I18n(card.npcDesc);
            Fade(1);
        }
        else Fade(0);
        base.OnSpinFinish();
    }

    void Fade(float alpha)
    {
        Tweens.Kill(obj_tips);
        obj_tips.Fade(alpha, FADE);
    }

    protected override bool TellsStory() => StoryDataManager.Instance.CheckGamblingTurntableStory(_tpl.id);
}
