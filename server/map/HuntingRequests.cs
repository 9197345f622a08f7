/*
 * Handles the three ways of wearing down an opponent, whose remaining strength is the leftCost of
 * its map item. Find gives all three a target that still has strength. Hunt and HuntWithItem take
 * their payment and pass the damage to Hit, which alone finishes a target and rewards the player.
 * Answer lowers the strength too, but leaves at least 1, so the end comes through Hit.
 */
namespace Town.Server;

/// <summary>Opponents on the map, called Huffs: players wear them down with stamina, items or right answers.
/// They are cheered up, not hurt.</summary>
static class HuntingRequests
{
    const int RIGHT_ANSWER = 1;

    /// <summary>
    /// Accepts only buildings with strength that have some left and aren't of the excluded logic
    /// type. A beaten target is therefore refused, and its reward can't be given twice.
    /// </summary>
    static (PlayerMap Map, RespCommon.MapItemInfo Target, TplMapBuilding Row) Find(Account account, string mapId, string itemId)
    {
        var found = PlayerMap.Building(account, mapId, itemId);
        return found.Row is { HasStrength: true, logic: not QMConfig.LOGIC_TYPE_HUNTINGATTRIBUTE } && found.Item.leftCost > 0
            ? found
            : throw new RefusedException(ErrorCodes.NOT_THERE);
    }

    [Request<ReqHunting>]
    static RespHunting Hunt(Account account, string mapId, string itemId, bool useLuckItem)
    {
        var (map, target, row) = Find(account, mapId, itemId);
        // Without a list, or with an empty one, each turn does 1 damage. For a random turn every
        // entry is equally likely, so repeats add weight: in 1, 1, 5 the 5 comes up once in three.
        int[] damages = account.Tables.Row<TplNumber>(row.huntingDamageDictId)?.valList is { Length: > 0 } wheel ? wheel : [1];
        if (GuildMine.IsGuildMineMap(account, mapId))
            account.PayFinance(QMConfig.PRICE_TYPE_SPIRITUAL, GuildMineRules.TurnCost(row, GuildMine.AwakeFactor(account)), Causes.Hunting);
        else if (useLuckItem) account.Pay(Hunts.LuckyItem(account.Tables, mapId, item => account.Count(item)), 1, Causes.Hunting);
        else account.Pay(QMConfig.ITEM_STAMINA, row.huntingCost, Causes.Hunting);
        int damage = useLuckItem ? damages.Max() : damages[account.World.Dice().Next(damages.Length)];
        return Hit<RespHunting>(account, map, target, row, damage);
    }

    [Request<ReqItemHunting>]
    static RespItemHunting HuntWithItem(Account account, string mapId, string itemId, string costId)
    {
        var (map, target, row) = Find(account, mapId, itemId);
        // An unknown item and one without damage both fail the pattern and are refused before
        // anything is paid.
        if (account.Tables.Row<TplItem>(costId)?.damageValue is not (> 0 and var damage))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(costId, 1, Causes.ItemHunting);
        return Hit<RespItemHunting>(account, map, target, row, damage);
    }

    /// <summary>
    /// Generic so that each request gets its own reply type, though both fill in the same fields.
    /// </summary>
    static T Hit<T>(Account account, PlayerMap map, RespCommon.MapItemInfo target, TplMapBuilding row, int damage)
        where T : RespHunting, new()
    {
        // Strength stops at 0, but the reply tells the full damage: a hit of 5 on a strength of 3
        // leaves 0 and reports 5.
        target.leftCost = Math.Max(target.leftCost - damage, 0);
        var reply = new T { damage = damage, mapId = map.Id, itemId = target.itemId, itemList = [] };
        if (target.leftCost > 0)
        {
            map.Change(target);
            return reply;
        }
        // Whole-number division: a totalCost of 25 gives 3 experience, and one below 10 still
        // gives 1.
        account.GiveExperience(row.totalCost / 10 + 1);
        reply.isDead = 1;
        reply.itemList = map.Replace(target, row, isHunted: true);
        account.Did(Deeds.Hunting, map.Id, row.id);
        return reply;
    }

    /// <summary>Checks an answer. The first one in the table is always right; the client shuffles them.</summary>
    [Request<ReqQuestion>]
    static RespQuestion Answer(Account account, string mapId, string itemId, string questionId, int currQuestion, int answer)
    {
        var (map, target, _) = Find(account, mapId, itemId);
        // The question and its number must match what the target holds, so an answer sent for
        // question 0 when the target already stands at 1 is refused.
        if (target.questionId != questionId || target.currQuestion != currQuestion || currQuestion < 0
                || account.Tables.Row<TplQuestion>(questionId) is not { } row)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        bool isRight = answer == RIGHT_ANSWER;
        // With three questions, right answers lead from 0 to 1 to 2 and then to ALL_ANSWERED. A
        // wrong one ends the round at once with FAILED.
        target.currQuestion = !isRight ? RespQuestion.FAILED
            : currQuestion + 1 < row.question.Length ? currQuestion + 1
            : RespQuestion.ALL_ANSWERED;
        // Takes off the strength set for this question, or nothing if the list has no entry for
        // it. With 4 left and a cost of 6, 1 remains, so a final hit is still needed.
        if (isRight) target.leftCost = Math.Max(target.leftCost - row.costs.ElementAtOrDefault(currQuestion), 1);
        map.Change(target);
        return new() { result = isRight, currQuestion = target.currQuestion };
    }
}
