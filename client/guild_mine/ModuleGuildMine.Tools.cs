namespace Town;

// Upgradable tools, the shops inside the mine, and the brewing of energy drinks.
public sealed partial class ModuleGuildMine
{
    readonly Dictionary<string, int> _dictGuildMineToolsAttrData = [];

    /// <summary>The goods of the shops, by map and building.</summary>
    readonly Dictionary<string, RespGuildMineShopData> _dictShopDataByBuilding = [];

    /// <summary>What can be added to an energy drink, in the order that it had when the window opened.</summary>
    readonly List<string> _optionItemList = [];

    void ForgetTools()
    {
        _dictGuildMineToolsAttrData.Clear();
        _optionItemList.Clear();
        ForgetShops();
    }

    /// <summary>Forgets the goods of the shops, as each stage has others.</summary>
    void ForgetShops() => _dictShopDataByBuilding.Clear();

    // ---- tools

    public int GetToolsLevel(string attr) => _dictGuildMineToolsAttrData.GetValueOrDefault(attr);

    public async Task<bool> GuildMineGetToolsAttrData()
    {
        if (await moduleNet.SendAsync(new ReqGuildMineGetToolsAttrData()) is not { data: { } tools }) return false;
        foreach (var tool in tools) _dictGuildMineToolsAttrData[tool.attr] = tool.level;
        ToolsHaveChanged();
        return true;
    }

    /// <param name="level">The next level.</param>
    public async Task<bool> GuildMineLevelUpToolsAttr(string attr, int level)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildMineLevelUpToolsAttr(attr, level))) return false;
        _dictGuildMineToolsAttrData[attr] = level;
        ToolsHaveChanged();
        return true;
    }

    void ToolsHaveChanged()
    {
        ForgetCosts();
        DispatchEvent(EVENT_TOOLSLEVEL_UPDATE);
    }

    // ---- shops

    public RespGuildMineShopData? GetShopData(string mapId, string itemId) =>
        _dictShopDataByBuilding.GetValueOrDefault(ObjectKey.Of(mapId, itemId));

    public int GetShopPrice(TplGuildMineShopLib goods) => GuildMineShopRules.Price(goods, GetBuffValueByParam);

    /// <summary>Whether a shop has anything that the player can pay for. This isn't known before its goods are loaded.</summary>
    public bool GetShowShopTips(string mapId, string itemId)
    {
        if (GetShopData(mapId, itemId) is not { } shop || GetTplGuildMine() is not { } season) return false;
        int gold = moduleItem.GetItemCount(season.goldItemId);
        return shop.goodsList.Where((id, index) => shop.GetStatusByIdx(index) == 0 && moduleTpl.GetGuildMineShopLibTpl(id) is { } goods
            && GetShopPrice(goods) <= gold).Any();
    }

    public async Task<bool> GuildMineGetShopData(string mapId, string itemId)
    {
        if (GetShopData(mapId, itemId) is not null) return true;
        if (await moduleNet.SendOnceAsync(new ReqGuildMineGetShopData(mapId, itemId)) is not { goodsList: not null } shop) return false;
        _dictShopDataByBuilding[ObjectKey.Of(mapId, itemId)] = shop;
        DispatchEvent(EVENT_SHOP_UPDATE);
        return true;
    }

    public async Task<bool> GuildMineBuyShopGoods(string mapId, string itemId, string tplId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGuildMineBuyShopGoods(mapId, itemId, tplId)) is not { } reply) return false;
        if (GetShopData(mapId, itemId) is { } shop)
        {
            shop.buyIdxs = reply.buyIdxs;
            shop.needCalculate = true;
        }
        DispatchEvent(EVENT_SHOP_UPDATE);
        return true;
    }

    // ---- energy drinks

    /// <param name="firstOpen">Whether the window has just opened. Otherwise nothing changes its place, even when it is used up.</param>
    public List<string> GetSortOptionalItemList(bool firstOpen)
    {
        if (!firstOpen) return _optionItemList;
        _optionItemList.Clear();
        _optionItemList.AddRange(moduleTpl.guildMineSpirtualOptional.Select(static row => row.id)
            .Where(static id => moduleItem.GetItemCount(id) > 0).OrderByDescending(static id => moduleItem.GetItemCount(id)));
        return _optionItemList;
    }

    /// <param name="optionalId">Something to put in as well; "" for nothing.</param>
    public Task<bool> GuildMineSpirtualCompose(string itemId, string optionalId, int optionalNum) =>
        moduleNet.SendOnceAsync(new ReqGuildMineSpirtualCompose(itemId, optionalId, optionalNum));
}
