namespace Town.Server;

/// <summary>Buffs, which make work easier for a while. Items begin them.</summary>
static class BuffRequests
{
    [Kept("Town.Server.BuffRequests+Begun")]
    sealed class Begun
    {
        public List<RespCommon.Buff> buffs = [];
    }

    [Request<ReqGetAccountBuffs>]
    static RespCommonGetData<RespCommon.Buff> GetBuffs(Account account) => new() { data = [.. Lasting(account)] };

    /// <summary>Begins a buff. A second one of the same kind makes the first last longer.</summary>
    public static void Begin(Account account, string buffId, int seconds)
    {
        var buffs = Lasting(account);
        if (buffs.Find(buff => buff.tplId == buffId) is not { } buff) buffs.Add(buff = new() { tplId = buffId, endTime = account.Now });
        buff.endTime += seconds;
        account.Push(buff);
    }

    /// <summary>Returns how much stamina the player now pays for clearing something on a map, buffs included.</summary>
    public static int StaminaFor(Account account, string mapId, int cost)
    {
        var buffs = Lasting(account);
        foreach (var buff in buffs) buff.tpl = account.Tables.Row<TplAccountBuff>(buff.tplId);
        return Buffs.Pay(cost, Buffs.StaminaFactor(Buffs.Active(buffs, account.Tables.Row<TplMap>(mapId), account.PlayersNow)));
    }

    static List<RespCommon.Buff> Lasting(Account account)
    {
        var buffs = account.Get<Begun>().buffs;
        buffs.RemoveAll(buff => buff.endTime <= account.PlayersNow);
        return buffs;
    }
}
