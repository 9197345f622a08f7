/*
 * Decides what a spin shows and pays out. An ordinary spin gets its reels from Draw, a guided one
 * gets three of the symbol asked for, and both are paid by the same inner Spin. Own.lesson must be
 * set before that: it tells whether three hammers or thieves lead to a rival or to the guide's
 * practice fort. Special symbols go on to CountSpecials, which may finish several tasks at once.
 */
using static Town.QMConfig;

namespace Town.Server;

// The results of spins, and the special symbols (eggs) on the reels, which count for tasks.
partial class Slot
{
    const int MONEY = 100, BAG = 300, STAMINA = 6, STAMINA_FOR_SHIELD = 2, SPECIALS = 10;

    /// <summary>
    /// The range of the draw, so each number in threes is a share of 1000.
    /// </summary>
    const int SPINS = 1000;

    [Request<ReqSpinSlotMachine>]
    static RespCommonUpdate<RespSlot.SpinResult> Spin(Account account, int multiplier)
    {
        var slot = Need(account);
        slot.Own.lesson = "";
        return new() { data = slot.Spin(multiplier, slot.Draw()) };
    }

    /// <summary>Spins with the result that the guide wants. Each kind can be had a few times at most.</summary>
    [Request<ReqSpinSlotMachineStory>]
    static RespCommonUpdate<RespSlot.SpinResult> SpinAsTold(Account account, string logic, int multiplier)
    {
        const int REPEATS = 3;
        var slot = Need(account);
        string[] lessons = account.Settings.SlotMachineStoryLogic;
        int played = slot.Own.lessons.GetValueOrDefault(logic);
        // A kind listed twice in the settings can be played 2 * 3 = 6 times.
        if (account.IsTold(account.Settings.SlotMachineGuideStoryId) || !lessons.Contains(logic)
                || played >= REPEATS * lessons.Count(word => word == logic))
            throw new RefusedException(ErrorCodes.NO_MORE);
        slot.Own.lessons[logic] = played + 1;
        slot.Own.lesson = logic is SLOT_SYMBOL_HAMMER or SLOT_SYMBOL_THIEF ? logic : "";
        return new() { data = slot.Spin(multiplier, [logic, logic, logic]) };
    }

    string[] Draw()
    {
        int draw = _account.World.Dice().Next(SPINS);
        // With threes of 50 and 30, draws 0 to 49 give the first symbol and 50 to 79 the second:
        // 60 - 50 = 10, then 10 - 30 is below zero.
        foreach (var (symbol, three) in SLOT_SYMBOLS.Zip(_row.threes))
            if ((draw -= three) < 0) return [symbol, symbol, symbol];
        string[] reels;
        // Three equal symbols are drawn again, as they would add to the chances set by threes. Two
        // equal ones may stay.
        do reels = [One(), One(), One()];
        while (reels.Distinct().Count() == 1);
        return reels;
    }

    string One() => Drops.One(SLOT_SYMBOLS, symbol => _row.singles[Array.IndexOf(SLOT_SYMBOLS, symbol)], _account.World.Dice())!;

    RespSlot.SpinResult Spin(int multiplier, string[] reels)
    {
        int index = Array.IndexOf(_row.multipliers, multiplier);
        // The limit depends on the most stamina ever held in this event, not on what is left now.
        if (index < 0 || index > SlotFortRules.HighestMultiplier(_row.multiplierLocks, Purse.maxStamina))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (Purse.stamina < multiplier) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        Purse.stamina -= multiplier;
        bool isThree = reels.Distinct().Count() == 1;
        List<RespSlot.SpinReward> won = [];
        // Mixed reels become "" and so reach the default case, as do three equal money, bag or
        // special symbols.
        switch (isThree ? reels[0] : "")
        {
            case SLOT_SYMBOL_STAMINA: Win(SLOT_SYMBOL_STAMINA, STAMINA); GiveStamina(STAMINA * multiplier); break;
            case SLOT_SYMBOL_SHIELD: AddShields(multiplier, won); break;
            case (SLOT_SYMBOL_HAMMER or SLOT_SYMBOL_THIEF) and var way:
                Win(way, 1);
                if (Own.lesson == "") Approach(way == SLOT_SYMBOL_HAMMER ? RespSlot.Target.ATTACK : RespSlot.Target.RAID, multiplier);
                else
                {
                    Own.target = null;
                    // PayShot and PayHaul multiply by the stake, so practice needs it too, though
                    // there is no rival.
                    Own.stake = multiplier;
                }
                break;
            default:
                int three = isThree ? 2 : 1;
                // Two money symbols and a bag make 2 * 100 + 300 = 500. Three money symbols count
                // double: 2 * 300 = 600.
                int money = three
                    * (reels.Count(static symbol => symbol == SLOT_SYMBOL_MONEY) * MONEY
                        + reels.Count(static symbol => symbol == SLOT_SYMBOL_MONEYBAG) * BAG);
                int specials = isThree && reels[0] == SLOT_SYMBOL_SPECIAL
                    ? SPECIALS
                    : reels.Count(static symbol => symbol == SLOT_SYMBOL_SPECIAL);
                if (money > 0) Win(SLOT_SYMBOL_MONEY, money);
                GiveMoney(money * multiplier);
                if (specials > 0) Win(SLOT_SYMBOL_SPECIAL, specials);
                CountSpecials(specials * multiplier);
                break;
        }
        TellPurse();
        // Checked after the winnings, since stamina won by this spin may have refilled the purse.
        if (Purse.stamina == 0) Offer("tea");
        return new() { results = reels, rewards = [.. won] };

        // Multiplies the amount itself, so callers pass it for a single stake.
        void Win(string logic, int amount) => won.Add(new() { logic = logic, amount = amount * multiplier });
    }

    /// <summary>Adds shields (blankets) to the fort. Those that don't fit any more become stamina.</summary>
    void AddShields(int shields, List<RespSlot.SpinReward> won)
    {
        // If only one more shield fits, three won leave two over, which become 4 stamina. The
        // player is shown all three shields as well as the stamina.
        int tooMany = Math.Max(0, Purse.shields + shields - RespSlot.Base.MOST_SHIELDS);
        Purse.shields += shields - tooMany;
        won.Add(new() { logic = SLOT_SYMBOL_SHIELD, amount = shields });
        if (tooMany == 0) return;
        won.Add(new() { logic = SLOT_SYMBOL_STAMINA, amount = tooMany * STAMINA_FOR_SHIELD });
        GiveStamina(tooMany * STAMINA_FOR_SHIELD);
    }

    /// <summary>Adds special symbols (eggs) from the reels to the current task. Those that are left over count for the next one.</summary>
    void CountSpecials(int specials)
    {
        if (specials == 0 || _account.Tables.Row<TplSlotMachineTask>(Own.task.taskId) is null) return;
        List<string> done = [];
        Own.task.current += specials;
        // With 8 of 10 collected, 5 more finish the task and the next one starts at 3. A task
        // without a positive count ends the loop, which might otherwise go on for ever.
        while (_account.Tables.Row<TplSlotMachineTask>(Own.task.taskId) is { count: > 0 } task && Own.task.current >= task.count)
        {
            done.Add(task.id);
            Own.task = new() { taskId = task.nextTaskId, current = Own.task.current - task.count };
            _account.Give(task, Causes.SlotMachine);
        }
        // Sent first: the client shows the finished tasks before the new one.
        if (done.Count > 0) _account.Push(new RespSlot.TaskCompletion { completedTasks = done });
        _account.Push(Own.task);
    }
}
