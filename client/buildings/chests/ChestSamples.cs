namespace Town;

/// <summary>Chests that ask before they open, for tours: they stand in dreams only.</summary>
static class ChestSamples
{
    [Sample("chest-key")]
    static void Key() => Show(51021);

    [Sample("chest-stones")]
    static void Stones() => Show(51022);

    static void Show(int chest)
    {
        if (ZOZire.moduleTpl.GetMapChestParamTpl(chest) is { } row)
            ChestCertainView.Show(row, new() { type = OBJECT_TYPE.CHEST, resource_id = chest });
    }
}
