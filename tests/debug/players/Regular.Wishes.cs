/*
 * Works out what the player should make or keep, from tasks, buildings and customers. Goals and
 * Projects read the game's state, and Urgent and Others turn it into wishes, pairs of item and
 * count, in order of importance. Lack follows these wishes down the recipes and lists what is
 * missing. Next first has Save run the same calculation to learn which stock is reserved, which
 * CanSpare then respects, and later calls Lack for the urgent wishes and for all of them. Nothing
 * here changes the game.
 */
namespace Town.Tests;

// What somebody wants, and what is still missing for it.
public sealed partial class Regular
{
    /// <summary>A building that could be built now: a site on the map, or one from the shop.</summary>
    sealed record Project(MapBuildingConfig Row, BaseGameObjectData? Site, int Gold, List<(int Item, int Count)> Goods);

    /// <summary>
    /// Kinds of building that are bought without being asked for; Projects takes others from the
    /// shop only if a task names them.
    /// </summary>
    static bool IsUseful(MapBuildingConfig row) =>
        (BuildType)row.type is BuildType.Field or BuildType.Compose or BuildType.Composesingle or BuildType.Poultry or BuildType.Livestock
            or BuildType.Workerhouse or BuildType.Candyhouse or BuildType.Collection or BuildType.SpecialCollection;

    /// <summary>
    /// Each need is compared with the whole stock, so needs for the same item must be added up
    /// beforehand. An empty list counts as owned.
    /// </summary>
    static bool Owns(IEnumerable<(int Item, int Count)> goods) => goods.All(static need => Owned(need.Item) >= need.Count);

    /// <summary>
    /// The cost depends on the stage and on how many buildings of this kind are finished already.
    /// Any stage but 1 and 2 is priced as the third, and an unknown cost gives an empty list.
    /// </summary>
    static List<(int Item, int Count)> CostOf(MapBuildingConfig row, int stage)
    {
        int[] costs = stage switch
        {
            1 => row.GetStage1Cost(MapManager.CurMapId),
            2 => row.GetStage2Cost(MapManager.CurMapId),
            _ => row.GetStage3Cost(MapManager.CurMapId)
        };
        var cost = Construction.Cost(costs, Map.GetBuildingFinishCountByResourceId(row.id)) is { } id
            ? moduleTpl.GetMapBuildingCostTpl(id)
            : null;
        return cost is null ? [] : [.. cost.costIds.Select(static item => item.ToInt()).Zip(cost.costNums)];
    }

    /// <summary>
    /// Evaluated anew at each use, so progress is current. A goal of 10 with 4 done has 6 left.
    /// </summary>
    static IEnumerable<(TplTaskSub Row, int Left)> Goals =>
        from task in TaskLists.GetMainTaskList(0)
        from goal in TaskLists.GetSubTaskByMainTaskID(task)
        where !goal.IsFinish && moduleTpl.GetTaskSubTpl(goal.ConfigId) is not null
        let row = moduleTpl.GetTaskSubTpl(goal.ConfigId)!
        select (row, row.count - goal.CurrentProgress);

    /// <summary>What could be built, beginning with what tasks ask for: sites, then what the shop sells, the cheapest first.</summary>
    static List<Project> Projects()
    {
        // Where a task accepts several buildings, only the one whose first copy is cheapest is
        // asked for.
        int[] asked = [.. from goal in Goals
            where goal.Row is { logic: "buildingFinish" or "buyBuild", targetIds.Length: > 0 }
            select goal.Row.targetIds.Select(static id => id.ToInt()).MinBy(static id => MarketUIItem.GetPrice(id, 0))];
        // Sites carry a price of 0 gold, which sorts them ahead of shop buildings that cost gold.
        var sites = from data in Map.GetGameObjectDict().Values
                    where data is { type: OBJECT_TYPE.BUILD, status: > 0, isPartition: false } && !data.IsInFog()
                    let row = MapBuildingConfig.GetRow(data.resource_id)
                    where row is not null && row.type != (int)BuildType.Picture && row.unlock.FirstOrDefault() <= Level
                    select new Project(row, data, 0, CostOf(row, data.status));
        // The price is that of the next copy, after those standing, and kinds at their limit are
        // left out.
        var sold = from tpl in moduleTpl.mapBuildings
                   let row = MapBuildingConfig.GetRow(tpl.id.ToInt())
                   let standing = Map.GetBuildingCountByResourceId(row.id)
                   where row is { tag: > 0, price_type: 2, max_num.Length: > 0 } && (IsUseful(row) || asked.Contains(row.id))
                       && standing < MarketUIItem.GetLimitBuildingCountByResourceId(row.id)
                   select new Project(row, null, MarketUIItem.GetPrice(row.id, standing), CostOf(row, 1));
        // False sorts before true, so the negation puts what tasks ask for first. Projects with a
        // good that can't be got are dropped before the five are taken.
        return [.. sites.Concat(sold).Where(static project => project.Goods.TrueForAll(static need => CanGet(need.Item)))
            .OrderBy(project => !asked.Contains(project.Row.id)).ThenBy(static project => project.Gold).Take(5)];
    }

    static IEnumerable<(int Item, int Count)> Urgent(IEnumerable<Project> projects)
    {
        // Goods must be produced anew, but Lack subtracts the stock. With 5 owned and 3 left to
        // make, the wish is therefore 8.
        foreach (var (row, left) in Goals)
            if (row is { logic: "produce", targetIds: [var good, ..] }) yield return (good.ToInt(), Owned(good.ToInt()) + left);
        foreach (var project in projects) foreach (var need in project.Goods) yield return need;
    }

    static IEnumerable<(int Item, int Count)> Others()
    {
        foreach (int feed in HungryFor()) yield return (feed, 1);
        foreach (var order in Orders) foreach (var need in order.GetCostItemIdsNums()) yield return (need.ItemId, need.ItemNum);
        foreach (var (_, need) in FerryPlaces) yield return (need.ItemId, need.ItemNum);
        if (Visitor is { } visitor) yield return (visitor.targetId.ToInt(), visitor.targetNum);
        foreach (var (_, _, crate) in Crates) yield return (crate.itemId.ToInt(), crate.num);
        foreach (var cup in EmptyCups)
            foreach (var (item, count) in cup.castItemId.Zip(cup.castItemNum)) yield return (item.ToInt(), count);
    }

    static TplCompose? RecipeOf(int item) => moduleTpl.GetComposeTplByOutput(item);

    /// <summary>
    /// Ends empty for an item without a recipe, which is what stops the recursion in CanGet and
    /// Need.
    /// </summary>
    static IEnumerable<(int Item, int Count)> InputsOf(int item)
    {
        if (RecipeOf(item) is not { } recipe) yield break;
        for (int i = 0; i < recipe.costIds.Length; i++)
            if (recipe.costTypes[i] == QMConfig.MAPITEM_TYPE_ITEM) yield return (recipe.costIds[i].ToInt(), recipe.costNums[i]);
    }

    static BaseGameObjectData? MakerOf(int item) =>
        TaskLists.GetOutputBuilding(item).Select(static row => Map.GetObjectDataByResourceID(row.id))
            .FirstOrDefault(static data => data is { IsFinished: true });

    /// <summary>
    /// An item that no building makes only needs the right level. Any other needs a finished maker
    /// and inputs that can be got in turn, down to the raw goods.
    /// </summary>
    static bool CanGet(int item) => (ItemConfig.GetRow(item)?.unlock ?? 0) <= Level
        && (TaskLists.GetOutputBuilding(item) is [] || (MakerOf(item) is not null && InputsOf(item).All(static need => CanGet(need.Item))));

    /// <summary>
    /// Yield of one round of production, at least 1 because Need divides by it.
    /// </summary>
    static int Pieces(int item) =>
        TaskLists.GetOutputBuilding(item) is [var maker, ..] && Array.IndexOf(maker.compose_item_id, item) is >= 0 and var index
            ? Math.Max(1, maker.compose_item_num[index])
            : 1;

    /// <summary>The goods that tasks and the next affordable building need, which aren't given away.
    /// Keeping goods for everything that is wanted would leave nothing for customers.</summary>
    static Dictionary<int, int> Save()
    {
        Dictionary<int, int> saved = [];
        // Only the first project that the gold suffices for is saved for, along with the goods of
        // the tasks. The list of missing goods is ignored; what counts is the dictionary filled on
        // the way.
        Lack(Urgent(Projects().Where(static project => project.Gold <= Gold).Take(1)), saved);
        return saved;
    }

    /// <summary>
    /// With 10 owned and 7 saved, 3 can be spared but not 4.
    /// </summary>
    bool CanSpare(int item, int count) => Owned(item) - _saved.GetValueOrDefault(item) >= count;

    /// <summary>What is missing for these wishes, down to the raw goods, in the order of the wishes.</summary>
    /// <param name="taken">Filled with what the wishes take of the goods that are there already.</param>
    static List<int> Lack(IEnumerable<(int Item, int Count)> wishes, Dictionary<int, int>? taken = null)
    {
        // What earlier wishes have left of each item, so that the same goods aren't promised
        // twice.
        Dictionary<int, int> spare = [];
        List<int> missing = [];
        var coming = Places.SelectMany(static place => moduleProduct.GetProductByItem(place.id, -1))
            .CountBy(static product => product.resourceId.ToInt()).ToDictionary();
        foreach (var (item, count) in wishes) Need(item, count);
        return missing;

        void Need(int item, int count)
        {
            // The first wish for an item starts from the stock plus what is in production, counted
            // in rounds times pieces.
            int there = spare.TryGetValue(item, out int left) ? left : Owned(item) + coming.GetValueOrDefault(item) * Pieces(item);
            spare[item] = Math.Max(0, there - count);
            taken?[item] = taken.GetValueOrDefault(item) + Math.Min(there, count);
            if (there >= count) return;
            // Listed before its inputs and only once, which keeps the order of the wishes.
            if (!missing.Contains(item)) missing.Add(item);
            // Rounded up to whole rounds: for 7 wanted, 2 there and 3 pieces a round, (5 + 2) / 3
            // gives 2 rounds, and an input of 4 each is needed 8 times.
            int rounds = (count - there + Pieces(item) - 1) / Pieces(item);
            foreach (var (input, each) in InputsOf(item)) Need(input, each * rounds);
        }
    }
}
