namespace Town.Server;

/// <summary>The star plate on a player's card.
/// Runs in the guild mine raise its level and bring what its gems cost; the gems give blessings there.</summary>
public static class StarPlate
{
    /// <summary>A new sky comes with every third level.</summary>
    const int LEVELS_A_SKY = 3;

    [Kept("Town.Server.StarPlate+Plate")]
    sealed class Plate
    {
        /// <summary>A point for each map of the guild mine.</summary>
        public int experience;
        public Dictionary<string, int> gems = [];
        public List<string> skies = [];
        public string[] slots = ["", "", ""];
        public string sky = "";
    }

    /// <summary>The first map of the guild mine brings the plate, then each level takes five more than the last one: 5, 10, 15…</summary>
    public static int LevelAt(int experience)
    {
        if (experience < 1) return 0;
        int level = 1;
        while (experience >= 5 * level * (level + 1) / 2) level++;
        return level;
    }

    static int LevelOf(Account account) => LevelAt(account.Get<Plate>().experience);

    static Plate NeedAwake(Account account)
    {
        if (LevelOf(account) == 0 || GuildMine.Of(account) is not null) throw new RefusedException(ErrorCodes.TOO_EARLY);
        return account.Get<Plate>();
    }

    // ---- what it helps with

    /// <summary>The rows of the blessings that the gems on the plate give.</summary>
    public static IEnumerable<TplGuildMineBuff> Help(Account account)
    {
        var plate = account.Get<Plate>();
        return from gem in plate.slots
               where gem != "" && plate.gems.ContainsKey(gem)
               let buff = account.Recall<TplGuildMineBuff>(LevelRow(account, gem, plate.gems[gem])?.buffId)
               where buff is not null
               select buff;
    }

    /// <summary>Whether an item is for the plate. Such items go home at once.</summary>
    public static bool Takes(Account account, string itemId) =>
        account.Tables.Row<TplItem>(itemId)?.logic is QMConfig.ITEM_LOGIC_DREAMSTARPLATE_EXP
            or QMConfig.ITEM_LOGIC_DREAMSTARPLATE_BACKGROUND
        || account.Tables.Sorted<TplDreamStarPlateGemLevel>().Any(row => row.costIds.Contains(itemId));

    static TplDreamStarPlateGemLevel? LevelRow(Account account, string gem, int level) =>
        int.TryParse(gem, out int id) ? account.Tables.Row<TplDreamStarPlateGemLevel>(id * 100 + level) : null;

    // ---- how it grows

    /// <summary>Gives the plate experience, and what its gems cost: for the very first map of the guild mine, and then for every one
    /// to which the player finds the way. A deeper layer also brings polish. Starting a run again and again brings nothing.</summary>
    [Hears]
    static void Dream(Account account, Deed deed)
    {
        if (deed.What != Deeds.DreamStage || (GuildMine.Need(account).stages == 1 && account.Get<Plate>().experience > 0)) return;
        Grow(account, 1);
        account.Give(account.Settings.DreamStarPlateItemId, 1);
        if (GuildMine.Need(account).layer > 1 && deed.Id == GuildMine.Season(account)?.startStageId)
            account.Give(account.Settings.DreamStarPlateDeepItemId, 1);
    }

    /// <summary>Adds experience to the plate. Some items do so, too.</summary>
    public static bool Grow(Account account, int experience)
    {
        var plate = account.Get<Plate>();
        int before = LevelOf(account);
        plate.experience += experience;
        int level = LevelOf(account);
        if (level == before) return true;
        account.Push(RecordOf(account));
        string[] skies =
            [.. account.Tables.Sorted<TplDreamStarPlateBackground>().OrderBy(static sky => sky.sort).Select(static sky => sky.id)];
        for (int sky = 1; sky < skies.Length && sky * LEVELS_A_SKY <= level; sky++) Unroll(account, skies[sky]);
        return true;
    }

    public static bool Unroll(Account account, string sky)
    {
        var skies = account.Get<Plate>().skies;
        if (account.Tables.Row<TplDreamStarPlateBackground>(sky) is null) return false;
        if (skies.Contains(sky)) return true;
        skies.Add(sky);
        account.Push(new RespDreamStarPlate.Background { tplId = sky });
        return true;
    }

    // ---- what the client asks for

    static RespDreamStarPlate.Plate RecordOf(Account account)
    {
        var plate = account.Get<Plate>();
        return new() { level = LevelOf(account), background = plate.sky, gemIds = plate.slots };
    }

    [Request<ReqGetDreamStarPlateData>]
    static RespCommonUpdate<RespDreamStarPlate.Owned> Get(Account account) => new()
    {
        data = new()
        {
            plate = RecordOf(account),
            gems = [.. account.Get<Plate>().gems.Select(static gem => new RespDreamStarPlate.Gem { tplId = gem.Key, level = gem.Value })],
            backgrounds = [.. account.Get<Plate>().skies.Select(static sky => new RespDreamStarPlate.Background { tplId = sky })]
        }
    };

    [Request<ReqUpdateDreamStarPlateGems>]
    static void SetGems(Account account, string[] gemIds)
    {
        var plate = NeedAwake(account);
        string[] gems = [.. gemIds.Where(static gem => gem != "")];
        if (gemIds.Length != RespDreamStarPlate.Plate.SLOTS || !gems.All(plate.gems.ContainsKey) || gems.Distinct().Count() < gems.Length)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        plate.slots = gemIds;
    }

    [Request<ReqUpdateDreamStarPlateBackground>]
    static void SetSky(Account account, string tplId)
    {
        var plate = NeedAwake(account);
        if (!plate.skies.Contains(tplId) && tplId != account.Settings.DreamStarPlateDefaultBackground)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        plate.sky = tplId;
    }

    [Request<ReqUpgradeDreamStarPlateGem>]
    static RespUpgradeDreamStarPlateGem Polish(Account account, string tplId)
    {
        var plate = NeedAwake(account);
        account.Need<TplDreamStarPlateGem>(tplId);
        int level = plate.gems.GetValueOrDefault(tplId) + 1;
        var row = LevelRow(account, tplId, level) ?? throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayAll(row.costIds, row.costNums, Causes.Upgrade);
        plate.gems[tplId] = level;
        return new() { level = level };
    }

    [OnCard]
    static void ShowOnCard(Account host, RespCommon.OtherAccount card)
    {
        if (LevelOf(host) == 0) return;
        var plate = host.Get<Plate>();
        card.dreamStarPlate = RecordOf(host);
        card.dreamStarPlate.gems =
            [.. plate.slots.Select(gem => new RespDreamStarPlate.Gem { tplId = gem, level = plate.gems.GetValueOrDefault(gem) })];
    }

    // ---- testers

    /// <summary>Has been in the guild mine for a while: a plate of level 3 with two gems, a new sky, and dust for more.</summary>
    [Prepared("gallery")]
    [Prepared("plate")]
    static void WithPlate(Account account)
    {
        var plate = account.Get<Plate>();
        plate.experience = 16;
        plate.skies = ["2902"];
        plate.sky = "2901";
        plate.gems["2901"] = 2;
        plate.gems["2902"] = 1;
        plate.gems["2904"] = 1;
        plate.slots = ["2901", "2902", ""];
        account.Give(account.Settings.DreamStarPlateItemId, 9);
        account.Give(account.Settings.DreamStarPlateDeepItemId, 1);
    }
}
