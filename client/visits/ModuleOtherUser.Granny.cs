namespace Town;

// Granny, the friend whom everybody has. She comes from the tables and has no account on the server.
public partial class ModuleOtherUser
{
    static string Npc(int index) => Settings.NpcFriendInfo.ElementAtOrDefault(index) ?? "";

    public string npcHomeMapId => ValueWhenUse.Get(static () => Npc(3));

    public string _npcGardenMapId => ValueWhenUse.Get(static () => Npc(5));

    public int _npcGardenLevel =>
        ValueWhenUse.Get(static () => Npc(6) is not "" and var level ? level.ToInt() : moduleTpl.GetGardenLevelByExp(int.MaxValue));

    /// <summary>Granny's account: one record for all visits, with her name in the current language.</summary>
    public RespCommon.OtherAccount _npcAccountInfo
    {
        get
        {
            var card = ValueWhenUse.Get(static () =>
                new RespCommon.OtherAccount { gId = QMConfig.ACCOUNT_NPC, level = Npc(1).ToInt(), exp = Npc(2).ToInt(), icon = Npc(4) });
            card.name = UtilsFunc.I18n(Npc(0));
            return card;
        }
    }

    public string? GetNPCName() => _npcAccountInfo.name;

    public string? GetNPCIcon() => _npcAccountInfo.icon is not "" and var icon ? icon : null;

    /// <summary>Loads what changes in Granny's town from day to day. The visit goes on even if that fails.</summary>
    public async Task<bool> GetNPCHomeData()
    {
        if (await moduleNet.SendAsync(new ReqGetNpcHomeData()) is not { data: { } home } || _account is null) return false;
        _account.setLiked = home.setLiked;
        _account.liked = home.liked;
        _orderShipData = home.orderShipData;
        _freighterData = home.freighterData;
        foreach (var ship in _freighterData ?? []) SetNpcFreighterData(ship);
        moduleFriend.SetNPCHomeMapVersion();
        LoadBuildPlaceData(home.buildingPlaceData);
        return true;
    }

    /// <summary>Fills all crates of one of Granny's freighters but the one for which she asks.</summary>
    static void SetNpcFreighterData(FreighterData ship)
    {
        ship.order ??= [];
        int missing = ship.helpInfo?.idx ?? -1;
        if (ship.order.Length == 0 || (ship.status == FreighterData.LOADING && missing == -1)) ship.status = FreighterData.AWAY;
        else if (ship.status == FreighterData.LOADING)
            ship.progress = [.. Enumerable.Range(0, ship.order.Length).Where(crate => crate != missing)];
    }

    /// <summary>Takes Granny's garden as it is from its map.</summary>
    public void InitNPCGarden()
    {
        _gardenCulFields = MapManager.Instance.GetFieldDataFromMapData();
        _gardenPlants = MapManager.Instance.GetPlantDataFromMapData();
        _gardenBaseData = new() { level = _npcGardenLevel, effectiveExp = moduleGarden.GetLevelUpExp(_npcGardenLevel) };
        int fairies = moduleTpl.GetNumberValueInRange(Settings.FairyNumberDict, _npcGardenLevel) ?? 0;
        _gardenFairies = [.. Enumerable.Range(1, fairies).Select(static index => new RespGarden.FairyData { idx = index, leftCost = 1 })];
    }
}
