namespace Town.Server;

/// <summary>The garden of a player, where plants are grown and crossed.
/// Whatever changes in it goes through here, and the client hears of it at once.</summary>
public sealed partial class Garden
{
    /// <summary>How many beds brambles can hold at once, and the level below which none come.</summary>
    const int MOST_BRAMBLES = 3, BRAMBLES_FROM = 2;

    /// <summary>What is saved. The garden itself begins only when its map opens.</summary>
    [Kept("Town.Server.Garden+Kept")]
    sealed class Kept
    {
        public bool isBegun;
        public RespGarden.BaseData record = new();
        public Dictionary<string, int> seeds = [];
        public Dictionary<string, Plant> plants = [];
        public Dictionary<string, RespGarden.CultivationFieldData> beds = [];
        public List<RespGarden.FairyData> moths = [];
        public Dictionary<string, RespGarden.HandbookPlantData> book = [];
        public Dictionary<string, RespGarden.HandbookTypeData> families = [];
        public int lastId, nextBramble;

        /// <summary>The beds that the client knows of.</summary>
        public HashSet<string> told = [];
    }

    /// <summary>A plant, with what its seed was bred from.</summary>
    public sealed class Plant : RespGarden.PlantData
    {
        public string parentTplId = Gardening.WILD;

        /// <summary>Whether it has had its tea and a stage is under way.</summary>
        public bool isGrowing;
    }

    readonly Account _account;
    readonly Kept _kept;

    Garden(Account account) => (_account, _kept) = (account, account.Get<Kept>());

    Tables Tables => _account.Tables;

    int Now => _account.Now;

    static string MapId(Account account) => account.Settings.GardenMapId;

    /// <summary>Returns a player's garden, or null if the level is too low for one. The first call begins it.</summary>
    public static Garden? Find(Account account)
    {
        if (account.Record.level < (account.Tables.Row<TplMap>(MapId(account))?.unlockLevel ?? int.MaxValue)) return null;
        var garden = new Garden(account);
        if (!garden._kept.isBegun) garden.Begin();
        return garden;
    }

    /// <summary>Returns a garden that may not have begun yet. For presents: they wait there until it does.</summary>
    internal static Garden StoreOf(Account account) => new(account);

    [EverySecond]
    static void Pass(Account account)
    {
        if (!account.Get<Kept>().isBegun) return;
        var garden = new Garden(account);
        garden.Pass();
        Reagents.Grow(account, garden.Record.maxLevel);
        PlantTrading.Grow(account, garden.Record.maxLevel);
        PlantTrading.Pass(account);
    }

    /// <summary>Tells the client of beds that have been finished.</summary>
    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What != Deeds.BuildingFinish || deed.MapId != MapId(account) || Find(account) is not { } garden) return;
        foreach (var bed in garden.Beds().Where(bed => !garden._kept.told.Contains(bed.itemId)).ToArray())
        {
            garden._kept.told.Add(bed.itemId);
            garden.TellBed(bed);
        }
    }

    /// <summary>Returns a player's garden. Refuses if there is none.</summary>
    public static Garden Of(Account account) => Find(account) ?? throw new RefusedException(ErrorCodes.LOCKED_MAP);

    /// <summary>Begins the garden, with some seeds and tea, and with brambles in one of the beds.</summary>
    void Begin()
    {
        _kept.isBegun = true;
        _kept.record = new()
        {
            level = 1, maxLevel = 1, maxRewardLevel = 1, rewardStatus = Gardening.HAMPER_TAKEN,
            nextRewardTime = _account.World.NextMidnight + 6 * DAY, advertisementSpeedUpCount = ADVERTS
        };
        _kept.nextBramble = Now + BrambleInterval;
        Reagents.Grow(_account, 1);
        PlantTrading.Grow(_account, 1);
        foreach (var seed in Tables.Sorted<TplGardenSeed>())
            if (seed.startNum > 0) GiveSeed(seed.id, Gardening.WILD, seed.startNum);
        _account.Give(_account.Settings.PlantCultivationCostId, _account.Settings.PlantCultivationStartNum, Causes.Garden);
        if (Beds().LastOrDefault() is { } bed) Sow(bed, _account.Settings.StraySeedId, Gardening.WILD);
    }

    /// <summary>For visitors: they see beds, plants and fairies, not the storage.</summary>
    [Visited]
    static void Show(Account host, RespEnterMap town)
    {
        if (Find(host) is not { } garden) return;
        town.gardenBaseData = garden._kept.record;
        town.gardenCulFields = [.. garden.Beds()];
        town.gardenPlants = [.. town.gardenCulFields.Select(garden.PlantIn).OfType<Plant>()];
        town.gardenFairies = [.. garden._kept.moths];
    }

    // ---- levels

    public RespGarden.BaseData Record => _kept.record;

    /// <summary>Works out experience and level: plants in beds add to it, brambles take some away.
    /// The highest level is kept.</summary>
    void CountExperience()
    {
        var record = _kept.record;
        record.exp = _kept.beds.Values.Select(PlantIn).Where(static plant => plant is { IsGrown: true })
            .Sum(plant => Tables.Row<TplGardenPlant>(plant!.plantId)?.exp ?? 0);
        int taken = Gardening.Taken(record.exp, _account.Settings.BrambleEffectRatio);
        record.effectiveExp = Math.Max(0, record.exp - Brambles * taken);
        record.level = Gardening.Level(Tables.Rows<TplGardenPrestigeLevel>(), record.effectiveExp);
        record.maxLevel = Math.Max(record.maxLevel, record.level);
        TellRecord();
        InviteFairies();
    }

    public void TellRecord() => _account.Push(new RespGarden.Base { data = _kept.record });

    /// <summary>Tells the garden's gate in the town what waits here.
    /// Always sends all three values, as one that is left out counts as 0.</summary>
    public void TellStatus()
    {
        int[] values = [Brambles > 0 ? 1 : 0, _kept.record.rewardStatus == Gardening.HAMPER_WAITS ? 1 : 0, Reagents.ReadyAt(_account)];
        _account.Push(new RespGarden.Status
        {
            data = [.. Gardening.NEWS.Zip(values, static (type, value) => new RespGarden.StatusData { type = type, value = value })]
        });
    }

    // ---- seeds

    public void GiveSeed(string seedId, string parentTplId, int count)
    {
        _account.Need<TplGardenSeed>(seedId);
        string key = $"{seedId}-{parentTplId}";
        int stack = _kept.seeds.GetValueOrDefault(key) + count;
        if (stack < 0) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        if (stack == 0) _kept.seeds.Remove(key);
        else _kept.seeds[key] = stack;
        _account.Push(new RespGarden.Seed { data = new() { seedId = seedId, parentTplId = parentTplId, stack = stack } });
    }

    /// <summary>Takes some seeds from the player. Refuses if there are too few.</summary>
    public void PaySeed(string seedId, string parentTplId, int count)
    {
        if (count < 1) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        GiveSeed(seedId, parentTplId, -count);
    }

    // ---- plants

    public Plant FindPlant(string gId) => _kept.plants.GetValueOrDefault(gId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    public Plant? PlantIn(RespGarden.CultivationFieldData bed) => _kept.plants.GetValueOrDefault(bed.plantGid ?? "");

    public RespGarden.CultivationFieldData? BedOf(Plant plant) => _kept.beds.Values.FirstOrDefault(bed => bed.plantGid == plant.gId);

    /// <summary>Gives the player a grown plant in a pot, from a neighbour or as a present.</summary>
    /// <param name="origin">How it came, for the handbook.</param>
    public Plant GivePlant(string plantId, string origin, int? leftPollen = null)
    {
        var plant = NewPlant(plantId);
        plant.leftCost = leftPollen ?? _account.Need<TplGardenPlant>(plantId).pollenCount;
        TellPlant(plant);
        NoteInBook(plantId, origin);
        return plant;
    }

    Plant NewPlant(string plantId)
    {
        var plant = new Plant { gId = $"{++_kept.lastId}", plantId = plantId, seedId = "" };
        _kept.plants[plant.gId] = plant;
        return plant;
    }

    void TellPlant(Plant plant) => _account.Push(new RespGarden.Plant { data = plant });

    /// <summary>Removes a plant from its bed, if it has one, and from the garden.</summary>
    public void RemovePlant(Plant plant)
    {
        var bed = BedOf(plant);
        if (bed is { hasBramble: not 0 }) throw new RefusedException(ErrorCodes.TOO_EARLY); // the brambles are holding it
        if (bed is not null) Put(null, bed);
        _kept.plants.Remove(plant.gId);
        _account.Push(new RespGarden.PlantDelete { gId = plant.gId });
        if (bed is not null) CountExperience();
    }

    public void NoteInBook(string plantId, string origin)
    {
        if (_kept.book.ContainsKey(plantId)) return;
        var entry = _kept.book[plantId] = new() { plantId = plantId, unlockedAt = Now, unlockedBy = origin, HasReward = true };
        _account.Push(entry);
        string type = _account.Need<TplGardenPlant>(plantId).type;
        if (_kept.families.ContainsKey(type)
                || Tables.Rows<TplGardenPlant>().Any(row => row.Value.type == type && !_kept.book.ContainsKey(row.Key)))
            return;
        var family = _kept.families[type] = new() { type = type, HasReward = true };
        _account.Push(family);
    }

    // ---- everything at once

    public RespGarden.InitData All()
    {
        RespGarden.CultivationFieldData[] beds = [.. Beds()];
        _kept.told = [.. beds.Select(static bed => bed.itemId)];
        return new()
        {
            cultivationFields = beds,
            seeds = [.. _kept.seeds.Select(static seed =>
                new RespGarden.SeedData { seedId = seed.Key.Split('-')[0], parentTplId = seed.Key.Split('-')[1], stack = seed.Value })],
            plants = [.. _kept.plants.Values],
            fairies = [.. _kept.moths],
            reagentOrders = Reagents.CupsOf(_account)
        };
    }

    public RespGarden.Handbook Book => new() { plants = [.. _kept.book.Values], types = [.. _kept.families.Values] };
}
