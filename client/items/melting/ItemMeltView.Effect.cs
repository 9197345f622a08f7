/*
 * Plays the effect that a MeltPassItem starts, through s_ShowEffect, when its slot begins to cool.
 * An ordinary product flies to the target picture and is hidden. A box moves to the centre, and
 * after a wait the reply stored in moduleMap gives its contents to the bag.
 */
namespace Town;

// The effect of a full slot: the product flies to its place or, if it is a box, opens in the middle.
public partial class ItemMeltView
{
    const int SHINE_MS = 1000;

    public static void s_ShowEffect(int slot)
    {
        if (moduleView.GetLayout(LayoutType.ItemMeltView) is ItemMeltView view) view.ShowEffect(slot).Forget();
    }

    async Task ShowEffect(int slot)
    {
        Tweens.Kill(effect_obj);
        effect_obj.Position = pass[slot].obj_full.Position;
        effect_obj.LocalScale = Vector3.One;
        effect_obj.SetActive(true);
        if (!target_is_autouse_box)
        {
            effect_obj.DOMoveParabola(target_icon.Node.Position, 0.4f);
            effect_obj.Scale(0.8f, 0.4f).OnComplete(() => effect_obj.SetActive(false));
            return;
        }
        // Read before the wait, so that the reply is looked up for the building that filled the
        // slot, even if the window shows another one by then.
        int building = m_building_data!.id;
        reward_mask.SetActive(true);
        effect_icon_light.SetActive(true);
        effect_obj.DOMoveWithEase(center.Position, 0.6f, easeX: Ease.InOutSine, easeY: Ease.InOutSine);
        effect_obj.Scale(1.6f, 0.6f);
        await Delay(SHINE_MS);
        if (moduleMap.GetMeltItemRes(building) is { } reply)
            BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(BagDataManager.IN_A_WINDOW), QMConfig.MAPITEM_TYPE_ITEM, null);
        moduleMap.ClearMeltItemRes(building);
        // Comes after the reply is used and removed, as only the parts below need the window.
        if (!this.Exists()) return;
        foreach (var part in new[] { effect_obj, effect_icon_light, reward_mask }) part.SetActive(false);
    }
}
