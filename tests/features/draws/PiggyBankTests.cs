using Town.Server;

namespace Town.Tests;

/// <summary>The piggy bank: what fills it, when it is for sale, and that it is sold once.</summary>
public sealed class PiggyBankTests() : MenuTest("fair")
{
    void Do(string what, int count)
    {
        Account.Did(what, "1", "1", count);
        Step(5);
    }

    [Fact]
    public void Work_fills_a_cushion_up_to_the_brim()
    {
        Do(Deeds.UseStamina, 25);
        Assert.Equal(98, modulePiggyBank.GetPiggyBankProgress());
        Do(Deeds.UseStamina, 5);
        Assert.Equal(99, modulePiggyBank.GetPiggyBankProgress()); // nothing was lost
        Menu!.Node.All<PiggyBankEntry>(inactiveToo: true).Single().Tap();
        var view = Opened<PiggyBankView>();
        Assert.Equal(("99", false), (view.txt_progress_tips.Value, view.obj_reward_effs[0].Active));
        Do(Deeds.SubmitOrderBoard, 100);
        Assert.Equal(("150", true, 1f), (view.txt_progress_tips.Value, view.obj_reward_effs[0].Active, view.sld_progress.Value));
    }

    /// <summary>So one that has gone can't be bought, even if its window is still open.</summary>
    [Fact]
    public void The_next_cushion_comes_after_a_while_with_another_number()
    {
        Assert.Equal("1", modulePiggyBank.GetShowingPiggyBankTpl()!.id);
        Time.Now += TimeSpan.FromDays(3);
        Step(5);
        Assert.Null(modulePiggyBank.GetShowingPiggyBankTpl());
        Time.Now += TimeSpan.FromDays(4);
        Until(static () => modulePiggyBank.GetShowingPiggyBankTpl() is not null, 5);
        Assert.Equal(("2", 0), (modulePiggyBank.GetShowingPiggyBankTpl()!.id, modulePiggyBank.GetPiggyBankProgress()));
    }

    [Fact]
    public void A_cushion_that_is_paid_for_is_gone()
    {
        modulePayment.RechargeCallback("", "PiggyBank|1");
        Assert.Null(modulePiggyBank.GetShowingPiggyBankTpl());
        Do(Deeds.SubmitOrderBoard, 1); // the server has not heard of it yet
        Assert.Null(modulePiggyBank.GetShowingPiggyBankTpl());
    }
}
