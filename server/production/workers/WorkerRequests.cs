namespace Town.Server;

/// <summary>Who works in the workshops of the town: the people of its houses, and others who come for a while.</summary>
static class WorkerRequests
{
    [Kept("Town.Server.WorkerRequests+Hired")]
    sealed class Hired
    {
        /// <summary>Until when hired workers stay, by how many were hired at once.</summary>
        public Dictionary<int, int> until = [];
    }

    extension(Account account)
    {
        /// <summary>Hires some workers for a while. Hiring the same number again lets them stay longer.</summary>
        public void Hire(int workers, int seconds)
        {
            var until = account.Get<Hired>().until;
            until[workers] = Math.Max(until.GetValueOrDefault(workers), account.Now) + seconds;
            account.Push(new RespWorkerUpdate { change = [new() { workerNum = workers, expireTime = until[workers] }] });
        }

        public int FreeWorkers(PlayerMap town)
        {
            var busy = account.ProductsOf(town.Id).Where(product => product.endTime > account.Now)
                .Select(static product => product.itemId).ToHashSet();
            var (living, working) = Workshops.CountWorkers(
                from item in town.Objects
                where item is { resourceType: QMConfig.MAPITEM_TYPE_BUILD, IsFinished: true }
                let row = account.Tables.Row<TplMapBuilding>(item.resourceId)
                where row is not null
                select (row, busy.Contains(item.itemId)));
            int hired = account.Get<Hired>().until.Where(hire => hire.Value > account.PlayersNow).Sum(static hire => hire.Key);
            return living + hired - working;
        }
    }

    [Favour(QMConfig.AD_LOGIC_WORKER)]
    static void HireForAdvert(Account account, Watched watched)
    {
        var row = account.Need<TplAdFunction>(QMConfig.AD_LOGIC_WORKER);
        account.Hire(row.amount, row.seconds);
    }

    [Request<ReqGetWorkerList>]
    static RespGetWorkerList List(Account account) => new()
    {
        list = [.. account.Get<Hired>().until
            .Select(static hire => new RespCommon.WorkerInfo { workerNum = hire.Key, expireTime = hire.Value })]
    };
}
