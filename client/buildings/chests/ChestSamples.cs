namespace Town;

/// <summary>Opens the windows of chests that have a price, for tours: such chests stand in the guild mine only.</summary>
static class ChestSamples
{
    [Sample("chest-key")]
    static void Key() => Show(51021);

    [Sample("chest-stones")]
    static void Stones() => Show(51022);

    static void Show(int chest)
    {
        if (moduleTpl.GetMapChestParamTpl(chest) is { } row)
            ChestCertainView.Show(row, new() { type = OBJECT_TYPE.CHEST, resource_id = chest });
    }
}
