/*
 * While the player's stamina is full, Save turns part of the stamina that would have come back
 * into points in a pot. Pour empties the pot into the player's stamina, and LevelUp pays for
 * stages that lead to the next level with its own capacity and rate. The level, stage and clock
 * are kept in StaminaPot, but the points and the capacity are in the account's Record.
 */
namespace Town.Server;

/// <summary>The pot of one player, and since when it saves.</summary>
[Kept("Town.Server.StaminaPot")]
sealed class StaminaPot
{
    /// <summary>
    /// since is 0 until Save first runs, which then only starts the clock.
    /// </summary>
    public int level = 1, stage, since;

    /// <summary>What has been saved towards the next point.</summary>
    public float rest;
}

/// <summary>The pot that saves a part of the stamina that comes back while the player has all they can hold.</summary>
static class StaminaPotRequests
{
    static TplStaminaPot? RowOf(Account account) => account.Tables.Row<TplStaminaPot>(account.Get<StaminaPot>().level);

    [Request<ReqGetStaminaPotData>]
    static RespCommon.StaminaPotData Get(Account account)
    {
        var pot = account.Get<StaminaPot>();
        return new() { level = pot.level, stage = pot.stage };
    }

    [Visited]
    static void Show(Account host, RespEnterMap town) => town.staminaPotLevel = host.Get<StaminaPot>().level;

    /// <summary>
    /// The first of attrVals is the capacity. Without a row it is 0, and Save then counts the pot
    /// as full.
    /// </summary>
    [Prepared("new")]
    static void Begin(Account account) => account.Record.staminaPotMax = RowOf(account)?.attrVals.FirstOrDefault() ?? 0;

    /// <summary>Saves a part of what comes back while the player is full. <see cref="BagRequests"/> calls it once a second.</summary>
    internal static void Save(Account account)
    {
        var pot = account.Get<StaminaPot>();
        var record = account.Record;
        int passed = account.Now - pot.since;
        // Whenever nothing can be saved, the clock starts again, so time spent below full stamina
        // or with a full pot doesn't count later. The second of attrVals is the percentage saved.
        if (pot.since == 0 || record.stamina < record.maxStamina || record.staminaPotVal >= record.staminaPotMax
            || record.staminaRecInterval <= 0 || RowOf(account) is not { attrVals: [_, var rate, ..] })
        {
            pot.since = account.Now;
            return;
        }
        if (passed < record.staminaRecInterval) return;
        int points = passed / record.staminaRecInterval;
        // Moves on by whole intervals only, so the remainder counts next time: with an interval of
        // 300 and 700 passed, 2 points count and 100 seconds stay.
        pot.since += points * record.staminaRecInterval;
        // At a rate of 20, 2 points add 0.4, so it takes 5 points to save one.
        pot.rest += points * rate / 100f;
        if (pot.rest < 1) return;
        record.staminaPotVal = Math.Min(record.staminaPotVal + (int)pot.rest, record.staminaPotMax);
        // The whole part went into the pot above, so only the fraction is carried on.
        pot.rest %= 1;
        account.Push(new RespAccountUpdate { staminaPotVal = record.staminaPotVal });
    }

    [Request<ReqStaminaPotGetReward>]
    static void Pour(Account account)
    {
        var record = account.Record;
        if (record.staminaPotVal <= 0 || record.stamina >= record.maxStamina) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        int held = record.staminaPotVal;
        record.staminaPotVal = 0;
        account.Push(new RespAccountUpdate { staminaPotVal = record.staminaPotVal });
        account.ChangeStamina(held);
    }

    [Request<ReqStaminaPotLevelup>]
    static RespCommon.StaminaPotData LevelUp(Account account, bool autoBuy)
    {
        var pot = account.Get<StaminaPot>();
        if (RowOf(account) is not { } row || pot.stage >= row.stageCosts.Length
                || account.Tables.Row<TplMapBuildingCost>(row.stageCosts[pot.stage]) is not { } cost)
            throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayAll(cost.costIds, cost.costNums, Causes.StaminaPot, autoBuy);
        // With 3 stage costs, the third payment makes stage 3 and leads to the next level at stage
        // 0. Without a next level, stage stays at 3, and the check above refuses further payments.
        if (++pot.stage >= row.stageCosts.Length && account.Tables.Row<TplStaminaPot>(pot.level + 1) is { } next)
        {
            pot.level = next.level;
            pot.stage = 0;
            account.Record.staminaPotMax = next.attrVals[0];
            account.Push(new RespAccountUpdate { staminaPotMax = account.Record.staminaPotMax });
        }
        return Get(account);
    }
}
