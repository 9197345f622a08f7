namespace Town.Server;

/// <summary>A workshop that a request is about: what it offers to this player now, and how much room it has.</summary>
sealed class Workshop
{
    static readonly string[] Logics = [QMConfig.LOGIC_TYPE_COMPOSE, QMConfig.LOGIC_TYPE_COMPOSESINGLE, QMConfig.LOGIC_TYPE_INCUBATOR];

    readonly Account _account;
    readonly string _mapId;

    Workshop(Account account, PlayerMap map, RespCommon.MapItemInfo item, TplMapBuilding row)
    {
        _account = account;
        _mapId = map.Id;
        Map = map;
        Item = item;
        Row = row;
    }

    /// <summary>Returns a workshop. Refuses another kind of building, or one that is still being built.</summary>
    public static Workshop Of(Account account, string mapId, string itemId)
    {
        var (map, item, row) = PlayerMap.Finished(account, mapId, itemId, Logics);
        return new(account, map, item, row);
    }

    /// <summary>Ends everything that is being made on a map that has closed or starts over.</summary>
    /// <returns>What was done by then and not collected.</returns>
    public static List<(string Id, int Type, int Count)> TakeUnclaimed(Account account, PlayerMap map, int closed)
    {
        List<(string, int, int)> left = [];
        foreach (var product in account.ProductsOf(map.Id).ToArray())
        {
            account.EndProduct(product.gId);
            if (product.endTime <= closed && map.Find(product.itemId) is { } item
                    && account.Tables.Row<TplMapBuilding>(item.resourceId) is { } row)
                left.Add((product.resourceId, product.resourceType, new Workshop(account, map, item, row).PiecesReady(product.resourceId)));
        }
        return left;
    }

    public PlayerMap Map { get; }

    public RespCommon.MapItemInfo Item { get; }

    public TplMapBuilding Row { get; }

    public Products.Product[] Queue => [.. _account.ProductsOf(_mapId, Item.itemId)];

    public bool IsFull => Queue.Length >= Making.Places(Item.queueNum, Trade("queue"), HasExtra);

    bool HasExtra => _account.Get<WorkshopState>().HasExtra(_account, Item, Item.queueNum + Trade("queue"));

    int Trade(string buff) => _account.TradeBuff(buff, _mapId, Row.id);

    /// <summary>How many seconds a recipe takes here and now.</summary>
    public int Seconds(TplCompose recipe) =>
        Making.Seconds(Row.composeTimeRatio, recipe.costTime, Trade("time"),
            IsHome ? _account.ForecastBuff(QMConfig.RESEARCH_CENTER_LOGIC_COMPOSE_TIME) : 0);

    bool IsHome => _account.Tables.Row<TplMap>(_mapId) is { type: QMConfig.MAP_TYPE_HOME };

    /// <summary>How many pieces of a good are made at once; 0 if this workshop doesn't make it.</summary>
    public int PiecesOf(string good) => Workshops.Pieces(good, Season,
        _account.Tables.Row<TplMapIndustryCompose>(TplMapIndustryCompose.IdOf(Row.id, Trade("compose"))), Row,
        own => _account.Get<WorkshopState>().InPlaceOf(_account, _mapId, Row.id, own));

    TplLimitBuildingCompose? Season => Array.Find(_account.Tables.Sorted<TplLimitBuildingCompose>(),
        season => season.buildingId == Row.id && _account.World.IsBetween(season.startTime, season.endTime));

    /// <summary>How many pieces there are of a good that is done, even if its season is over by now.</summary>
    public int PiecesReady(string good) => Math.Max(PiecesOf(good), 1);

    /// <summary>Whether there are enough workers. Only workshops in town need them, and only when they begin to work.</summary>
    public bool HasWorkers =>
        !IsHome || Row.workerNum == 0 || Queue.Any(product => product.endTime > _account.Now) || Row.workerNum <= _account.FreeWorkers(Map);
}
