/*
 * Lights one of three marks by the first parameter name in the chest's row; a missing row or any
 * other name falls back to the normal mark.
 */
namespace Town;

/// <summary>The mark on a chest: what opening it asks for.</summary>
public sealed class hud_chest_info : Component
{
    public Node obj_normal, obj_spirtual, obj_stone;

    public void SetData(int resourceId)
    {
        string kind = moduleTpl.GetMapChestParamTpl(resourceId)?.paraname1 ?? "";
        obj_spirtual.SetActive(kind == nameof(TplMapChestParam.addAwakeValue));
        obj_stone.SetActive(kind == nameof(TplMapChestParam.itemListCost));
        obj_normal.SetActive(kind is not (nameof(TplMapChestParam.addAwakeValue) or nameof(TplMapChestParam.itemListCost)));
    }
}
