/*
 * Plays through the task of one farm map: deeds are reported on the server's Account, and after a
 * few steps the open ReproductionTaskView must show them. Each of the three goals is then claimed,
 * which unlocks the reward for the whole task.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The task of a farm map, here Granny's Attic.</summary>
public sealed class FarmTaskTests() : MenuTest("attic", ATTIC)
{
    const int ATTIC = 201;

    static List<ReproductionTaskSubItem> Goals(ReproductionTaskView view) => view.scrollView.Node.All<ReproductionTaskSubItem>();

    [Fact]
    public void Each_goal_pays_and_all_of_them_together()
    {
        // The task counts as new only until its window has been shown.
        Assert.True(moduleTask.IsNewReproductionTask($"{ATTIC}"));
        ReproductionTaskView.Show($"{ATTIC}");
        var view = Opened<ReproductionTaskView>();
        Assert.False(moduleTask.IsNewReproductionTask($"{ATTIC}"));
        Assert.Equal((3, false), (Goals(view).Count, view.objClaim.Active));

        Account.Did(Deeds.Mine, $"{ATTIC}", "35001", 3);
        Step(5);
        // 3 of 10 fills the slider to 0.3; the reward is shown, but cannot be claimed yet.
        Assert.Equal(("3/10", 0.3f, false, true), (Goals(view)[0].countText.Value, Goals(view)[0].countSlider.Value,
            Goals(view)[0].claimBtn.Active, Goals(view)[0].objTextReward.Active));

        Account.Did(Deeds.Mine, $"{ATTIC}", "35001", 7);
        Account.Did(Deeds.Mine, $"{ATTIC}", "35002", 99);
        Account.Did(Deeds.ReceiveChest, $"{ATTIC}", "55031");
        Step(5);
        int gold = Account.Finance("money"), gems = Account.Finance("superMoney");
        var task = Account.Need<TplReproductionTask>(ATTIC);
        for (int i = 0; i < 3; i++)
        {
            // The second tap must not pay again: the gold below grows by exactly one reward of the
            // first goal.
            Tap(Goals(view)[i].claimBtn, times: 2);
            Step(30);
            GUIManager.Instance.HideLayouts([LayoutType.MainMenuView, LayoutType.ReproductionTaskView]);
            Assert.True(Goals(view)[i].doneObj.Active);
        }
        Assert.Equal(gold + Account.Need<TplReproductionTaskSub>(task.subTaskList[0]).rewardNum, Account.Finance("money"));
        // This button was hidden at the start and appears once all three goals are claimed.
        Assert.True(view.claimBtn.Active);
        Tap(view.claimBtn);
        Step(30);
        Assert.Equal(gems + task.rewardNum, Account.Finance("superMoney"));
        Assert.True(moduleTask.FinishReproductionTask($"{ATTIC}"));
    }
}
