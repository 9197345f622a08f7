/*
 * Keeps the bubble of a shared chest in step with the home event module, for the owner as well as
 * for visitors. News about this chest leads to RefreshData, which decides whether a part is on
 * offer, and a check each second withdraws the offer at expiry.
 */
namespace Town;

/// <summary>A chest that a guild opens together, in its owner's town. Its bubble is there as long as the player can take
/// something out of it today.</summary>
[ForBuildings(BuildType.SharedChest)]
public class BuildSharedChestGameObject() : BuildWithBubble("hud_sharedchest_tips", BubbleRule.NotMoved)
{
    /// <summary>
    /// Zero means that there is no expiry to watch.
    /// </summary>
    int _expireTime;
    RespHomeEvent.SharedChest? _offered;

    string Id => $"{m_data.id}";

    /// <summary>
    /// Null also for a chest that is over; a host's chest must be open to visitors, too.
    /// </summary>
    RespHomeEvent.SharedChest? Chest =>
        moduleOtherUser.Viewing
            ? moduleHomeEvent.GetSharedChestMemberDataByItemId(moduleOtherUser.account?.gId ?? "", Id)
            : moduleHomeEvent.GetSharedChestDataByItemId(Id);

    protected override bool HasSomethingToDo => _offered is not null;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        // The second value is the building's id, so news about other chests is ignored.
        Listen(moduleHomeEvent, ModuleHomeEvent.EVENT_SHARED_CHEST_UPDATE,
            (_, param) => { if (param is [_, var item] && $"{item}" == Id) RefreshData(); });
        RefreshData();
    }

    public void RefreshData()
    {
        var chest = Chest;
        if (chest is not null) _expireTime = chest.expireTime;
        bool canClaim = chest is not null && !moduleHomeEvent.IsSharedChestClaimed(chest.gId)
            && ModuleHomeEvent.HasFreePart(chest) && !ModuleHomeEvent.IsAtLimit(chest);
        _offered = canClaim ? chest : null;
        RefreshTips(false);
    }

    void ResetData()
    {
        _expireTime = 0;
        _offered = null;
        RefreshTips(false);
    }

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        // ResetData sets the time back to 0, so this happens once and not every second after
        // expiry.
        if (_expireTime != 0 && Now >= _expireTime) ResetData();
        Bubble?.SetActive(!StoryDataManager.Instance.IsCurrentStoryPlaying());
    }

    public override bool AnswersVisitors => true;

    public override bool CanDelete => moduleHomeEvent.CanDeleteSharedChest(Id);

    public override void OnClick()
    {
        // Asks for the chest itself and not for _offered, so one from which the player has already
        // taken a part still opens.
        if (Chest is not null) SharedChestClaimView.Show(Id, isSelf: !moduleOtherUser.Viewing);
        else
        {
            moduleView.ShowStaticTipsWithId(moduleOtherUser.Viewing ? "ui.sharedchest.tips.cannot" : "ui.sharedchest.tips.expired");
            ResetData();
        }
    }
}
