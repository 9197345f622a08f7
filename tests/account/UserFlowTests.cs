/*
 * Walks through the invitation in its fixed order: the flow is open, the gift becomes due after a
 * wait, and only a player who has taken the gift can collect the rewards of the tasks.
 */
namespace Town.Tests;

/// <summary>The invitation to the other game, up to its last reward.</summary>
public sealed class UserFlowTests : GameTest
{
    public UserFlowTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void Most_players_are_not_invited()
    {
        Enter("told");
        Assert.False(moduleUserFlow.IsUserFlowOpen);
    }

    [Fact]
    public void Whoever_went_to_the_other_game_gets_the_gift_and_then_the_tasks()
    {
        Enter("invited");
        Assert.Equal((true, false), (moduleUserFlow.IsUserFlowOpen, moduleUserFlow.IsGiftCanGet));
        Assert.False(Wait(moduleUserFlow.RequestGift()));
        // The gift is refused at first and due two minutes later; the client learns of it by
        // asking for the flow data again.
        Server.World.Ahead += TimeSpan.FromMinutes(2);
        Wait(moduleUserFlow.RequestFlowData());
        // The gift is due but not yet taken, so a task's reward is still refused.
        Assert.Equal((true, false), (moduleUserFlow.IsGiftCanGet, Wait(moduleUserFlow.RequestTaskReward("1"))));
        Assert.True(Wait(moduleUserFlow.RequestGift()));
        Assert.True(moduleUserFlow.IsGiftHasGot);
        Assert.All(moduleTpl.GetInputUserTaskShowTplsByGameId(moduleUserFlow.NewGameId)!, task =>
        {
            Assert.True(moduleUserFlow.GetTaskData(task.taskId)!.CanGetReward); // there is no button for it otherwise
            Assert.True(Wait(moduleUserFlow.RequestTaskReward(task.taskId)));
            Assert.False(Wait(moduleUserFlow.RequestTaskReward(task.taskId)));
        });
    }
}
