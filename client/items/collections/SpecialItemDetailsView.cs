using System.Collections;

namespace Town;

/// <summary>Somebody who knows tells about a special thing, or about the stars.</summary>
public sealed class SpecialItemDetailsView : LayoutBase
{
    const float ACTOR_X = 850;

    public Node obj_itemData, obj_starData, bg_little, bg_middle, mask;
    public Text lbl_item_name, lbl_item_desc, lbl_item_firstTime;
    public Picture item_icon;
    public Node actor_icon;

    /// <param name="itemId">Empty: the stars are explained.</param>
    public static void Show(string itemId) => Open<SpecialItemDetailsView>(view => view.SetData(itemId));

    public override void OnShow() => Reset();

    public override void OnHide()
    {
        StopAllRoutines();
        Reset();
    }

    void Reset()
    {
        foreach (var part in new[] { actor_icon, obj_itemData, obj_starData, bg_little, bg_middle }) Tweens.Kill(part);
        actor_icon.LocalPosition = default;
        obj_itemData.LocalScale = obj_starData.LocalScale = bg_little.LocalScale = bg_middle.LocalScale = default;
    }

    void SetData(string itemId)
    {
        StopAllRoutines();
        Reset();
        StartRoutine(Present(itemId));
    }

    IEnumerator Present(string itemId)
    {
        bool isItem = itemId != "";
        if (isItem && ZOZire.moduleTpl.GetSpecialItemTpl(itemId) is { } row)
        {
            (lbl_item_name.Value, lbl_item_desc.Value) = (UtilsFunc.I18n(row.nameId), UtilsFunc.I18n(row.desc));
            lbl_item_firstTime.Value = UtilsFunc.GetDateStringForCurLang(ZOZire.moduleItem.GetSpecialItem(itemId).firstTime, "G");
            item_icon.SetTexture(row.icon);
        }
        actor_icon.LocalMoveX(ACTOR_X, 0.3f);
        yield return Wait.Seconds(0.2f);
        bg_little.Scale(1, 0.2f);
        yield return Wait.Seconds(0.1f);
        bg_middle.Scale(1, 0.2f);
        yield return Wait.Seconds(0.1f);
        obj_itemData.SetActive(isItem);
        obj_starData.SetActive(!isItem);
        (isItem ? obj_itemData : obj_starData).Scale(1, 0.3f);
    }
}
