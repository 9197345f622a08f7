using static Town.RespCommon.NPCTaskData;

namespace Town.Server;

/// <summary>From time to time somebody comes to the player's town and needs something. One at a time.</summary>
static class NpcTasks
{
    const int BREAK = 20 * 60;

    /// <summary>Seconds after which somebody whom nobody has heard goes home. Until then they talk of nothing else, whatever task they may
    /// have to offer, and nobody else comes.</summary>
    const int PATIENCE = 20 * HOUR;

    /// <summary>Extra seconds after a wish's time: a story of thanks that has begun is heard to its end before goods are taken.</summary>
    const int THANKS = MINUTE;

    [Request<ReqGetNpcTaskData>]
    static RespGetNpcTaskData GetNpcTask(Account account) => new() { data = account.Get<TaskBook>().wish };

    [EverySecond]
    static void Come(Account account)
    {
        var book = account.Get<TaskBook>();
        if (book.nextWishTime == 0) book.nextWishTime = account.Now + BREAK;
        if (book.wish is { } wish && (wish.endTime + THANKS <= account.Now || account.Recall<TplNPCTask>(wish.taskId) is null))
            End(account, wish);
        else if (book.wish is null && book.nextWishTime <= account.Now && book.IsClaimed(account.Settings.NpcTaskOpenTaskMainId)
                && Choose(account, book.heardWishes) is { } next)
        {
            book.heardWishes.Remove(next.id);
            book.heardWishes.Add(next.id);
            Tell(account, book.wish = new() { taskId = next.id, status = OFFERED, endTime = account.Now + PATIENCE });
        }
    }

    /// <summary>Who stands in town with a wish; null if nobody does.</summary>
    public static string? VisitorOf(Account account) =>
        account.Get<TaskBook>().wish is { } wish ? account.Tables.Row<TplNPCTask>(wish.taskId)?.npcId : null;

    /// <summary>Chooses among the wishes that the player can already fulfil: one of those that haven't come for the longest
    /// time. Guests have none: their wish would go home with them.</summary>
    static TplNPCTask? Choose(Account account, List<string> heard)
    {
        var larder = new Larder(account);
        TplNPCTask[] rows = [.. account.Tables.Sorted<TplNPCTask>()
            .Where(row => larder.CanGet(row.targetId) && !HomeEvents.Brings(account, row.npcId))
            .OrderBy(row => heard.IndexOf(row.id))];
        return rows is [] ? null : rows[account.World.Dice().Next((rows.Length + 1) / 2)];
    }

    static void Tell(Account account, RespCommon.NPCTaskData wish) => account.Push(new RespNpcTaskUpdate { data = wish });

    static void End(Account account, RespCommon.NPCTaskData wish)
    {
        var book = account.Get<TaskBook>();
        book.wish = null;
        book.nextWishTime = Math.Min(account.Now, wish.endTime + THANKS) + BREAK; // it may have run out while the player was away
        wish.status = OVER;
        Tell(account, wish);
    }

    static (RespCommon.NPCTaskData Wish, TplNPCTask Row) Find(Account account, string taskId, int status) =>
        account.Get<TaskBook>().wish is { } wish && wish.taskId == taskId && wish.status == status
            ? (wish, account.Need<TplNPCTask>(taskId))
            : throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Tilda waits for her loaves.</summary>
    [Prepared("gallery")]
    [Prepared("wishes")]
    static void Wait(Account account) =>
        account.Get<TaskBook>().wish = new() { taskId = "1", status = RUNNING, endTime = account.Now + account.Need<TplNPCTask>("1").time };

    /// <summary>Notes that the player has listened to a wish. From now on its time runs.</summary>
    [Request<ReqNpcTaskOpenStory>]
    static RespNpcTaskFinishStory Promise(Account account, string taskId)
    {
        var (wish, row) = Find(account, taskId, OFFERED);
        wish.status = RUNNING;
        wish.endTime = account.Now + row.time;
        Tell(account, wish);
        return new() { status = wish.status };
    }

    [Request<ReqNpcTaskSubmitItemStory>]
    static RespGetCommonReward Keep(Account account, string taskId)
    {
        var (wish, row) = Find(account, taskId, RUNNING);
        account.Pay(row.targetId, row.targetNum, Causes.NpcTask);
        var rewards = account.Give(row, Causes.NpcTask);
        End(account, wish);
        account.Befriend(row.npcId, row.favorabilityVal);
        return new() { rewards = rewards };
    }
}
