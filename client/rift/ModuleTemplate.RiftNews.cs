namespace Town;

// What is new for the player in the rifts, row by row.
public partial class ModuleTemplate
{
    /// <summary>Whether the player has not looked at some event yet.</summary>
    public bool HasNewRiftEventInType(string typeId) => GetRiftEventTypeTpl(typeId)?.type switch
    {
        1 => GetRiftEventIdsByTypeId(typeId).Exists(moduleRift.GetRiftEventNew),
        2 => GetRiftEventChaptersByTypeId(typeId).SelectMany(id => GetRiftEventChapterTpl(id)?.eventIds ?? [])
            .Any(moduleRift.GetRiftEventNew),
        _ => false
    };

    public bool HasNewRiftEventInType(int type) => GetRiftEventTypeIdsByType(type).Exists(HasNewRiftEventInType);

    public bool NeedNotifyAnyRiftEvent() =>
        Rows<TplRiftEventType>().Values.Any(type => HasNewRiftEventInType(type.id)) || CanClaimAnyChainEventReward();

    public bool CanClaimAnyChainEventReward() =>
        GetRiftEventTypeIdsByType(2).Exists(static chain => moduleRift.GetChainEventRewardStatus(chain) == 1);

    /// <summary>Whether the player was among the first at some milestone and has not taken the reward.</summary>
    public bool CanGetRiftMilestoneReward() =>
        Rows<TplRiftGlobalReward>().Keys.Select(static id => id.ToInt())
            .Any(static chapter => moduleRift.GetRiftMilestoneTopPlayerData(chapter) is { Length: > 0 }
                && moduleRift.CanClaimRiftFirstFinishReward(chapter));
}
