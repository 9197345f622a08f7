/*
 * Follows friendship from an order to the present, through moduleFavorability and the story
 * events. A delivery raises a level, a level above rewardLevel lets the friend's story start on
 * the map, and the end of that story claims the present. The tests send the end event themselves
 * instead of playing the story through, and wait until rewardLevel has caught up.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Friendship: townspeople who are helped often enough tell a story, give a present once, and pay more.</summary>
public sealed class FavorabilityTests : GameTest
{
    public FavorabilityTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("friends");
    }

    /// <summary>
    /// Records the deed with the first order in the table that belongs to this person, without
    /// using the order board. It throws if the person has no order there.
    /// </summary>
    void DeliverTo(string npcId)
    {
        string order = Account.Tables.Sorted<TplOrderBoard>().First(row => row.npcId == npcId).id;
        Account.Did(Deeds.SubmitOrderBoard, "1", order);
    }

    [Fact]
    public void A_new_friend_tells_a_story_and_thanks_once()
    {
        // Level 2 with rewardLevel 1 means that exactly one present is waiting.
        Assert.Equal((2, 1),
            (moduleFavorability.GetNpcFavorabilityData("25004")!.level, moduleFavorability.GetNpcFavorabilityData("25004")!.rewardLevel));
        LoadMap(1);
        Until(static () => StoryDataManager.Instance.GetCurrentStoryConfig()?.id == "1038042", 30);
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        moduleStory.DispatchEvent(ModuleStory.EVENT_STORY_END, "1038042");
        Until(static () => moduleFavorability.GetNpcFavorabilityData("25004")!.rewardLevel == 2);
        Assert.Equal(gold + Account.Need<TplFavorabilityLevel>("250042").Brings(QMConfig.PRICE_TYPE_MONEY),
            Account.Finance(QMConfig.PRICE_TYPE_MONEY));
        // Claims name the role "1004", while the friendship data is kept under "25004". Level 2 is
        // already paid and level 3 is not reached, so both are refused.
        Assert.False(Wait(moduleFavorability.GetRoleFavorabilityRewardAsync("1004", 2)));
        Assert.False(Wait(moduleFavorability.GetRoleFavorabilityRewardAsync("1004", 3)));
    }

    /// <summary>The second friend's story comes up while the first friend still talks: both are heard, and both give something.</summary>
    [Fact]
    public void Two_friends_who_talk_one_after_the_other_both_thank()
    {
        // Five deliveries bring this friend to level 2, so now two presents wait at the same time.
        for (int i = 0; i < 5; i++) DeliverTo("25003");
        Until(static () => moduleFavorability.GetNpcFavorabilityData("25003")!.level == 2);
        LoadMap(1);
        Until(static () => StoryDataManager.Instance.GetCurrentStoryConfig()?.id is "1038042" or "1038032", 30);
        // While one friend talks, no other story may be started. The ends are then reported one
        // right after the other, and neither present may be dropped.
        Assert.False(moduleFavorability.CheckTriggerRewardStory());
        foreach (string story in (string[])["1038042", "1038032"]) moduleStory.DispatchEvent(ModuleStory.EVENT_STORY_END, story);
        Until(static () => moduleFavorability.GetNpcFavorabilityData("25004")!.rewardLevel == 2
            && moduleFavorability.GetNpcFavorabilityData("25003")!.rewardLevel == 2);
    }

    [Fact]
    public void Whoever_gets_what_he_ordered_becomes_a_better_friend()
    {
        Assert.Equal(1, moduleFavorability.GetNpcFavorabilityData("25005")!.level);
        DeliverTo("25005");
        Until(static () => moduleFavorability.GetNpcFavorabilityData("25005")!.level == 2);
        Assert.Equal(4, moduleFavorability.GetFavorabilityLevelTplByNpcAndLv("25005", 2)!.orderBoardRewardRatio);
    }
}
