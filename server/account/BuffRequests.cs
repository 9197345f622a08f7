namespace Town.Server;

/// <summary>What makes work easier for a while: items begin it, and it is kept until it is over.</summary>
static class BuffRequests
{
    sealed class Begun
    {
        public List<RespCommon.Buff> buffs = [];
    }

    [Request("getAccountBuffs")]
    static object GetBuffs(Account account) => new { data = Lasting(account) };

    /// <summary>A second one of the same kind makes the first last longer.</summary>
    public static void Begin(Account account, string buffId, int seconds)
    {
        var buffs = Lasting(account);
        if (buffs.Find(buff => buff.tplId == buffId) is not { } buff) buffs.Add(buff = new() { tplId = buffId, endTime = account.Now });
        buff.endTime += seconds;
        account.Push("accountBuffUpdate", new { data = buff });
    }

    /// <summary>What the player pays today for clearing something on a map.</summary>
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
