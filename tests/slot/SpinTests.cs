/*
 * Spins the machine and compares the server's answers with the reels, the counters and the windows
 * that follow. Some tests send ReqSpinSlotMachine directly and check only the sums; others press
 * the button through OnClickSpin, where animation, blocked input and late replies come into play.
 * The client takes the tea off as soon as a spin starts and has to agree with Truth in the end.
 * Other tests cover refused spins, a lost connection, news of visitors, full baskets and the
 * choice of multiplier. Several change moduleSlot's copy of the data on purpose, which leaves the
 * server's state as it was.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Spins: what stands in the middle is what was won, and the counters tell the truth.</summary>
public sealed class SpinTests : SlotTest
{
    /// <summary>The player gets exactly what each spin says.</summary>
    [Fact]
    public void Every_spin_pays_what_it_says()
    {
        // The 250 spins cost 685 cups: 62 rounds of 1 + 2 + 3 + 5 and then 1 + 2. The gift covers
        // them even if no spin brings tea.
        Account.Give("3102", 900);
        Until(static () => moduleSlot.GetBaseData()!.stamina > 900);
        var seen = new HashSet<string>();
        for (int spin = 0; spin < 250; spin++)
        {
            int multiplier = new[] { 1, 2, 3, 5 }[spin % 4];
            // A copy made by way of JSON stays as it is when the client's record is updated by the
            // spin.
            var before = Json.Read<RespSlot.Base>(Json.Write(moduleSlot.GetBaseData()!))!;
            var result = Ask(new ReqSpinSlotMachine(multiplier)).data!;
            var now = moduleSlot.GetBaseData()!;
            int Won(string logic) => result.rewards.Where(reward => reward.logic == logic).Sum(static reward => reward.amount);
            seen.UnionWith(result.rewards.Select(static reward => reward.logic));
            // No more than three shields are kept: with two in hand and two won there are three.
            Assert.Equal(Math.Min(3, before.shields + Won("shield")), now.shields);
            // The basket's prize isn't part of the rewards listed by the spin, so money and tea
            // can't be checked by this sum.
            if (Won("special") > 0) continue; // a full basket pays as well
            Assert.Equal((before.actualMoney + Won("money"), before.stamina - multiplier + Won("stamina")), (now.actualMoney, now.stamina));
            Assert.All(result.rewards, static reward => Assert.True(reward.amount > 0));
        }
        // All six kinds must have come up, otherwise some of the sums above were never put to the
        // test.
        Assert.Equal(["hammer", "money", "shield", "special", "stamina", "thief"], seen.Order());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    [InlineData(4)]
    [InlineData(10)]
    public void Nobody_spins_for_a_number_of_cups_that_is_not_on_the_button(int multiplier)
    {
        // Taken before the request, to show that a refused spin costs neither tea nor money.
        var before = Truth;
        Refused(ErrorCodes.IMPOSSIBLE, new ReqSpinSlotMachine(multiplier));
        Assert.Equal((before.stamina, before.actualMoney), (Truth.stamina, Truth.actualMoney));
    }

    /// <summary>Spins with the button, with long frames and slow replies.</summary>
    [Fact]
    public void The_middle_shows_the_answer_and_the_last_reel_stops_last()
    {
        var view = ToMachine();
        var dice = new Random(5);
        var answers = new List<RespSlot.SpinResult>();
        // Only answers that carry results are collected, so a refused spin would make the counts
        // at the end differ.
        moduleNet.RegistHandler("spinSlotMachine",
            body => { if (Json.Read<RespSlot.SpinResult>(body?["data"]) is { results: not null } result) answers.Add(result); });
        int stops = 0;
        // The comparison happens at the moment the finish is announced: by then every reel must
        // stand still and show the symbols of the latest answer.
        moduleSlot.RegistListener(ModuleSlot.EVENT_SPIN_FINISH, (_, _) =>
        {
            stops++;
            Assert.All(view.slots, static reel => Assert.False(reel.isSpinning));
            Assert.Equal(answers[^1].results, view.slots.Select(static reel => reel.curSymbols[0]));
        });
        int spins = 0;
        for (; spins < 14; spins++)
        {
            // Frames of up to a twelfth of a second make the reels jump far in one step, and they
            // must still stop on the right symbol.
            FrameTime = dice.Next(3) switch { 0 => 1 / 60f, 1 => 1 / 30f, _ => 1 / 12f };
            if (dice.Next(2) == 0) Server.Faults.Next("spinSlotMachine", Fault.Late(dice.NextDouble()));
            moduleSlot.ClearCompletedTask();
            view.OnClickSpin();
            // The second press must be ignored. It would otherwise bring one more answer or stop
            // than there were spins.
            view.OnClickSpin(); // a double tap
            Until(() => stops == spins + 1, 20);
            // A spin ends either at the machine or at a fort, and both are accepted here.
            Until(static () => !ModuleSlot.IsBlockingInput && (Window<SlotView>() is not null || Window<SlotMapView>() is not null), 30);
            if (Window<SlotMapView>() is null) continue;
            // The break skips the loop's own count, so the last spin is added by hand.
            spins++;
            break; // the spin has led to somebody's fort
        }
        Assert.Equal((spins, spins), (answers.Count, stops));
    }

    [Fact]
    public void Whoever_leaves_hears_no_more_of_his_visitors()
    {
        ToMachine();
        // Four visitors are announced at once, so more news may be waiting when the first window
        // appears. None of it may open after the player has left.
        for (int i = 0; i < 4; i++)
            Account.Push(new RespSlot.Log
            {
                idx = 90 + i, playerId = "1", name = "Posy", icon = "", type = SlotMapView.ATTACK, time = Server.World.Now
            });
        Until(static () => Window<SlotLogWindowView>() is { isShow: true }, 5);
        GUIManager.Instance.HideAllSlotView();
        Step(240);
        Assert.True(IsInTown);
    }

    [Fact]
    public void News_of_a_visitor_go_by_themselves_also_after_a_look_at_a_pin()
    {
        var news = Visit();
        // Another window is opened and closed above the news, which must not keep it from leaving
        // by itself.
        AccountBadgeShowView.Show("2001", isSelf: true, 0);
        Opened<AccountBadgeShowView>().Hide();
        Until(() => !news.isShow, 8);
    }

    [Fact]
    public void News_of_a_visitor_leave_the_back_key_to_the_window_below()
    {
        // The log is opened first so that the news lies above it; the back key must pass the news
        // by and close the log.
        GUIManager.Instance.ShowLayout(LayoutType.SlotLogView);
        var log = Opened<SlotLogView>();
        var news = Visit();
        Input.FeedEscape();
        Until(() => !log.isShow, 2);
        Assert.True(news.isShow);
    }

    SlotLogWindowView Visit()
    {
        SlotLogWindowView.Show(new() { playerId = "1", name = "Posy", icon = "", type = SlotMapView.ATTACK }, null);
        return Opened<SlotLogWindowView>();
    }

    [Fact]
    public void A_spin_that_nobody_answers_gives_the_tea_back_and_lets_the_reels_rest()
    {
        var view = ToMachine();
        int tea = moduleSlot.GetBaseData()!.stamina;
        // The multiplier is changed only on the client, which therefore starts a spin that the
        // server refuses.
        moduleSlot.GetBaseData()!.spinMultiplier = 4; // there is no such button
        view.OnClickSpin();
        Step(30);
        // The four cups are gone at once, before any answer, which is what has to be undone
        // afterwards.
        Assert.Equal(tea - 4, moduleSlot.GetBaseData()!.stamina);
        Until(() => !view.IsSpinning() && !ModuleSlot.IsBlockingInput, 20);
        Step(60);
        // The label must have returned to the old number too, and the server never took anything.
        Assert.Equal(($"{tea}", tea), (view.txt_coin.Value, Truth.stamina));
        Assert.Equal(["shield", "hammer", "thief"], view.slots.Select(static reel => reel.curSymbols[0]));
    }

    /// <summary>The connection breaks while the reels turn. Afterwards the machine answers again, and nothing was paid twice.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(119)]
    [InlineData(121)]
    [InlineData(180)]
    public void A_lost_line_ends_no_evening(int frames)
    {
        var view = ToMachine();
        view.OnClickSpin();
        Step(frames);
        Server.Connections[^1].Close();
        Step(60);
        Until(() => IsInTown && Menu is { isShow: true }, 60); // the game has restarted
        ToMachine();
        // The spin may or may not have been paid before the break. What counts is that client and
        // server agree on it.
        Assert.Equal((Truth.stamina, Truth.actualMoney), (moduleSlot.GetBaseData()!.stamina, moduleSlot.GetBaseData()!.actualMoney));
    }

    [Fact]
    public void Without_tea_one_sees_where_there_is_more()
    {
        var view = ToMachine();
        // Only the client's copy is emptied, which is enough because the button looks there before
        // it spins.
        moduleSlot.GetBaseData()!.stamina = 0;
        ModuleSlot.AutoPlay = true;
        view.OnClickSpin();
        // Autoplay has to end within the press itself, before any window opens.
        Assert.False(ModuleSlot.AutoPlay);
        Until(static () => Window<SlotStoreView>() is not null || Window<SlotGiftBagView>() is not null, 5);
        Assert.False(view.IsSpinning());
    }

    /// <summary>Not only the first time, when the pack is new.</summary>
    [Fact]
    public void Whenever_the_tea_runs_out_the_pack_against_it_comes_up()
    {
        var view = ToMachine();
        while (moduleSlot.GetBaseData()!.stamina is > 0 and var tea) Ask(new ReqSpinSlotMachine(tea < 5 ? 1 : 5));
        // The loop above drinks five cups at a time and the last ones singly, so it ends at
        // exactly zero: 7 goes to 2, 1 and 0 if nothing is won.
        moduleSlot.CheckGiftBagAutoDisplay("");
        Close();
        // One cup is just enough for another spin, so the tea runs out a second time and the pack
        // has to appear again.
        Account.Give("3102", 1);
        Until(static () => moduleSlot.GetBaseData()!.stamina == 1, 5);
        moduleSlot.ClearCompletedTask();
        Luck.Source = Rehearsal.Dice(2); // a spin that neither brings more tea nor leads to somebody's fort
        view.OnClickSpin();
        Close();

        void Close()
        {
            // Waits for the pack and closes it completely, so that the next call can only be
            // satisfied by a new appearance.
            Until(static () => Window<SlotGiftBagView>() is { isShow: true }, 20);
            GUIManager.Instance.HideLayout(LayoutType.SlotGiftBagView);
            Until(static () => Window<SlotGiftBagView>() is null, 5);
        }
    }

    /// <summary>Eggs for three baskets at once: each pays once, and in the end the counters are those of the server.</summary>
    [Fact]
    public void Full_baskets_are_emptied_one_after_the_other()
    {
        var view = ToMachine();
        moduleSlot.ClearCompletedTask();
        Account.Push(new RespSlot.TaskCompletion { completedTasks = ["3101", "3102"] });
        Step(2);
        // The progress of the third basket arrives while the first two are still to be emptied. It
        // must not get lost, so the label has to end at 4/16.
        Account.Push(new RespSlot.Task { taskId = "3103", current = 4 });
        Step(2);
        Until(() => moduleSlot.GetCurCompletedTasksCount() == 0 && view.txt_task.Value == "4/16", 20);
        // A finished queue must leave the button free again.
        view.OnClickSpin();
        Assert.True(view.IsSpinning());
    }

    [Fact]
    public void Multipliers_go_round_and_are_remembered()
    {
        var view = ToMachine();
        int[] chosen = [.. Enumerable.Range(0, 5).Select(_ => moduleSlot.CycleMultiplier())];
        // The round starts from 1 and goes back to it after 5.
        Assert.Equal([2, 3, 5, 1, 2], chosen);
        // The record is set back to 1, yet InitMultiplier returns to 2, the last choice made by
        // hand.
        moduleSlot.GetBaseData()!.spinMultiplier = 1;
        moduleSlot.InitMultiplier();
        Assert.Equal(2, moduleSlot.GetMultiplier());
        // With no room for tea the higher multipliers are closed, so the step from 2 leads back to
        // 1 instead of on to 3.
        moduleSlot.GetBaseData()!.maxStamina = 0;
        moduleSlot.CycleMultiplier();
        Assert.True(view.isShow);
        Assert.Equal(1, moduleSlot.GetMultiplier());
    }
}
