namespace Town.Server;

/// <summary>The towns of townspeople (bots). They are built when the first visitor comes, each to its owner's taste.</summary>
static class Households
{
    const int A_MONTH = 30 * DAY, PIECES = 26, REACH = 16;

    static readonly Vector2i Square = new(86, 82);

    [Kept("Town.Server.Households+Household")]
    sealed class Household
    {
        public bool isBuilt;
    }

    public static void Build(Account host)
    {
        if (Townspeople.NumberOf(host) is not { } number) return;
        var town = PlayerMap.Home(host);
        if (host.Get<Household>().isBuilt)
        {
            foreach (var shop in town.BuildingsOf(QMConfig.LOGIC_TYPE_COMPOSE))
                foreach (var done in host.ProductsOf(town.Id, shop.itemId).Where(product => product.endTime <= host.Now))
                    done.endTime = host.Now + A_MONTH;
            return;
        }
        host.Get<Household>().isBuilt = true;
        town.LiftFog();
        town.Finish(town.Objects.Where(item => item is { resourceType: QMConfig.MAPITEM_TYPE_BUILD, status: > 0 } && IsForLevel(item)));
        TidyUp(host, town);
        Decorate(host, town, number);
        Work(host, town, number);
        Plant(host, number);

        bool IsForLevel(RespCommon.MapItemInfo item) =>
            host.Tables.Row<TplMapBuilding>(item.resourceId) is { unlockLevel: var from }
            && (from is not [var level, ..] || level <= host.Record.level);
    }

    /// <summary>A garden as others see it. That of a townsperson is planted when somebody first asks for it, so that lists show the same
    /// level as a visit.</summary>
    public static Garden? GardenOf(Account owner)
    {
        if (Townspeople.NumberOf(owner) is { } number) Plant(owner, number);
        return Garden.Find(owner);
    }

    /// <summary>Clears the square, as its owner has lived here for long. The higher the level, the more of it.</summary>
    static void TidyUp(Account host, PlayerMap town)
    {
        foreach (var thing in town.Objects.Where(static item =>
            item.resourceType is QMConfig.MAPITEM_TYPE_RESOURCE or QMConfig.MAPITEM_TYPE_CHEST).ToArray())
        {
            var away = town.CellOf(thing.posId) - Square;
            if (thing.resourceType == QMConfig.MAPITEM_TYPE_CHEST || Math.Max(Math.Abs(away.x), Math.Abs(away.y)) < host.Record.level + 4)
                town.Forget(thing.itemId);
        }
    }

    static void Decorate(Account host, PlayerMap town, int number)
    {
        var tastes = host.Tables.Sorted<TplHousehold>();
        if (tastes is []) return;
        var taste = tastes[number % tastes.Length];
        var dice = new Random(number); // the same whenever it is built
        for (int i = 0, put = 0; i < 20 * PIECES && put < PIECES; i++)
        {
            string kind = put == 0 ? taste.bestBuildingId : taste.buildingIds[dice.Next(taste.buildingIds.Length)];
            var row = host.Need<TplMapBuilding>(kind);
            var cell = Square + new Vector2i(dice.Next(-REACH, REACH) / 2 * 2, dice.Next(-REACH, REACH) / 2 * 2);
            if (!town.IsFree(host.Tables, cell, new(row.sizeX, row.sizeY))) continue;
            var piece = town.New(kind, town.IndexOf(cell));
            piece.status = Construction.FINISHED;
            town.Keep(piece);
            put++;
        }
    }

    /// <summary>Plants the garden, once. The higher the level, the more beds. The last one stays free, to look forward to.</summary>
    static void Plant(Account host, int number)
    {
        if (Garden.Find(host) is not { Record.exp: 0 } garden) return;
        var ground = PlayerMap.Of(host, host.Settings.GardenMapId);
        foreach (var bed in ground.BuildingsOf(QMConfig.LOGIC_TYPE_PLANT_CULTIVATION)
            .Where(static bed => !bed.IsFinished).Take(host.Record.level / 3).ToArray())
        {
            bed.status = Construction.FINISHED;
            ground.Keep(bed);
        }
        var plants = host.Tables.Sorted<TplGardenPlant>();
        foreach (var (i, bed) in garden.Beds().Where(static bed => bed.plantGid == "").SkipLast(1).Index().ToArray())
            garden.Move(garden.GivePlant(plants[(number + 5 * i) % plants.Length].id, "seed"), bed);
    }

    /// <summary>Smoke comes out of every second chimney. <see cref="Build"/> lets it go on.
    /// The fields are ripe since the town began.</summary>
    static void Work(Account host, PlayerMap town, int number)
    {
        foreach (var (i, shop) in town.BuildingsOf(QMConfig.LOGIC_TYPE_COMPOSE).Where(static item => item.IsFinished).Index().ToArray())
            if ((i + number) % 2 == 0 && host.Need<TplMapBuilding>(shop.resourceId).composeItemIds is [var good, ..])
                host.Produce(town.Id, shop.itemId, good, QMConfig.MAPITEM_TYPE_ITEM, A_MONTH);
    }
}
