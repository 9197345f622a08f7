namespace Town;

/// <summary>Why a workshop doesn't begin something.</summary>
/// <param name="Key">Only one tip with the same key is shown at a time.</param>
public sealed record Hindrance(string Text, string Key)
{
    public const string LACKS_GOODS = "compose_no_count";

    public void Tell() => moduleView.ShowStaticTips(Text, Key);
}

/// <summary>What the client can know before it asks the server to make something.</summary>
public static class WorkshopRules
{
    /// <summary>The first thing that stands in the way; null when there is none.</summary>
    /// <param name="places">How many goods have room in the queue.</param>
    public static Hindrance? WhyNot(BaseGameObjectData building, int product, int places)
    {
        int unlock = new BagItemData(product).unlock, needed = MapBuildingConfig.GetRow(building.resource_id)?.worker_num ?? 0;
        if (PlayerDataManager.Instance.Player is not { } player || player.Level < unlock)
            return new(UtilsFunc.I18n("ui.requires.level", unlock), "composeLevelLimited");
        if (moduleTpl.GetComposeTplByOutput(product) is not { } recipe || Missing(recipe).Any())
            return new(UtilsFunc.I18n("ui.insufficientingredients.title"), Hindrance.LACKS_GOODS);
        if (WorkerDataManager.Instance.GetUsableWorksCountByBuildingId(building.id) is >= 0 and var free && free < needed)
            return new(UtilsFunc.I18n("ui.shortage.worker"), "compose_no_worker");
        string kind = $"{building.resource_id}";
        int level = moduleIndustry.GetIndustryBuffByBuilding("compose", kind);
        if (level < moduleIndustry.GetComposeBuffLevelByItemId(kind, $"{product}"))
            return new(UtilsFunc.I18n("ui.compose.locklevel", level + 1), "compose_no_worker");
        return NoRoom(building, places);
    }

    /// <summary>What to say when the queue is full; null while it has room.</summary>
    /// <param name="places">How many goods have room in it.</param>
    public static Hindrance? NoRoom(BaseGameObjectData building, int places) =>
        ComposeDataManager.Instance.GetComposeListByBuilding(building.id).Count < places
            ? null : new(UtilsFunc.I18n("item.composite.no.space"), "compose_no_queue");

    /// <summary>Goods of which there are too few, and how many more it takes.</summary>
    public static IEnumerable<(int Type, string Id, int Needed, int Missing)> Missing(TplCompose recipe)
    {
        for (int i = 0; i < recipe.costIds.Length; i++)
            if (recipe.costNums[i] - moduleUser.GetResCount(recipe.costTypes[i], recipe.costIds[i]) is > 0 and var missing)
                yield return (recipe.costTypes[i], recipe.costIds[i], recipe.costNums[i], missing);
    }

    public static bool HasRecipe(int product) => moduleTpl.GetComposeTplByOutput(product) is not null;
}
