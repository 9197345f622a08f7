namespace Town.Server;

/// <summary>Blessings, the buffs of the guild mine:
/// those that a player has, and those on offer from each new map and from buildings there.</summary>
public static partial class Blessings
{
    const int CHOICES = 3;

    /// <summary>On how many maps an old compass points the way out.</summary>
    const int OLD_COMPASS = 3;

    /// <summary>What is saved of a player's blessings for one run.</summary>
    [Kept("Town.Server.Blessings+Wishes")]
    sealed class Wishes
    {
        public List<GuildMineBuffData> held = [];

        /// <summary>The layer up to which blessings that last for some layers have been counted down.</summary>
        public int layer;
        public GuildMineBuffData[] offer = [];

        /// <summary>One offer for each statue of this map that was given something; empty once the player has chosen.</summary>
        public List<BuildingBuffData> thanks = [];
        public List<ProfiteerData> deals = [];
        public int compassTimes;

        /// <summary>Whether the profiteer has lent a blessing on this map.</summary>
        public bool hasBorrowed;
    }

    static Wishes Of(Account account) => account.Get<Wishes>();

    static List<TplGuildMineBuff> Working(Account account) =>
        GuildMineBuffRules.Working(Of(account).held, account.Tables.Row<TplGuildMineBuff>);

    /// <summary>What all blessings that work now add up to for one parameter.</summary>
    public static int Sum(Account account, string param) => GuildMineBuffRules.Sum(Working(account), param);

    /// <summary>The blessings that the player can choose from on the current stage: three, or none.</summary>
    public static GuildMineBuffData[] Offers(Account account) => Of(account).offer;

    /// <summary>For how many maps the compass still shows the way out: -1 for all.</summary>
    public static int CompassTimes(Account account) => Of(account).compassTimes;

    // ---- coming and going

    static void Tell(Account account, IEnumerable<GuildMineBuffData> list, IEnumerable<string> deleteList) =>
        account.Push(new RespBuffListData { list = [.. list], deleteList = [.. deleteList] });

    static GuildMineBuffData Describe(TplGuildMineBuff row) => (row.layers, row.stages) switch
    {
        (> 0 and var layers, _) => new() { tplId = row.id, layer = layers },
        (_, > 0 and var stages) => new() { tplId = row.id, stage = stages },
        _ => new() { tplId = row.id, layer = GuildMineBuffRules.FOREVER }
    };

    /// <summary>Gives the player a blessing. One that they already have starts over.</summary>
    public static void Give(Account account, string id)
    {
        var row = account.Need<TplGuildMineBuff>(id);
        var held = Of(account).held;
        var buff = Describe(row);
        int index = held.FindIndex(one => one.tplId == id);
        if (index < 0) held.Add(buff);
        else held[index] = buff;
        Tell(account, [buff], []);
        if (row.GetParam(QMConfig.GMINEAWAKESHIELD).ToInt() is not 0 and var shield)
        {
            GuildMine.Need(account).awakeValue -= shield;
            GuildMine.Tell(account);
        }
    }

    public static void TakeAway(Account account, string id)
    {
        Of(account).held.RemoveAll(one => one.tplId == id);
        Tell(account, [], [id]);
    }

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What == Deeds.DreamStage) Arrive(account, PlayerMap.Of(account, deed.MapId));
        else if (deed.What == Deeds.DreamEnd) Forget(account);
        else if (deed.What == Deeds.BuildingFinish && GuildMine.IsGuildMineMap(account, deed.MapId)) Thank(account, deed.MapId, deed.Id);
    }

    static void Arrive(Account account, PlayerMap map)
    {
        var wishes = Of(account);
        int layer = GuildMine.Need(account).layer;
        if (wishes.layer == 0)
            foreach (var row in StarPlate.Help(account).ToArray()) Give(account, row.id);
        else Age(account, wishes, isDeeper: layer != wishes.layer);
        if (wishes.compassTimes > 0) wishes.compassTimes--;
        wishes.layer = layer;
        wishes.offer = Draw(account, static _ => true);
        wishes.hasBorrowed = false;
        wishes.thanks.Clear();
        wishes.deals.Clear();
        if (Sum(account, QMConfig.GMINELIGHTHOUSE) > 0) map.LiftFog();
        else if (wishes.compassTimes != 0) ShowWayOut(account, map);
    }

    static void Age(Account account, Wishes wishes, bool isDeeper)
    {
        foreach (var buff in wishes.held)
            if (buff.layer == 0) buff.stage--;
            else if (isDeeper && buff.layer > 0 && --buff.layer == 0) buff.stage = 0;
        string[] over = [.. wishes.held.Where(static buff => buff is { layer: 0, stage: <= 0 }).Select(static buff => buff.tplId)];
        wishes.held.RemoveAll(buff => over.Contains(buff.tplId));
        if (wishes.held.Count + over.Length > 0) Tell(account, wishes.held, over);
    }

    static void Forget(Account account)
    {
        var wishes = Of(account);
        if (wishes.held.Count > 0) Tell(account, [], wishes.held.Select(static buff => buff.tplId));
        wishes.held.Clear();
        wishes.thanks.Clear();
        wishes.deals.Clear();
        wishes.layer = 0;
        wishes.offer = [];
        wishes.compassTimes = 0;
    }

    /// <summary>Draws three blessings that help with different things. Rare ones come rarely, and those that would do nothing only
    /// when there are no others.</summary>
    static GuildMineBuffData[] Draw(Account account, Func<TplGuildMineBuff, bool> fits)
    {
        var strongest = Working(account).ToDictionary(static row => row.group, static row => row.strength);
        return [.. account.Tables.Sorted<TplGuildMineBuff>().Where(row => row.isShow == 1 && fits(row))
            .Select(row => (Row: row, Chance: account.World.Dice().NextDouble() * RarityOf(row)))
            .OrderBy(one => DoesNothing(one.Row)).ThenBy(static one => one.Chance)
            .Select(static one => one.Row).DistinctBy(static row => row.group).Take(CHOICES).Select(Describe)];

        bool DoesNothing(TplGuildMineBuff row) => strongest.GetValueOrDefault(row.group) >= row.strength;
    }

    static int RarityOf(TplGuildMineBuff row) => row.quality switch
    {
        QMConfig.GUILDMINE_BUFF_QUALITY_GREEN => 1,
        QMConfig.GUILDMINE_BUFF_QUALITY_BLUE => 2,
        _ => 4
    };

    static void Choose(Account account, GuildMineBuffData[] offer, int index) =>
        Give(account, index >= 0 && index < offer.Length ? offer[index].tplId : throw new RefusedException(ErrorCodes.NOT_THERE));

    // ---- the choice on each new map

    [Request<ReqGuildMineGetBuffData>]
    static RespBuffListData GetHeld(Account account) => new() { list = [.. Of(account).held], deleteList = [] };

    [Request<ReqGuildMineSelectBuffForMap>]
    static void ChooseFromDream(Account account, int index)
    {
        Choose(account, Of(account).offer, index);
        Of(account).offer = [];
    }

    /// <summary>Returns a building of the player's current map. Refuses if it isn't ready to be used.</summary>
    static (PlayerMap Map, RespCommon.MapItemInfo Item) Ready(Account account, string mapId, string itemId, string logic)
    {
        var (map, item, _) = GuildMineThings.Find(account, mapId, itemId, logic);
        return item.status == Construction.UNUSED ? (map, item) : throw new RefusedException(ErrorCodes.NOT_THERE);
    }

    static void Use(PlayerMap map, RespCommon.MapItemInfo item)
    {
        item.status = Construction.FINISHED;
        map.Change(item);
    }

    // ---- the compass

    [Request<ReqGuildMineCompass>]
    static RespCompassTimesData AskCompass(Account account, string itemId)
    {
        var run = GuildMine.Need(account);
        var wishes = Of(account);
        if (GuildMine.Season(account) is not { } season || (itemId != season.newCompassItemId && itemId != season.oldCompassItemId))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (wishes.compassTimes != 0) throw new RefusedException(ErrorCodes.NO_MORE);
        account.Pay(itemId, 1, bag: Bags.Dream);
        wishes.compassTimes = itemId == season.newCompassItemId ? GuildMineBuffRules.FOREVER : OLD_COMPASS;
        ShowWayOut(account, PlayerMap.Of(account, run.MapId));
        return new() { compassTimes = wishes.compassTimes };
    }

    /// <summary>Clears the fog around the ways out of a map, and nowhere else.</summary>
    static void ShowWayOut(Account account, PlayerMap map)
    {
        var (width, height) = (map.File.Layout.width / Fog.BLOCK, map.File.Layout.height / Fog.BLOCK);
        byte[] fog = [.. map.FogBytes];
        foreach (var cell in map.BuildingsOf(QMConfig.LOGIC_TYPE_GUILDMINE_EXIT).Select(way => map.CellOf(way.posId)))
            Fog.Open(fog, width, height, new(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK), static _ => false, out _);
        map.SetFog(Convert.ToBase64String(fog));
        if (account.Record.currentMapId == map.Id) account.Push(new RespMapFogUpdate { mapId = map.Id, fogData = map.Fog });
    }

    // ---- finds

    /// <summary>Gives and returns what blessings add to the finds when something is cleared away.</summary>
    public static RespCommon.DropInfo[] GiveMore(Account account, string mapId, List<RespCommon.DropInfo> found)
    {
        if (!GuildMine.IsGuildMineMap(account, mapId)) return [];
        var working = Working(account);
        int doubles = GuildMineBuffRules.Sum(working, QMConfig.GMINERESDROPCRITICALVAL);
        List<RespCommon.DropInfo> more = [];
        foreach (var drop in found.Where(static drop => drop.count > 0 && drop.itemId != QMConfig.ITEM_EXP))
        {
            if (Comes(doubles)) more.Add(new() { itemId = drop.itemId, count = drop.count });
            foreach (var row in working.Where(row => row.logic == QMConfig.GMINE_BUFF_LOGIC_RESOURCEDROPBYITEM
                    && row.itemId == drop.itemId))
                if (Comes(row.ratio)) more.Add(new() { itemId = drop.itemId, count = row.count });
        }
        foreach (var drop in more) account.Give(drop.itemId, drop.count, Causes.Mine, account.BagOn(mapId));
        return [.. more];

        bool Comes(int percent) => percent > 0 && account.World.Dice().Next(100) < percent;
    }
}
