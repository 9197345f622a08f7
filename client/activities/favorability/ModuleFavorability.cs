namespace Town;

/// <summary>How much the townspeople like the player. With each level of it they tell a story, and give a present after it.</summary>
public sealed class ModuleFavorability : ModuleBase
{
    readonly Dictionary<string, RespCommon.RoleFavorabilityData> _roles = [];

    public override void Init()
    {
        WatchState<RespRoleFavorabilityUpdate>(news => { if (news.data is { } role) _roles[role.roleId] = role; });
        WatchEvent(moduleStory, ModuleStory.EVENT_STORY_END, (_, param) => { if (param is [{ } story, ..]) Thank($"{story}").Forget(); });
    }

    public override void ClearUserCache() => _roles.Clear();

    public override Task<bool> OnGameInit() => Load(new ReqGetRoleFavorabilityData(), reply =>
    {
        foreach (var role in reply?.data ?? []) _roles[role.roleId] = role;
    });

    public TplFavorabilityLevel? GetFavorabilityLevelTpl(string favorabilityId, int level) =>
        Array.Find(moduleTpl.favorabilityLevels, row => row.dictId == favorabilityId && row.level == level);

    TplFavorabilityLevel? LevelOf(string? roleId, int level) =>
        moduleTpl.GetNPCRoleTpl(roleId) is { } role ? GetFavorabilityLevelTpl(role.favorabilityId, level) : null;

    public TplFavorabilityLevel? GetFavorabilityLevelTplByNpcAndLv(string npcId, int level) =>
        LevelOf(moduleTpl.GetNPCTpl(npcId)?.roleId, level);

    /// <summary>The player's friendship with a character; null for those who can't be befriended.</summary>
    public RespCommon.RoleFavorabilityData? GetNpcFavorabilityData(string npcId) =>
        GetNpcRoleFavorabilityData(moduleTpl.GetNPCTpl(npcId)?.roleId ?? "");

    public RespCommon.RoleFavorabilityData? GetNpcRoleFavorabilityData(string npcRoleId) => _roles.GetValueOrDefault(npcRoleId);

    /// <summary>If the player is at home, lets the first character who has a story to tell begin.</summary>
    public bool CheckTriggerRewardStory()
    {
        if (!moduleMap.IsHomeMap()) return false;
        foreach (var role in _roles.Values.Where(static role => role.rewardLevel < role.level))
        {
            if (LevelOf(role.roleId, role.rewardLevel + 1) is not { rewardStoryId: not "" } row
                    || (moduleMap.curNPCLimitMapId != "" && row.unlockNpcLimitMap != ""))
                continue;
            if (StoryDataManager.Instance.TriggerStoryById(row.rewardStoryId)) return true;
        }
        return false;
    }

    /// <summary>
    /// Claims the present of the character who has told this story; the story may have had to wait for others.
    /// Until the server confirms the present, the story comes again.
    /// </summary>
    async Task Thank(string story)
    {
        if (_roles.Values.FirstOrDefault(role => role.rewardLevel < role.level
                && LevelOf(role.roleId, role.rewardLevel + 1)?.rewardStoryId == story) is { } teller)
            await GetRoleFavorabilityRewardAsync(teller.roleId, teller.rewardLevel + 1);
    }

    public Task<bool> GetRoleFavorabilityRewardAsync(string roleId, int level) =>
        this.Claim(new ReqGetRoleFavorabilityReward(roleId, level), static reply => reply.rewards);
}
