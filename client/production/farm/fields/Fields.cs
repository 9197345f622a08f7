namespace Town;

/// <summary>Finds the fields on the current map.</summary>
static class Fields
{
    /// <summary>The fields outside the fog.</summary>
    public static IEnumerable<BaseGameObjectData> All => MapManager.Instance.GetGameObjectDict().Values.Where(static data =>
        data.type == OBJECT_TYPE.BUILD && !data.IsInFog() && data.mBaseGameObject is BuildGameObject ground && ground.IsCanPlant());

    /// <summary>The empty fields, or those with a ripe crop.</summary>
    public static IEnumerable<BaseGameObjectData> Ready(bool empty) => All.Where(data =>
        CropsDataManager.Instance.GetCropsData(data.id) is { } crop ? !empty && crop.GetRemainTime() == 0 : empty);

    /// <summary>The fields for a lesson. For harvesting, there are none once the player has harvested a field.</summary>
    public static IEnumerable<BaseGameObjectData> ForLesson(bool empty) =>
        !empty && moduleProduct.HasReaped ? [] : Ready(empty);

    /// <summary>The nearest field that is ready and that a tap can reach.</summary>
    public static BaseGameObjectData? Handiest(bool empty) => MapManager.Instance.Nearest(MapManager.Reachable(Ready(empty)));
}
