/*
 * Shows the haul in two steps: first the sum without the multiplier, then, if there is one, the
 * badge flies into it and the number runs up to the full sum. SetData starts the panel and the
 * first count, Arrive follows when the panel is in place, and Multiply leads to UpdateResult.
 * Input is released at the end of whichever path is taken. Each way of closing goes through Leave.
 */
namespace Town;

/// <summary>What an attack or a raid has brought. Closing it leads back to the machine.</summary>
public sealed class SlotAttackResultView : LayoutBase
{
    const float SLIDE = 0.6f, COUNT = 1;

    public Node mask, btn_confirm, panel;
    public Text lbl_desc, lbl_result, lbl_multiplier;

    /// <summary>The multiplier of the spin, which flies into the sum.</summary>
    public AlphaGroup obj_multiplier;
    public Node init_pos;
    public Picture img_cash;

    Sequence? seq_multiplier;
    long _result;
    int _multiplier;

    RunningNumber Result => RunningNumber.Of(lbl_result);

    public static void Show(int type, long result) => Open<SlotAttackResultView>(view => view.SetData(type, result));

    [Sample("haul")]
    static void ShowAny() => Show(SlotMapView.RAID, 4000);

    public override void OnShow()
    {
        mask.OnTap(Leave);
        btn_confirm.OnTap(Leave);
    }

    /// <summary>
    /// SetData reads the target's name for the text, so the target may be cleared only when the
    /// window goes.
    /// </summary>
    public override void OnHide() => moduleSlot.ClearTargetData();

    protected override void CloseByHand() => Leave();

    static void Leave() => ModuleSlot.SwapWindows(static () =>
    {
        GUIManager.Instance.HideLayout(LayoutType.SlotAttackResultView);
        GUIManager.Instance.HideLayout(LayoutType.SlotMapView);
        SlotView.Show();
    });

    public void SetData(int type, long result)
    {
        _result = result;
        // At least 1, as the sum is divided by it below.
        _multiplier = Math.Max(1, moduleSlot.GetMultiplier());
        img_cash.SetTexture(moduleSlot.GetSymbolIcon(QMConfig.SLOT_SYMBOL_MONEY));
        lbl_desc.Value = UtilsFunc.I18n(type == SlotMapView.ATTACK ? "ui.slot.result.attack" : "ui.slot.result.steal",
            moduleSlot.GetCurTargetData()?.name ?? "");
        lbl_multiplier.Value = UtilsFunc.I18n("ui.slot.multiplier", _multiplier);
        // A flight leaves the badge transparent and at no size, so it is stopped and put back
        // before the window is used again.
        seq_multiplier?.Kill();
        Tweens.Kill(obj_multiplier.Node);
        obj_multiplier.Alpha = _multiplier > 1 ? 1 : 0;
        obj_multiplier.Node.LocalScale = Vector3.One;
        obj_multiplier.Node.Position = init_pos.Position;
        EdgePanel.Of(panel).Hide().Come().OnComplete(() => Arrive(type));
        Result.Set(0);
        // With 4000 and a multiplier of 2 this counts to 2000, and UpdateResult goes on to 4000.
        // The division drops a remainder, but the second run aims at _result itself, so the final
        // sum is exact.
        Result.RunTo(_result / _multiplier, COUNT);
    }

    void Arrive(int type)
    {
        // Without a multiplier there is no second count to wait for, so input is released here.
        if (_multiplier > 1) Multiply();
        else ModuleSlot.IsBlockingInput = false;
        if (moduleSlot.IsPlayingGuide())
            moduleSlot.DispatchEvent(type == SlotMapView.ATTACK
                ? ModuleSlot.EVENT_STORY_ATTACK_FINISH : ModuleSlot.EVENT_STORY_STEAL_FINISH);
    }

    void Multiply()
    {
        var badge = obj_multiplier.Node;
        seq_multiplier = Tweens.Sequence(badge);
        // The badge rests for 0.6 s, flies until 1.2 s, and the sum is punched just as it lands.
        seq_multiplier.Insert(SLIDE, badge.Move(lbl_result.Node.Position, SLIDE));
        seq_multiplier.Insert(SLIDE, badge.Scale(0, SLIDE).SetEase(Ease.InCubic));
        seq_multiplier.Insert(SLIDE, obj_multiplier.Fade(0, 0.4f).SetEase(Ease.InCubic));
        seq_multiplier.Insert(2 * SLIDE, lbl_result.Node.PunchScale(new(0.2f), 0.1f, vibrato: 1, elasticity: 0));
        seq_multiplier.OnComplete(() =>
        {
            SoundManager.Instance.PlayEffect("slot_common_add");
            UpdateResult();
        });
    }

    public void UpdateResult() => Result.RunTo(_result, COUNT).OnComplete(static () => ModuleSlot.IsBlockingInput = false);
}
