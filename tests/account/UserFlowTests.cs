namespace Town.Tests;

/// <summary>The invitation to the other game, up to its last reward.</summary>
public sealed class UserFlowTests : GameTest
{
    static ModuleUserFlow Flow => ZOZire.moduleUserFlow;

    public UserFlowTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void Most_players_are_not_invited()
    {
        Enter("told");
        Assert.False(Flow.IsUserFlowOpen);
    }

    [Fact]
    public void Whoever_went_to_the_other_game_gets_the_gift_and_then_the_tasks()
    {
        Enter("invited");
        Assert.Equal((true, false), (Flow.IsUserFlowOpen, Flow.IsGiftCanGet));
        Assert.False(Wait(Flow.RequestGift()));
        Server.World.Ahead += TimeSpan.FromMinutes(2);
        Wait(Flow.RequestFlowData());
        Assert.Equal((true, false), (Flow.IsGiftCanGet, Wait(Flow.RequestTaskReward("1"))));
        Assert.True(Wait(Flow.RequestGift()));
        Assert.True(Flow.IsGiftHasGot);
        Assert.All(ZOZire.moduleTpl.GetInputUserTaskShowTplsByGameId(Flow.NewGameId)!, task =>
        {
            Assert.True(Flow.GetTaskData(task.taskId)!.CanGetReward); // there is no button for it otherwise
            Assert.True(Wait(Flow.RequestTaskReward(task.taskId)));
            Assert.False(Wait(Flow.RequestTaskReward(task.taskId)));
        });
    }
}
