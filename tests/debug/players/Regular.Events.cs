/*
 * Chooses the next thing to do among the town's events, one deed per call. Each method returns a
 * coroutine for one deed or null when it has none, so the ?? chain here and the one in Next fall
 * through to the next choice. TakePart notes fresh events in the diary, then tries the present, a
 * letter, a marathon job and a stall, in that order. Deeds run through Try, which returns null for
 * a label refused earlier in the visit.
 */
using System.Collections;

namespace Town.Tests;

// What is on in town: presents of the day, jobs of the marathon, shops that stay for a while, and letters with prizes.
public sealed partial class Regular
{
    const int ROUND = 7 * DAY;

    IEnumerator? TakePart()
    {
        int now = Now;
        // Events are news on their first day only, but the regatta again in each round: 7.5 days
        // after its start the remainder is half a day, which is below DAY. The check against
        // today's news matters because this runs before every deed.
        foreach (var run in moduleActivity.GetActivityInfoList(includeNotShow: true))
            if (run.status == ActivityState.RUNNING && (now - run.startTime) % (run.actId == "regatta" ? ROUND : int.MaxValue) < DAY
                    && $"{run.actId} begins" is var news && !today.News.Contains(news))
                today.News.Add(news);
        if (moduleActivity.GetActivityGiftSignScheduleData() is not null && moduleGift.GetActivityGiftSignData() is not null
                && !moduleGift.IsActivityRewardClaim())
            return Try("present", 4, moduleGift.GetActivityGiftSignReward);
        return ReadPost() ?? TakeJob() ?? BuyFromStall();
    }

    IEnumerator? ReadPost()
    {
        if (Level < ModuleMail.MinLevel
                || moduleMail.GetMailList()
                    ?.Find(static mail => mail is { isReward: true, status: not RespMail.CLAIMED }) is not { } letter)
            return null;
        return Try($"letter {letter.gId}", 4, () => moduleMail.GetMailAttach([letter.gId]));
    }

    /// <summary>Takes the jobs that are left, one after the other. Most of them get done by what happens anyway.</summary>
    IEnumerator? TakeJob()
    {
        var board = moduleMarathon;
        if (moduleActivity.GetOperationScheduleDataByActId("3600")?.scheduleId is not { } tuesday
                || board.GetMarathonItemData(tuesday) is not { } record)
            return null;
        // A finished job is handed in before a new one is looked for. Its start time in the label
        // keeps a refusal from blocking later jobs.
        if (board.IsCurContractFinish(tuesday))
            return Try($"job {record.data.orderStartTime}", 4, () => moduleActivity.FinishMarathonOrder(tuesday));
        // A job is already under way, so no other is started.
        if (board.GetMarathonOrderIndex(tuesday) >= 0) return null;
        // This label must match the one given to Try below, or a refused job would be picked again
        // and hide those after it.
        var next = board.GetMarathonOrderList(tuesday)
            .Find(job => job.orderId != "" && !_refused.Contains($"contract {job.index} {job.orderId}"));
        return next is null ? null : Try($"contract {next.index} {next.orderId}", 3, () => board.StartMarathonOrder(next.Index, tuesday));
    }

    IEnumerator? BuyFromStall()
    {
        var stalls = moduleLimitStore;
        foreach (string stall in stalls.GetScheduleId().Where(stalls.IsLimitStoreOpen))
        {
            string library = moduleTpl.GetLimitStoreTpl(stalls.GetStoreId(stall))?.goodsLibId ?? "";
            var good = moduleTpl.GetLimitStoreGoodsByLibId(library)?.FirstOrDefault(goods =>
                goods.unlockLevel <= Level && stalls.GetRemainCount(goods, stall) > 0
                && goods.costItemIds.Zip(goods.costItemNums).All(cost => CanSpare(cost.First.ToInt(), cost.Second)));
            // The remaining count is part of the label, so each further purchase of the same good
            // counts as a new deed.
            if (good is not null)
                return Try($"stall {good.id} {stalls.GetRemainCount(good, stall)}", 4, () => stalls.BuyLimitStoreGoods(good.id, stall, 1));
        }
        return null;
    }
}
