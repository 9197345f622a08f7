/*
 * Builds the model name from the object's kind, table row, style and cooldown, and swaps a live
 * object between its two models. SetSimpleShow sets is_simple before it asks GetResName, since
 * that flag picks the resource name. SetModelName then calls Arrived, which puts visibility and
 * fog style back on the model.
 */
namespace Town;

// Which model the object has now.
public partial class BaseGameObjectData
{
    /// <summary>Its name in the player's language.</summary>
    public string DisplayName => UtilsFunc.I18n(type switch
    {
        OBJECT_TYPE.RESOURCE => moduleTpl.GetMapResourceTpl(resource_id)?.nameId,
        OBJECT_TYPE.BUILD => moduleTpl.GetMapBuildingTpl(resource_id)?.nameId,
        OBJECT_TYPE.CHEST => moduleTpl.GetMapChestTpl(resource_id)?.nameId,
        OBJECT_TYPE.ACTOR => moduleTpl.GetNPCTpl(resource_id)?.nameId,
        _ => null
    } ?? "");

    /// <summary>
    /// A building without a config row falls through to the empty name.
    /// </summary>
    public string GetResName() => type switch
    {
        OBJECT_TYPE.RESOURCE => ResourceResName(),
        OBJECT_TYPE.BUILD when MapBuildingConfig.GetRow(resource_id) is { } row =>
            ForBuildingsAttribute.KindOf(row.type).GetModelName(this, row),
        OBJECT_TYPE.CHEST => Appearance?.resName ?? "",
        OBJECT_TYPE.ACTOR => moduleDressUp.GetResNameByNPCId($"{resource_id}"),
        _ => ""
    };

    string ResourceResName()
    {
        if (moduleTpl.GetMapResourceTpl(resource_id) is not { } row) return "";
        string name = is_simple && row.simpleResName != "" ? row.simpleResName : row.resName;
        // The style suffix precedes the cooldown one: "tree" in style 2 gives "tree_style2_1"
        // while cd_time lies ahead.
        if (style != 0) name += $"_style{style}";
        return Now < cd_time ? name + "_1" : name;
    }

    public bool IsSimpleShow() => is_simple;

    /// <summary>Switches between its full and its plain model.</summary>
    public void SetSimpleShow(bool simple)
    {
        // Without a live object the flag stays as it was.
        if (simple == is_simple || mBaseGameObject is not { } live) return;
        is_simple = simple;
        bool isBuilding = type == OBJECT_TYPE.BUILD && !live.IsBomb();
        // Must precede SetModelName, which returns the current model to the pool.
        if (isBuilding && simple) KeepAnimations(live, keeps: true);
        var fog = GetFogGridType();
        // Under full fog only the flag changes.
        if (fog != FogGridType.Full) live.SetModelName(GetResName(), Arrived);

        void Arrived(BaseGameObject? shown)
        {
            if (shown is null) return;
            if (isBuilding && !simple) KeepAnimations(shown, keeps: false);
            shown.SetHideModel(shown.IsHideModel());
            // A newly arrived model has just been painted NORMAL or HIGHLIGHTED, so half fog must
            // be applied again.
            shown.SetRenderStyle(fog == FogGridType.Half && resource_id != BagDataManager.BOMB_BUILD_ID
                ? OBJ_RENDER_STYLE.TRANSPARENT
                : OBJ_RENDER_STYLE.NORMAL);
        }

        // Animations go on where they stopped once the full model is back.
        static void KeepAnimations(BaseGameObject live, bool keeps)
        {
            foreach (var animator in live.current_child_obj.OrNull()?.All<Animator>(inactiveToo: true) ?? []) animator.KeepState = keeps;
        }
    }
}
