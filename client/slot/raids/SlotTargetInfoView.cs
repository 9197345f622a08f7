/*
 * Slides in a card that names the owner of the fort, and slides it out before the window closes.
 * The view only moves the panel; SlotTargetItem fills the card from the module's current target,
 * so that must be set before SetData is called.
 */
namespace Town;

/// <summary>Says whose fort this is while the player decides where to aim or dig.</summary>
public sealed class SlotTargetInfoView : LayoutBase
{
    public Node panel;
    public SlotTargetItem item;

    public static void Show(int type) => Open<SlotTargetInfoView>(view => view.SetData(type));

    public override void OnShow()
    {
        EdgePanel.Of(panel).Hide();
        // The real hiding is passed in as an action and runs only when the panel has left.
        before_hide_func = hide => EdgePanel.Of(panel).Leave().OnEnd(hide);
    }

    public void SetData(int type)
    {
        item.SetData(type);
        EdgePanel.Of(panel).Hide().Come();
    }
}

/// <summary>The card with the owner of the fort.</summary>
public sealed class SlotTargetItem : Component
{
    /// <summary>
    /// Any of these parts may be missing from a card, and SetData passes over those that are.
    /// </summary>
    public Picture? icon, img_cash;
    public Text? txt_name, txt_cash, txt_multiplier;
    public Node? obj_cash, obj_multiplier, btn_revenge;

    protected override void OnCreated() => btn_revenge?.OnTap(SlotRevengeView.Show);

    public void SetData(int type)
    {
        // Without a target the card keeps what it showed before.
        if (moduleSlot.GetCurTargetData() is not { } target) return;
        bool isAttack = type == SlotMapView.ATTACK;
        int multiplier = moduleSlot.GetMultiplier();
        img_cash?.SetTexture(moduleSlot.GetSymbolIcon(QMConfig.SLOT_SYMBOL_MONEY));
        txt_name?.Value = UtilsFunc.I18n(isAttack ? "ui.slot.info.attack" : "ui.slot.info.steal", target.name);
        icon?.SetFace(target.icon);
        // Fields of 100, 0 and 250 show 350; the multiplier isn't included, and missing fields
        // count as 0.
        txt_cash?.Value = UtilsFunc.Number(target.fields?.Sum() ?? 0);
        obj_cash?.SetActive(!isAttack);
        obj_multiplier?.SetActive(multiplier > 1);
        txt_multiplier?.Value = UtilsFunc.I18n("ui.slot.multiplier", multiplier);
        btn_revenge?.SetActive(isAttack && !moduleSlot.IsPlayingGuide());
    }
}
