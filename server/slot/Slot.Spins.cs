using static Town.QMConfig;

namespace Town.Server;

// The results of spins, and the eggs on the reels, which count for tasks.
partial class Slot
{
    const int MONEY = 100, BAG = 300, STAMINA = 6, STAMINA_FOR_SHIELD = 2, EGGS = 10;

    const int SPINS = 1000;

    [Request<ReqSpinSlotMachine>]
    static RespCommonUpdate<RespSlot.SpinResult> Spin(Account account, int multiplier)
    {
        var fight = Need(account);
        fight.Own.lesson = "";
        return new() { data = fight.Spin(multiplier, fight.Draw()) };
    }

    /// <summary>Spins with the result that the guide wants. Each kind can be had a few times at most.</summary>
    [Request<ReqSpinSlotMachineStory>]
    static RespCommonUpdate<RespSlot.SpinResult> SpinAsTold(Account account, string logic, int multiplier)
    {
        const int REPEATS = 3;
        var fight = Need(account);
        string[] lessons = account.Settings.SlotMachineStoryLogic;
        int played = fight.Own.lessons.GetValueOrDefault(logic);
        if (account.IsTold(account.Settings.SlotMachineGuideStoryId) || !lessons.Contains(logic)
                || played >= REPEATS * lessons.Count(word => word == logic))
            throw new RefusedException(ErrorCodes.NO_MORE);
        fight.Own.lessons[logic] = played + 1;
        fight.Own.lesson = logic is SLOT_SYMBOL_HAMMER or SLOT_SYMBOL_THIEF ? logic : "";
        return new() { data = fight.Spin(multiplier, [logic, logic, logic]) };
    }

    string[] Draw()
    {
        int draw = _account.World.Dice().Next(SPINS);
        foreach (var (symbol, three) in SLOT_SYMBOLS.Zip(_row.threes))
            if ((draw -= three) < 0) return [symbol, symbol, symbol];
        string[] reels;
        do reels = [One(), One(), One()];
        while (reels.Distinct().Count() == 1);
        return reels;
    }

    string One() => Drops.One(SLOT_SYMBOLS, symbol => _row.singles[Array.IndexOf(SLOT_SYMBOLS, symbol)], _account.World.Dice())!;

    RespSlot.SpinResult Spin(int cups, string[] reels)
    {
        int index = Array.IndexOf(_row.multipliers, cups);
        if (index < 0 || index > SlotFortRules.HighestMultiplier(_row.multiplierLocks, Purse.maxStamina))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (Purse.stamina < cups) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        Purse.stamina -= cups;
        bool isThree = reels.Distinct().Count() == 1;
        List<RespSlot.SpinReward> won = [];
        switch (isThree ? reels[0] : "")
        {
            case SLOT_SYMBOL_STAMINA: Win(SLOT_SYMBOL_STAMINA, STAMINA); GiveStamina(STAMINA * cups); break;
            case SLOT_SYMBOL_SHIELD: Cover(cups, won); break;
            case (SLOT_SYMBOL_HAMMER or SLOT_SYMBOL_THIEF) and var way:
                Win(way, 1);
                if (Own.lesson == "") Approach(way == SLOT_SYMBOL_HAMMER ? RespSlot.Target.ATTACK : RespSlot.Target.RAID, cups);
                else
                {
                    Own.target = null;
                    Own.stake = cups;
                }
                break;
            default:
                int three = isThree ? 2 : 1;
                int money = three
                    * (reels.Count(static symbol => symbol == SLOT_SYMBOL_MONEY) * MONEY
                        + reels.Count(static symbol => symbol == SLOT_SYMBOL_MONEYBAG) * BAG);
                int eggs = isThree && reels[0] == SLOT_SYMBOL_SPECIAL ? EGGS : reels.Count(static symbol => symbol == SLOT_SYMBOL_SPECIAL);
                if (money > 0) Win(SLOT_SYMBOL_MONEY, money);
                GiveMoney(money * cups);
                if (eggs > 0) Win(SLOT_SYMBOL_SPECIAL, eggs);
                Lay(eggs * cups);
                break;
        }
        TellPurse();
        if (Purse.stamina == 0) Offer("tea");
        return new() { results = reels, rewards = [.. won] };

        void Win(string logic, int amount) => won.Add(new() { logic = logic, amount = amount * cups });
    }

    /// <summary>Adds shields (blankets) to the fort. Those that don't fit any more become stamina.</summary>
    void Cover(int blankets, List<RespSlot.SpinReward> won)
    {
        int tooMany = Math.Max(0, Purse.shields + blankets - RespSlot.Base.MOST_SHIELDS);
        Purse.shields += blankets - tooMany;
        won.Add(new() { logic = SLOT_SYMBOL_SHIELD, amount = blankets });
        if (tooMany == 0) return;
        won.Add(new() { logic = SLOT_SYMBOL_STAMINA, amount = tooMany * STAMINA_FOR_SHIELD });
        GiveStamina(tooMany * STAMINA_FOR_SHIELD);
    }

    /// <summary>Adds eggs from the reels to the current task. Those that are left over count for the next one.</summary>
    void Lay(int eggs)
    {
        if (eggs == 0 || _account.Tables.Row<TplSlotMachineTask>(Own.task.taskId) is null) return;
        List<string> done = [];
        Own.task.current += eggs;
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
