namespace Town.Server;

/// <summary>
/// All animals, hives and huts in a player's town. Each makes one thing after the other as long as there is feed and room, also while the
/// player is away: then it is worked out in the order in which it would have happened.
/// </summary>
sealed class Barnyard
{
    static readonly string[] Hives = [QMConfig.LOGIC_TYPE_CANDYHOUSE, QMConfig.LOGIC_TYPE_STAMINA];

    /// <summary>The logics of all that makes something by itself.</summary>
    public static readonly string[] Workers = [QMConfig.LOGIC_TYPE_POULTRY, QMConfig.LOGIC_TYPE_LIVESTOCK, .. Hives];

    [Kept("Town.Server.Barnyard+Diary")]
    sealed class Diary
    {
        /// <summary>Up to when everything has been worked out. Whatever has changed since, such as a new trough, came later.</summary>
        public int settled;
    }

    /// <param name="Recipe">The recipe of what it usually makes, which says what it eats.</param>
    sealed record Worker(RespCommon.MapItemInfo Item, TplMapBuilding Row, TplCompose Recipe, Products.Product Product)
    {
        public bool IsBird => Row.logic == QMConfig.LOGIC_TYPE_POULTRY;

        public bool IsWornOut => Row.totalCost > 0 && Product.productCount >= Row.totalCost;
    }

    readonly Account _account;
    readonly PlayerMap _town;
    readonly Worker[] _workers;
    readonly RespCommon.MapItemInfo? _nest;
    readonly List<RespCommon.MapItemInfo> _troughs = [];
    readonly HashSet<RespCommon.MapItemInfo> _changed = [];
    readonly HashSet<Products.Product> _told = [];

    Barnyard(Account account)
    {
        _account = account;
        _town = PlayerMap.Home(account);
        var workers = new List<Worker>();
        foreach (var item in _town.Changed) // what works by itself is listed there from the beginning
        {
            if (item.resourceType != QMConfig.MAPITEM_TYPE_BUILD || !item.IsFinished
                || account.Tables.Row<TplMapBuilding>(item.resourceId) is not { } row) continue;
            if (row.logic == QMConfig.LOGIC_TYPE_POULTRYHOUSE) _nest = item;
            else if (row.logic is QMConfig.LOGIC_TYPE_POULTRYFOOD or QMConfig.LOGIC_TYPE_LIVESTOCKFOOD) _troughs.Add(item);
            else if (Workers.Contains(row.logic) && row.composeItemIds is [var output, ..]
                    && account.Tables.Row<TplCompose>(output) is { } recipe)
                workers.Add(new(item, row, recipe, ProductOf(item, output, recipe)));
        }
        _workers = [.. workers];
        _troughs.Sort(static (one, other) => one.itemId.ToInt().CompareTo(other.itemId.ToInt()));
    }

    Products.Product ProductOf(RespCommon.MapItemInfo item, string output, TplCompose recipe)
    {
        if (_account.ProductsOf(_town.Id, item.itemId).FirstOrDefault() is { } known) return known;
        var begun = _account.Expect(_town.Id, item.itemId, output, recipe.outputType);
        _told.Add(begun);
        return begun;
    }

    [EverySecond]
    static void Settle(Account account) => Settle(account, account.Now);

    /// <param name="now">Up to when to work everything out. A second later for clients' requests, as they count by their own clock.</param>
    public static void Settle(Account account, int now)
    {
        if (account.Tables.Sorted<TplMap>().Length == 0) return; // a server without a world
        var yard = new Barnyard(account);
        var diary = account.Get<Diary>();
        int since = Math.Min(diary.settled == 0 ? now : diary.settled, now);
        while (yard._workers.Where(worker => worker.Product.endTime > 0 && worker.Product.endTime <= now && yard.HasRoom(worker))
                .MinBy(worker => (Math.Max(worker.Product.endTime, since), worker.Product.gId.ToInt())) is { } next)
            yard.Finish(next, Math.Max(next.Product.endTime, since));
        foreach (var worker in yard._workers.Where(static worker => worker.Product.endTime == 0)) yard.Begin(worker, now);
        diary.settled = now;
        yard.Tell();
    }

    bool HasRoom(Worker worker) =>
        worker.IsBird
            ? _nest is not null && (_nest.output?.Values.Sum() ?? 0) < Making.MOST_EGGS
            : worker.Product.storageNum < worker.Item.queueNum;

    void Finish(Worker worker, int at)
    {
        var product = worker.Product;
        product.productCount++;
        if (worker.IsBird)
        {
            var eggs = _nest!.output ??= [];
            eggs[worker.Item.resourceId] = eggs.GetValueOrDefault(worker.Item.resourceId) + 1;
            _changed.Add(_nest);
        }
        else product.storageNum++;
        product.endTime = 0;
        product.status = QMConfig.PRODUCT_STATUS_IDLE;
        if (worker.Row.totalCost > 0) worker.Item.leftCost = worker.Row.totalCost - product.productCount; // the client counts along
        _told.Add(product);
        Begin(worker, at);
    }

    void Begin(Worker worker, int at)
    {
        if (worker.IsWornOut || (!worker.IsBird && !HasRoom(worker))) return;
        bool isFed = worker.Recipe.costIds is not [var feed, ..] || Eat(feed);
        if (!isFed) return;
        var product = worker.Product;
        if (product.storageNum == 0
                && Drops.One(Surprises(_account, worker.Row), static row => row.weight, _account.World.Dice()) is { } surprise)
            product.resourceId = surprise.itemId;
        if (_account.Recall<TplCompose>(product.resourceId) is null) product.resourceId = worker.Recipe.id;
        int seconds = Making.FarmSeconds(worker.Row.composeTimeRatio, _account.Need<TplCompose>(product.resourceId).costTime);
        product.endTime = at + seconds;
        product.status = QMConfig.PRODUCT_STATUS_WORK;
        _told.Add(worker.Product);
    }

    /// <summary>What an animal may make if it isn't always the same. Each thing must have a recipe, for its time.</summary>
    public static TplDropList[] Surprises(Account account, TplMapBuilding row) =>
        account.Tables.Row<TplMapBuildingParam>(row.id) is { IsFickle: true } param ? Drops.RowsOf(account, param.dropListId) : [];

    bool Eat(string feed)
    {
        if (_troughs.Find(trough => trough.resourceId == feed && trough.leftCost > 0) is not { } trough) return false;
        trough.leftCost--;
        _changed.Add(trough);
        return true;
    }

    /// <summary>Tells the client what has changed: troughs first, as it looks for them when it hears that an animal eats.</summary>
    void Tell()
    {
        string[] empty = [.. _troughs.Where(static trough => trough.leftCost < 1).Select(static trough => trough.itemId)];
        RespCommon.MapItemInfo[] changed = [.. _changed.Where(item => !empty.Contains(item.itemId))];
        if (changed.Length > 0) _town.Change(changed);
        if (empty.Length > 0) _town.Remove(empty);
        if (_told.Count > 0) _account.TellProducts([.. _told]);
    }

    /// <summary>Lists everything in a new town that works by itself as changed, as only changed things are looked at later.</summary>
    [Prepared("new")]
    static void Note(Account account)
    {
        if (account.Tables.Sorted<TplMap>().Length == 0) return;
        var town = PlayerMap.Home(account);
        town.Keep([.. town.BuildingsOf([.. Workers, QMConfig.LOGIC_TYPE_POULTRYHOUSE])]);
    }
}
