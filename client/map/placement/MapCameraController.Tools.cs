/*
 * Turns each position of a drag into sowing or reaping of the field beneath it. Both paths ask
 * Touched for the field, check it against the local crop data, and change that data and play their
 * effects before the server has answered. That early change keeps the next move over the same
 * field from acting again. If the server refuses, RestoreField is called for the field.
 */
namespace Town;

// Seeds and sickles that are dragged over the map. Each begins to work over the object that offered it.
public partial class MapCameraController
{
    const int FINISHED = 2, FLIGHT_GAP = 100;
    const float NEXT_WAVE = 0.3f;
    const string SOIL = "71100";

    // Tools that are dragged over the map: windows set and clear these.
    public bool is_planting, is_harvesting;
    /// <summary>
    /// The object id serves both tools: the drag must reach this object before it sows or reaps
    /// anything.
    /// </summary>
    public int current_plant_id, current_plant_map_obj_id;

    /// <summary>
    /// The flag is passed by ref, so it stays set between moves until a window clears it. If the
    /// source is 7, crossing 5 first gives null; once 7 has been touched, 5 is returned too.
    /// </summary>
    BuildGameObject? Touched(Vector3 touch_position, int source, ref bool isAtWork)
    {
        if (Map.GetObjectByScreenPos(touch_position) is not BuildGameObject building) return null;
        isAtWork |= building.GetID() == source;
        return isAtWork ? building : null;
    }

    /// <summary>Sows what is dragged on the empty field under the finger.</summary>
    public void OnPlantingMove(Vector3 touch_position)
    {
        if (Touched(touch_position, current_plant_map_obj_id, ref is_planting) is not { } field || !field.IsCanPlant()
                || CropsDataManager.Instance.GetCropsData(field.GetID()) is not null)
            return;
        if (ItemConfig.GetRow(current_plant_id) is not { seed_price: var price }) return;
        // Seeds still waiting for an answer count as spent. With 25 gold and a price of 10, one
        // waiting leaves 15 and sowing goes on; two leave 5 and the tip appears.
        int ordered = moduleNet.Pending<ReqSeed>().Count(ask => ask.mapId == moduleMap.curMapId && ask.resourceId == $"{current_plant_id}");
        if (moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY) - ordered * price < price)
            moduleView.ShowStaticTipsWithId("tips.not.enough.gold", "tips.not.enough.gold");
        else if (field.GetOutPutID().Contains(current_plant_id)) Sow(field, current_plant_id, price).Forget();
    }

    /// <summary>The field counts as sown at once, so that one drag never sows it twice.</summary>
    async Task Sow(BuildGameObject field, int crop, int price)
    {
        if (moduleView.GetLayout(LayoutType.CropsPlantView) is CropsPlantView window) window.spr_bg.SetActive(false);
        foreach (var sprite in field.Node.All<SpriteRenderer>(inactiveToo: true)) sprite.Color = new(1, 1, 1, 0.5f);
        int id = field.GetID();
        // Sent here but awaited only at the end, so the effects below play in the meantime.
        var request = moduleProduct.ProductSeed(id, $"{crop}", QMConfig.MAPITEM_TYPE_ITEM);
        var sown = new CropsData { item_id = id, crop_id = crop };
        sown.end_time = Now + sown.GetTotalTime();
        CropsDataManager.Instance.UpdateCropsData(sown);

        var middle = MiddleOnCanvas(field);
        Fly($"{crop}", middle);
        if (price > 0) UIItemAnimationManager.Instance.PlayGoldCostAnim(price, middle + new Vector3(0, 2 * FLIGHT_GAP, 0));
        Answer(field, SOIL, "seeds");
        SoundManager.Instance.PlayEffect("crops");
        SoundManager.Instance.VibrateOnceLight();
        if (await request) return;
        moduleProduct.RestoreField(id);
        // The field object may have gone during the wait; the id taken earlier still serves for
        // the crop data.
        if (field.Exists()) field.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL, forceUpdate: true);
    }

    /// <summary>Shows and plays at once what the finger does to a field, whatever the server says later.</summary>
    static void Answer(BuildGameObject field, string effect, string sound)
    {
        (field as PlantBuildGameObject)?.Shake();
        moduleView.PlayParticleEffect(effect, Map.MapRoot, field.GetCenterWorldPos().xy(), DrawingOrder.EFFECTS);
        SoundManager.Instance.PlayEffect(sound);
    }

    static Vector3 MiddleOnCanvas(BaseGameObject building) =>
        GUIManager.Instance.ScreenPosToUIPos(Camera.Main!.ToScreen(building.GetCenterWorldPos()));

    static void Fly(string item, Vector3 to)
    {
        // An item whose icon has fewer than two parts flies nothing.
        if (moduleTpl.GetItemTpl(item) is { icon: [var bundle, var picture, ..] })
            UIItemAnimationManager.Instance.PlayItemCostAnim(bundle, picture, to);
    }

    /// <summary>Reaps the ripe field under the finger.</summary>
    public async Task OnHarvestingMove(Vector3 touch_position)
    {
        if (Touched(touch_position, current_plant_map_obj_id, ref is_harvesting) is not { } field || !field.IsCanPlant()) return;
        if (CropsDataManager.Instance.GetCropsData(field.GetID()) is not { } crop || crop.GetRemainTime() != 0) return;
        if (moduleView.GetLayout(LayoutType.CropsHarvestView) is CropsHarvestView window) window.spr_bg.SetActive(false);
        // Checked before the crop data is removed, so a field without a finished product keeps its
        // crop.
        if (moduleProduct.GetProductByItem(field.GetID(), FINISHED) is not [var ripe, ..]) return;
        CropsDataManager.Instance.RemoveCropsData(field.GetID());
        Answer(field, BaseGameObject.LEAVES, "sickle");
        if (!await moduleProduct.ProductHarvest(ripe.gId))
        {
            moduleProduct.RestoreField(crop.item_id);
            return;
        }
        moduleProduct.HasReaped = true;
        SoundManager.Instance.PlayEffect("crops");
        SoundManager.Instance.VibrateOnceLight();
        // The crop's index also selects its amount; -1 for an unknown crop yields 0 and so no
        // waves. The division drops the remainder: 250 gives 2, 99 gives 0.
        int kind = Array.LastIndexOf(field.GetOutPutID(), crop.crop_id),
            more = moduleResearchCenter.GetResearchCenterBuffVal(QMConfig.RESEARCH_CENTER_LOGIC_FIELD) / 100;
        // An amount of 3 starts waves at 0, 0.3 and 0.6.
        for (int wave = 0; wave < field.GetOutputNum().ElementAtOrDefault(kind); wave++)
            TimerManager.Instance.DelayCallFunc(_ => Collect(field, crop.crop_id, more), wave * NEXT_WAVE);
    }

    static void Collect(BuildGameObject field, int crop, int more)
    {
        if (!field.Exists()) return;
        var from = field.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false);
        // Runs once even when more is 0; with 2, three items start at offsets 0, 100 and 200.
        for (int i = 0; i <= more; i++)
            UIItemAnimationManager.Instance.PlayClaimItemAnim(new BagItemData(crop), from + new Vector3(i * FLIGHT_GAP, 0, 0));
    }
}
