namespace Town.Server;

/// <summary>What a player can get hold of by now, and what that takes. Worked out again for each question, as the town changes.</summary>
public sealed class Larder
{
    readonly Account _account;
    readonly HashSet<string> _standing;

    /// <summary>Which buildings make a good, and how.</summary>
    readonly ILookup<string, string> _makers;
    readonly Dictionary<string, TplCompose> _recipes;

    /// <summary>The answers so far. While one is being worked out it is no, so that recipes may go round in circles.</summary>
    readonly Dictionary<string, bool> _canGet = [], _costsStamina = [];

    public Larder(Account account)
    {
        _account = account;
        _standing = [.. PlayerMap.Home(account).Objects
            .Where(static item => item is { resourceType: QMConfig.MAPITEM_TYPE_BUILD, IsFinished: true })
            .Select(static item => item.resourceId)];
        _makers = account.Tables.Sorted<TplMapBuilding>().SelectMany(static row => row.composeItemIds.Select(item => (item, row.id)))
            .ToLookup(static pair => pair.item, static pair => pair.id);
        _recipes = account.Tables.Sorted<TplCompose>().Where(static row => row.outputId.Length > 0)
            .DistinctBy(static row => row.outputId[0]).ToDictionary(static row => $"{row.outputId[0]}");
    }

    /// <summary>Whether a good lies around, or a finished building of the town makes it of things that the player can get, too.</summary>
    public bool CanGet(string good) => Answer(_canGet, good,
        () => (_account.Tables.Row<TplItem>(good)?.levelLimit ?? 0) <= _account.Record.level
            && (!_makers.Contains(good) || (_makers[good].Any(_standing.Contains) && InputsOf(good).All(CanGet))));

    /// <summary>Whether a good costs stamina, because it or something in it has to be gathered. What grows or is laid doesn't.</summary>
    public bool CostsStamina(string good) => Answer(_costsStamina, good,
        () => _makers.Contains(good) ? InputsOf(good).Any(CostsStamina)
            : _account.Tables.Row<TplItem>(good)?.category != QMConfig.ITEM_CATEGORY_CROPS);

    static bool Answer(Dictionary<string, bool> known, string good, Func<bool> find)
    {
        if (known.TryAdd(good, false)) known[good] = find();
        return known[good];
    }

    IEnumerable<string> InputsOf(string good) =>
        _recipes.TryGetValue(good, out var recipe) ? recipe.costIds.Zip(recipe.costTypes)
            .Where(static cost => cost.Second == QMConfig.MAPITEM_TYPE_ITEM).Select(static cost => cost.First) : [];
}
