namespace Town;

/// <summary>Research tickets, called forecasts in the game, which improve orders and production for a while:
/// which are in effect, and what they do.</summary>
public sealed class ModuleResearchCenter : ModuleBase
{
    public const string EVENT_RESEARCHCENTER_UPDATE = nameof(EVENT_RESEARCHCENTER_UPDATE);

    /// <summary>The tickets in effect by their ids, in the order in which they began.</summary>
    readonly OrderedDictionary<string, ResearchCenterData> _dictResearchCenterData = [];

    /// <summary>Whether a ticket is being dragged to a place. A drag that begins in another direction moves the list.</summary>
    public bool horizontalBegin;

    public override void ClearUserCache()
    {
        _dictResearchCenterData.Clear();
        horizontalBegin = false;
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetResearchCenterData(), reply =>
    {
        if (reply is null) return;
        _dictResearchCenterData.Clear();
        foreach (var ticket in reply.data ?? []) _dictResearchCenterData[ticket.tplId] = ticket;
    });

    /// <summary>What the tickets that work now add, in per cent. Two for the same thing don't add up: the later one counts.</summary>
    /// <param name="logic">"orderBoardMoney", "orderBoardExp", "orderShipMoney", "orderShipExp", "orderShipTime", "composeTime",
    /// "field" or "livestock".</param>
    public int GetResearchCenterBuffVal(string logic) =>
        ResearchCenterRules.Help(_dictResearchCenterData.Values.Where(IsLive)
            .Select(static ticket => moduleTpl.GetResearchCenterTpl(ticket.tplId)), logic);

    static bool IsLive(ResearchCenterData ticket) => Now < ticket.endTime;

    public List<ResearchCenterData> GetResearchList() => [.. _dictResearchCenterData.Values.Where(IsLive)];

    /// <summary>The tickets that can be bought, and those that the player has.</summary>
    public List<TplResearchCenter> GetShowTicketList() =>
        [.. moduleTpl.researchCenter.Where(static row => row.costIds.Length > 0 || moduleItem.CountInMainBag(row.id) > 0)];

    /// <summary>How long a ticket is still in effect, as a countdown.</summary>
    public string GetTicketRemainTime(string tplId)
    {
        int left = _dictResearchCenterData.TryGetValue(tplId, out var ticket) ? TimeManager.Instance.GetRemainTime(ticket.endTime) : 0;
        if (left < 1) Drop(tplId);
        return UtilsFunc.formatH2M2S2Timer(left);
    }

    /// <summary>Removes tickets that have run out, one per frame.</summary>
    public override void OnUpdate()
    {
        foreach (var ticket in _dictResearchCenterData.Values)
        {
            if (IsLive(ticket)) continue;
            Drop(ticket.tplId);
            return;
        }
    }

    /// <param name="useGem">Whether to pay with the goods that its row names, instead of using a ticket from the bag.</param>
    /// <param name="autoBuy">Whether gems pay for what is missing of these goods.</param>
    public async Task StartRsearch(string itemId, bool useGem, bool autoBuy)
    {
        if (await moduleNet.SendOnceAsync(new ReqUseResearchTicket(itemId, useGem, autoBuy)) is not { } ticket) return;
        ticket.tplId = itemId;
        Hold(ticket);
    }

    public async Task<bool> DeleteRsearch(string itemId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqDeleteResearchTicket(itemId))) return false;
        Drop(itemId);
        return true;
    }

    /// <summary>Puts a ticket into effect.</summary>
    public void Hold(ResearchCenterData ticket)
    {
        _dictResearchCenterData[ticket.tplId] = ticket;
        DispatchEvent(EVENT_RESEARCHCENTER_UPDATE);
    }

    void Drop(string tplId)
    {
        if (_dictResearchCenterData.Remove(tplId)) DispatchEvent(EVENT_RESEARCHCENTER_UPDATE);
    }
}
