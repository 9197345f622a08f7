namespace Town.Server;

/// <summary>Test accounts for the slot machine.</summary>
partial class Slot
{
    const int UNBUILT = 4;

    /// <summary>The machine is built, there is stamina, and neighbours have been here. For "pillows#1" it is new, #2 stands behind the
    /// cannon and #3 in a garden, #4 can build it.</summary>
    [Prepared("fair"), Prepared("pillows"), Prepared("gallery")]
    static void WithSlot(Account account, int number)
    {
        account.GrowTo(14);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        foreach (string part in (string[])["1301", "1306"]) account.Give(part, 10);
        town.Finish(number == UNBUILT ? [] : town.BuildingsOf(QMConfig.LOGIC_TYPE_SLOT_MACHINE));
        account.BeginAct("annie", 2 * DAY);
        if (number is 1 or UNBUILT) account.Get<ToldStories>().status.Remove(account.Settings.SlotMachineGuideStoryId);
        else Play(account);
        if (number is 2 or 3) Need(account).Approach(number == 2 ? RespSlot.Target.ATTACK : RespSlot.Target.RAID, 1);
    }

    /// <summary>Begins the event for the account that can watch all stories.</summary>
    [Prepared("stage")]
    static void WithEvent(Account account) => account.BeginAct("annie", 3600);

    /// <summary>Leaves everything as it is after an evening of play.</summary>
    static void Play(Account account)
    {
        var slot = Need(account);
        var own = slot.Own;
        slot.GiveStamina(80);
        slot.GiveMoney(24300);
        own.purse.shields = 2;
        own.task.current = 5;
        foreach (var room in own.rooms[..SlotFortRules.ORDINARY])
        {
            room.stage = 1;
            room.stars = 1;
        }
        own.rooms[0].stars = 2;
        slot.CountStars();
        for (int i = 3; i > 0; i--) slot.LetIn(Townspeople.Of(account.World, 5 * i), account.Now - i * 1800);
        own.purse.shields = 2;
    }

    /// <summary>The event is over, and there are prizes.</summary>
    [Prepared("feathers")]
    static void WithPrizes(Account account)
    {
        WithSlot(account, 0);
        account.BeginAct("annie", account.Need<TplAct>("annie").duration + 60);
        if (Find(account) is not { } slot) return;
        slot.Own.rooms[0].stars = 2;
        slot.CountStars();
        slot.CheckMachine();
    }
}
