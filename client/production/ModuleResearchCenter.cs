namespace Town;

/// <summary>Research tickets: which of them work, and what they do.</summary>
public sealed class ModuleResearchCenter : ModuleBase
{
    public const string EVENT_RESEARCHCENTER_UPDATE = nameof(EVENT_RESEARCHCENTER_UPDATE);

    /// <summary>By ticket, in the order in which they began.</summary>
    readonly Dictionary<string, ResearchCenterData> _dictResearchCenterData = [];

    public override void ClearUserCache() => _dictResearchCenterData.Clear();

    /// <summary>A ticket begins to work.</summary>
    public void Hold(ResearchCenterData ticket)
    {
        _dictResearchCenterData[ticket.tplId] = ticket;
        DispatchEvent(EVENT_RESEARCHCENTER_UPDATE);
    }

    public List<ResearchCenterData> GetResearchList() => [.. _dictResearchCenterData.Values.Where(static ticket => ticket.endTime > TimeManager.Instance.GetServerTime())];

    /// <summary>As a countdown. Whoever looks at a ticket that has run out takes it away.</summary>
    public string GetTicketRemainTime(string tplId)
    {
        int left = _dictResearchCenterData.TryGetValue(tplId, out var ticket) ? TimeManager.Instance.GetRemainTime(ticket.endTime) : 0;
        if (left < 1 && _dictResearchCenterData.Remove(tplId)) DispatchEvent(EVENT_RESEARCHCENTER_UPDATE);
        return UtilsFunc.formatH2M2S2Timer(left);
    }

    [Unbuilt] public float GetResearchCenterBuffVal(string logic) => 0;
}
