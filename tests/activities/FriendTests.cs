/*
 * Takes the account "friends" from a waiting present to its payment, and another friend from level
 * 1 to level 2 by one order. The deeds are recorded on the server side, and Until runs the client
 * until moduleFavorability shows the new level.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Friends: who is helped often enough has something to tell, gives a present once, and pays more.</summary>
public sealed class FriendTests : GameTest
{
    static ModuleFavorability Friends => ZOZire.moduleFavorability;

    public FriendTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("friends");
    }

    [Fact]
    public void A_new_friend_tells_a_story_and_thanks_once()
    {
        // The reward level is one behind the level, which is why a story is due as soon as the map
        // is loaded.
        Assert.Equal((2, 1), (Friends.GetNpcFavorabilityData("25004")!.level, Friends.GetNpcFavorabilityData("25004")!.rewardLevel));
        LoadMap(1);
        Until(static () => StoryDataManager.Instance.GetCurrentStoryConfig()?.id == "1038042", 30);
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        ZOZire.moduleStory.DispatchEvent(ModuleStory.EVENT_STORY_END, "1038042");
        Until(static () => Friends.GetNpcFavorabilityData("25004")!.rewardLevel == 2);
        // The 150 gold are written out here and not read from the table, so a change to this
        // present in the table has to be made here too.
        Assert.Equal(gold + 150, Account.Finance(QMConfig.PRICE_TYPE_MONEY));
        Assert.False(Wait(Friends.GetRoleFavorabilityRewardAsync("1004", 2)));
        Assert.False(Wait(Friends.GetRoleFavorabilityRewardAsync("1004", 3)));
    }

    [Fact]
    public void An_order_of_his_is_what_it_takes()
    {
        string order = Account.Tables.Sorted<TplOrderBoard>().First(static row => row.npcId == "25005").id;
        Assert.Equal(1, Friends.GetNpcFavorabilityData("25005")!.level);
        // The deed is recorded inside Attempt and with the world's lock held, so no other code
        // that takes this lock can run in between.
        lock (Server.World.Lock) Server.World.Attempt(() => Account.Did(Deeds.SubmitOrderBoard, "1", order));
        Until(static () => Friends.GetNpcFavorabilityData("25005")!.level == 2);
        Assert.Equal(4, Friends.GetFavorabilityLevelTplByNpcAndLv("25005", 2)!.orderBoardRewardRatio);
    }
}
