/*
 * Explains one special item or, for an empty id, the stars, with an animated character beside the
 * text. Both cases share the character and backgrounds, so SetData brings everything to rest,
 * shows one of the two panels and then starts the animation. OnShow and OnHide reset the nodes
 * too, so that an animation cut off halfway leaves no trace.
 */
namespace Town;

/// <summary>A character explains a special thing, or the stars.</summary>
public sealed class SpecialItemDetailsView : LayoutBase
{
    public Node obj_itemData, obj_starData, bg_little, bg_middle, mask;
    public Text lbl_item_name, lbl_item_desc, lbl_item_firstTime;
    public Picture item_icon;
    public Node actor_icon;

    /// <param name="itemId">Empty for the stars.</param>
    public static void Show(string itemId) => Open<SpecialItemDetailsView>(view => view.SetData(itemId));

    public override void OnShow() => Reset();

    public override void OnHide()
    {
        StopAllRoutines();
        Reset();
    }

    void Reset() => Explainer.Rest(actor_icon, bg_little, bg_middle, obj_itemData, obj_starData);

    void SetData(string itemId)
    {
        // Stopped before the reset, as a routine that is still running could move the nodes again
        // afterwards.
        StopAllRoutines();
        Reset();
        bool isItem = itemId != "";
        if (isItem && moduleTpl.GetSpecialItemTpl(itemId) is { } row)
        {
            lbl_item_name.Value = UtilsFunc.I18n(row.nameId);
            lbl_item_desc.Value = UtilsFunc.I18n(row.desc);
            lbl_item_firstTime.Value = UtilsFunc.GetDateStringForCurLang(moduleItem.GetSpecialItem(itemId).firstTime, "G");
            item_icon.SetTexture(row.icon);
        }
        obj_itemData.SetActive(isItem);
        obj_starData.SetActive(!isItem);
        StartRoutine(Explainer.LeanIn(actor_icon, bg_little, bg_middle, isItem ? obj_itemData : obj_starData));
    }
}
