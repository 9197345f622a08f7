namespace Town;

// Gifts that are sold at some levels, and sales that add something to goods.
public partial class ModulePayment
{
    /// <summary>How often a sale was used, by schedule and pack.</summary>
    readonly Dictionary<string, Dictionary<string, RespPayPreferential.Info>> _payPreferentialData = [];

    /// <summary>How often each gift was bought; null until the server has said so.</summary>
    Dictionary<string, int>? _dictPayLevelGiftTimes;

    // ---- sales

    public async Task<bool> GetPayPreferentialData()
    {
        if (await moduleNet.SendAsync(new ReqGetPayPreferentialData()) is not { data: { } sales }) return false;
        foreach (var sale in sales)
        {
            var packs = _payPreferentialData[sale.scheduleId] = [];
            foreach (var pack in sale.list ?? [])
            {
                pack.scheduleId = sale.scheduleId;
                packs[pack.tplId] = pack;
            }
        }
        return true;
    }

    /// <summary>Tells the server that the next purchase belongs to a sale. It must know that before the store does.</summary>
    public Task<bool> InitPayPreferentialData(string scheduleId, string tplId) =>
        moduleNet.SendOnceAsync(new ReqInitPayPreferentialData(scheduleId, tplId));

    void _PayPreferentialUpdate(JObject? body)
    {
        if (Json.Read<RespPayPreferential.RespUpdatePayPreferentialData>(body) is not { data: { } pack }) return;
        PacksOf(pack.scheduleId)[pack.tplId] = pack;
        DispatchEvent(EVENT_PAYPREFERENTIAL_UPDATE);
    }

    void _AddPayPreferentialTimes(string scheduleId, string tplId)
    {
        var pack = PacksOf(scheduleId)[tplId] = GetPayPreferentialInfo(scheduleId, tplId);
        pack.times++;
        DispatchEvent(EVENT_PAYPREFERENTIAL_UPDATE);
    }

    Dictionary<string, RespPayPreferential.Info> PacksOf(string scheduleId) => _payPreferentialData.GetOrAdd(scheduleId);

    public RespPayPreferential.Info GetPayPreferentialInfo(string scheduleId, string tplId) =>
        _payPreferentialData.GetValueOrDefault(scheduleId)?.GetValueOrDefault(tplId) ?? new() { scheduleId = scheduleId, tplId = tplId };

    public int GetLeftPayTimes(string scheduleId, string tplId) =>
        moduleTpl.GetPayPreferentialTpl(tplId) is { } row ? row.payTimes - GetPayPreferentialInfo(scheduleId, tplId).times : 0;

    /// <summary>What a sale adds to goods now; null if there is none, or if it is used up.</summary>
    internal (string ScheduleId, TplPayPreferential Pack, int Left)? SaleOf(string goodsId) =>
        moduleActivity.GetPayPreferentialScheduleData() is { actTpl.libId: { } packs } sale
        && moduleTpl.GetPayPreferentialTplByLibId(packs, goodsId) is { } pack
        && GetLeftPayTimes(sale.scheduleId, pack.id) is > 0 and var left
            ? (sale.scheduleId, pack, left)
            : null;

    // ---- gifts of a level

    public async Task<bool> GetPayLevelGift()
    {
        if (await moduleNet.SendAsync(new ReqGetPayLevelGiftData()) is not { } reply) return false;
        var times = _dictPayLevelGiftTimes = [];
        foreach (var gift in reply.data ?? []) times[gift.tplId] = gift.times;
        return true;
    }

    void _PayLevelGiftUpdate(JObject? body)
    {
        if (_dictPayLevelGiftTimes is not { } times || Json.Read<RespUpdatePayLevelGift>(body) is not { data: { } gift }) return;
        times[gift.tplId] = gift.times;
        DispatchEvent(EVENT_PAYLEVELGIFT_UPDATE);
    }

    void _AddPayLevelGiftTimes(string tplId)
    {
        int before = GetPayLevelTimesById(tplId);
        (_dictPayLevelGiftTimes ??= [])[tplId] = before + 1;
        DispatchEvent(EVENT_PAYLEVELGIFT_UPDATE);
    }

    public int GetPayLevelTimesById(string tplId) => _dictPayLevelGiftTimes?.GetValueOrDefault(tplId) ?? 0;

    /// <summary>Whether the player has bought a gift as often as it is sold.</summary>
    internal bool IsSoldOut(TplLevelPayGift gift) => gift.limitCount > 0 && GetPayLevelTimesById(gift.id) >= gift.limitCount;

    static string NewKey(int type) => $"payLevelNew_{moduleUser.userId}_{type}";

    /// <summary>Whether there are gifts of this kind, 1 for gold or 2 for gems, that the player has not looked at.</summary>
    public bool GetPayLevelNew(int type) => Preferences.GetInt(NewKey(type)) == 0;

    public void SetPayLevelNew(int type, bool isNew)
    {
        Preferences.Set(NewKey(type), isNew ? 0 : 1);
        DispatchEvent(EVENT_PAYLEVELGIFT_NEW, type);
    }

    /// <summary>To be called with a new level: marks the kinds of gifts of which it brings new ones.</summary>
    public void SetPayLevelNew()
    {
        foreach (int type in (int[])[PaymentView.GOLD, PaymentView.GEMS])
            SetPayLevelNew(type, moduleTpl.GetNewLevelPay(moduleUser.GetLevel(), type));
    }
}
