namespace Town;

// The profiteer (Orlo, asleep), who takes a permanent blessing and lets the player choose another one for it.
public sealed partial class ModuleGuildMine
{
    /// <summary>Deals for which the player has paid but not chosen yet, by map and building.</summary>
    readonly Dictionary<string, ProfiteerData> _dictProfiteerData = [];

    public ProfiteerData? GetProfiteerBuffData(string mapId, string itemId) =>
        _dictProfiteerData.GetValueOrDefault(ObjectKey.Of(mapId, itemId));

    public async Task<bool> GuildMineGetProfiteerData()
    {
        if (await moduleNet.SendAsync(new ReqGuildMineGetProfiteerData()) is not { } reply) return false;
        foreach (var deal in reply.data ?? []) _dictProfiteerData[ObjectKey.Of(deal.mapId, deal.itemId)] = deal;
        return true;
    }

    public async Task<bool> GuildMineProfiteerCostBuff(string mapId, string itemId, string costBuffId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGuildMineProfiteerCostBuff(mapId, itemId, costBuffId)) is not { buffList: { } offer })
            return false;
        _dictProfiteerData[ObjectKey.Of(mapId, itemId)] = new()
        {
            mapId = mapId, itemId = itemId, costBuffId = costBuffId, buffList = offer, selectBuffId = ""
        };
        DispatchEvent(EVENT_BUFF_UPDATE);
        GUIManager.Instance.HideLayout(LayoutType.GuildMineProfiteerView);
        GuildMineBuffView.Show(mapId, itemId, isProfiteer: true);
        return true;
    }

    /// <summary>Takes the first blessing that the profiteer gives in exchange. Some trades are worth a second one.</summary>
    public async Task<bool> GuildMineProfiteerSelBuff(string mapId, string itemId, string selBuffId, int index)
    {
        if (await moduleNet.DoOnceAsync(new ReqGuildMineProfiteerSelBuff(mapId, itemId, index)) is not { } reply) return false;
        GUIManager.Instance.HideLayout(LayoutType.GuildMineBuffView);
        if (GetProfiteerBuffData(mapId, itemId) is { } deal)
        {
            if (reply.buffList is { Length: > 0 } second)
            {
                deal.selectBuffId = selBuffId;
                deal.buffList = second;
                GuildMineBuffView.Show(mapId, itemId, isProfiteer: true);
            }
            else _dictProfiteerData.Remove(ObjectKey.Of(mapId, itemId));
        }
        DispatchEvent(EVENT_BUFF_UPDATE);
        return true;
    }

    public async Task<bool> GuildMineProfiteerSecondSelBuff(string mapId, string itemId, int index)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildMineProfiteerSecondSelBuff(mapId, itemId, index))) return false;
        GUIManager.Instance.HideLayout(LayoutType.GuildMineBuffView);
        _dictProfiteerData.Remove(ObjectKey.Of(mapId, itemId));
        DispatchEvent(EVENT_BUFF_UPDATE);
        return true;
    }

    /// <summary>Asks the profiteer for a free blessing, which he lends to players who have none to trade.</summary>
    public async Task<bool> GuildMineProfiteerInherentBuff() => await moduleNet.SendAsync(new ReqGuildMineProfiteerInherentBuff());
}
