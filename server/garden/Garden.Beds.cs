namespace Town.Server;

// What happens in the garden's beds: from the seed to the plant, through three stages that each begin with a cup of tea.
public partial class Garden
{
    int PollenTime => _account.Settings.PollenTime;

    /// <summary>All finished beds, whether something grows there or not.</summary>
    public IEnumerable<RespGarden.CultivationFieldData> Beds()
    {
        string map = MapId(_account);
        foreach (var item in PlayerMap.Of(_account, map).Objects)
            if (IsBed(item) && item.IsFinished) yield return Bed(map, item.itemId);
    }

    bool IsBed(RespCommon.MapItemInfo item) =>
        item.resourceType == QMConfig.MAPITEM_TYPE_BUILD
        && Tables.Row<TplMapBuilding>(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_PLANT_CULTIVATION };

    RespGarden.CultivationFieldData Bed(string mapId, string itemId) =>
        _kept.beds.GetOrAdd(itemId, _ => new() { mapId = mapId, itemId = itemId, plantGid = "" });

    /// <summary>Returns the bed that a request is about. Refuses anything but a finished bed.</summary>
    public RespGarden.CultivationFieldData FindBed(string mapId, string itemId)
    {
        PlayerMap.Finished(_account, mapId, itemId, QMConfig.LOGIC_TYPE_PLANT_CULTIVATION);
        return mapId == MapId(_account) ? Bed(mapId, itemId) : throw new RefusedException(ErrorCodes.IMPOSSIBLE);
    }

    /// <summary>Returns the bed that a request is about. Refuses one in which something grows already.</summary>
    public RespGarden.CultivationFieldData FindFreeBed(string mapId, string itemId) =>
        FindBed(mapId, itemId) is { hasBramble: 0, plantGid: null or "" } bed ? bed : throw new RefusedException(ErrorCodes.NO_ROOM);

    public void TellBed(RespGarden.CultivationFieldData bed) => _account.Push(new RespGarden.CultivationField { data = bed });

    void Put(Plant? plant, RespGarden.CultivationFieldData bed)
    {
        bed.plantGid = plant?.gId ?? "";
        TellBed(bed);
    }

    /// <summary>Sows a seed. What it will grow into is decided now, and stays a secret.</summary>
    public void Sow(RespGarden.CultivationFieldData bed, string seedId, string parentTplId)
    {
        var plant = NewPlant(Draw(seedId));
        plant.seedId = seedId;
        plant.parentTplId = parentTplId;
        plant.status = 1;
        Put(plant, bed); // the bed first, or the plant would count as stored
        TellPlant(plant);
    }

    string Draw(string seedId)
    {
        string library = _account.Need<TplGardenSeed>(seedId).libId;
        var plants = Tables.Group<TplGardenPlantLib>(static row => row.libId)[library] ?? [];
        return Drops.One(plants, static row => row.weight, _account.World.Dice())?.plantId
            ?? throw new InvalidDataException($"GardenPlantLibraryTemplate has no library {library} for seed {seedId}");
    }

    TplGardenPlantType? FamilyOf(Plant plant) => Tables.Row<TplGardenPlantType>(Tables.Row<TplGardenPlant>(plant.plantId)?.type);

    /// <summary>Pours a cup of tea, with which the plant's next stage begins.</summary>
    public void Pour(Plant plant)
    {
        if (plant.isGrowing && Gardening.IsOver(plant.endTime, Now)) EndStage(plant); // the client has noticed it first
        if (plant.IsGrown || !Gardening.IsOver(plant.endTime, Now)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        _account.Pay(_account.Settings.PlantCultivationCostId,
            Gardening.StageCost(Tables.Row<TplGardenPlant>(plant.plantId), plant.status), Causes.Cultivate);
        plant.endTime = Now + Gardening.StageTime(FamilyOf(plant), plant.status);
        plant.isGrowing = true;
        TellPlant(plant);
    }

    /// <summary>How many gems end the current stage at once. Refuses a plant that isn't growing.</summary>
    public int PriceToHurry(Plant plant) =>
        plant.isGrowing
            ? Gardening.HurryStagePrice(FamilyOf(plant), plant.status, Math.Max(plant.endTime - Now, 0))
            : throw new RefusedException(ErrorCodes.TOO_EARLY);

    /// <summary>Ends the plant's current stage. After the third one the player sees what it is.</summary>
    public void EndStage(Plant plant)
    {
        plant.status = Gardening.AfterStage(plant.status);
        plant.isGrowing = false;
        var bed = BedOf(plant);
        if (plant.IsGrown)
        {
            plant.leftCost = Tables.Row<TplGardenPlant>(plant.plantId)?.pollenCount ?? 0;
            plant.endTime = plant.leftCost > 0 ? Now + PollenTime : 0;
        }
        else plant.endTime = Math.Min(plant.endTime, Now);
        TellPlant(plant);
        if (bed is not null) TellBed(bed); // an open window looks at the bed only
        if (!plant.IsGrown) return;
        NoteInBook(plant.plantId, Tables.Row<TplGardenSeed>(plant.seedId) is { type: Gardening.STRAYS } ? "stray"
            : plant.parentTplId == Gardening.WILD ? "seed"
            : "cross");
        CountExperience();
    }

    /// <summary>Moves a grown plant into a bed, from a pot or another bed. Out of a pot, it needs time for its pollen again.</summary>
    public void Move(Plant plant, RespGarden.CultivationFieldData bed)
    {
        if (!plant.IsGrown) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var from = BedOf(plant);
        if (from is { hasBramble: not 0 }) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (from is not null) Put(null, from);
        else plant.endTime = plant.leftCost > 0 ? Now + PollenTime : 0;
        Put(plant, bed);
        TellPlant(plant);
        CountExperience();
    }

    /// <summary>Puts a grown plant into a pot. One that was only sown becomes a seed again.</summary>
    public void PackUp(Plant plant)
    {
        var bed = BedOf(plant) ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        if (bed.hasBramble != 0) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (plant.IsGrown)
        {
            plant.endTime = 0;
            Put(null, bed);
            TellPlant(plant);
            CountExperience();
            return;
        }
        if (plant.endTime != 0 || Tables.Row<TplGardenSeed>(plant.seedId) is not { type: not Gardening.STRAYS })
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        RemovePlant(plant);
        GiveSeed(plant.seedId, plant.parentTplId, 1);
    }

    // ---- brambles

    int BrambleInterval => _account.Settings.BrambleInterval;

    int Brambles => _kept.beds.Values.Count(static bed => bed.hasBramble != 0);

    void LetBramblesIn()
    {
        if (Now < _kept.nextBramble) return;
        _kept.nextBramble = Now + BrambleInterval;
        if (_kept.record.maxLevel < BRAMBLES_FROM || Brambles >= MOST_BRAMBLES) return;
        RespGarden.CultivationFieldData[] free = [.. Beds().Where(static bed => bed.hasBramble == 0)];
        if (free is not []) Overgrow(free[_account.World.Dice().Next(free.Length)]);
    }

    public void Overgrow(RespGarden.CultivationFieldData bed)
    {
        bed.hasBramble = 1;
        TellBed(bed);
        CountExperience();
        TellStatus();
    }

    /// <summary>Removes the brambles from a bed. They leave something behind.</summary>
    public RespGarden.ResItemData[] SendHome(RespGarden.CultivationFieldData bed)
    {
        if (bed.hasBramble == 0) throw new RefusedException(ErrorCodes.NOT_THERE);
        _account.Pay(_account.Settings.BrambleExterminateCostId, _account.Settings.BrambleExterminateCost, Causes.Bramble);
        bed.hasBramble = 0;
        TellBed(bed);
        CountExperience();
        TellStatus();
        string gift = _account.Settings.BrambleExterminateRewardId;
        int count = _account.Settings.BrambleExterminateRewardNum;
        _account.Give(gift, count, Causes.Bramble);
        return [new() { gId = "", itemId = gift, count = count }];
    }

    // ---- time

    /// <summary>Does everything in the garden that happens by itself.</summary>
    public void Pass()
    {
        foreach (var plant in _kept.plants.Values.Where(plant => plant.isGrowing && plant.endTime <= Now).ToArray()) EndStage(plant);
        WakeFairies();
        LetBramblesIn();
        if (Now < _kept.record.nextRewardTime) return;
        _kept.record.rewardStatus = Gardening.HAMPER_WAITS;
        _kept.record.nextRewardTime = _account.World.NextMidnight + 6 * DAY;
        TellRecord();
        TellStatus();
    }

    /// <summary>For testers: plants of several kinds in beds and pots, one of them with pollen, brambles, and the weekly reward.</summary>
    public void Settle()
    {
        RespGarden.CultivationFieldData[] free = [.. Beds().Where(static bed => bed.plantGid == "")];
        string[] plants = ["2052", "2057", "2060"];
        foreach (var (bed, id) in free.Zip(plants))
        {
            var plant = GivePlant(id, "seed");
            Move(plant, bed);
            plant.endTime = Now;
        }
        GivePlant("2054", "cross");
        GivePlant("2059", "cross");
        GivePlant("2051", "seed");
        GivePlant("2053", "cross");
        _kept.record.rewardStatus = Gardening.HAMPER_WAITS;
        _kept.record.nextRewardTime = _account.World.NextMidnight + 6 * DAY;
        if (free is [_, .., var last]) Overgrow(last);
    }
}
