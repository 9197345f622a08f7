namespace Town;

/// <summary>What a building that works by itself is making, such as a hive.</summary>
public sealed class ProductInfoView : AnimalCountdownView
{
    public static void Show(AnimalData data, BuildGameObject building) => Open<ProductInfoView>(view =>
    {
        if (building.Exists()) view.SetAnimalData(data, building);
    });

    protected override string HurryItem => Settings.AutoOutputSpeedUpItemId;

    protected override async Task Hurry(int costType)
    {
        if (moduleProduct.GetProductByItem(animal_data!.id, QMConfig.PRODUCT_STATUS_WORK) is [var first, ..])
            await moduleProduct.ProductSpeedup(first.gId, costType);
    }
}
