/*
 * Each sample opens one farm window over the object that Find looks up by its kind, after moving
 * the camera there. An object of that kind has to be on the current map, with its game object
 * present.
 */
namespace Town;

/// <summary>Opens the small windows of the farm, whatever grows there.</summary>
static class FarmSamples
{
    const int FIELD = 2000101, CARROT = 1102;

    static BuildGameObject Find(int kind)
    {
        var data = MapManager.Instance.GetObjectDataByResourceID(kind)!;
        MapCameraController.instance.MoveToTarget(data, ZoomType.Stay);
        return (BuildGameObject)data.mBaseGameObject!;
    }

    [Sample("sickle")]
    static void ShowSickle() => CropsHarvestView.Show(Find(FIELD));

    [Sample("seeds")]
    static void ShowSeeds() => CropsPlantView.Show(Find(FIELD));

    [Sample("crop")]
    static void ShowCrop()
    {
        var field = Find(FIELD);
        // The crop is made up here instead of being read from the field, with 30 seconds left to
        // count down.
        CropsInfoView.Show(new() { item_id = field.GetID(), crop_id = CARROT, end_time = Now + 30 }, field);
    }

    [Sample("seed")]
    static void ShowSeed()
    {
        ShowSeeds();
        GUIManager.Instance.ShowLayout(LayoutType.CropsPlantView, window =>
        {
            // The tip needs the second seed entry, so the window must have at least two.
            if (window is CropsPlantView seeds && ItemConfig.GetRow(CARROT) is { } carrot)
                CropsTipsInfoView.Show(carrot, seeds.crops_item[1], Find(FIELD).GetID());
        });
    }

    [Sample("nest-house")]
    static void ShowNestHouse() => PoultryyardInfoView.Show(Find(FIELD));

    [Sample("nest-house-full")]
    static void ShowFullNestHouse() => PoultryyardFullView.Show(Find(FIELD));
}
