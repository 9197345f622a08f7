namespace Town;

/// <summary>Letters to the player: a summary of each, and the whole letter once it was opened.</summary>
public sealed class ModuleMail : ModuleBase
{
    /// <summary>Raised when a letter was read or its gift taken, with its id and new status.</summary>
    public const string EVENT_MAIL_STATUS_UPDATE = nameof(EVENT_MAIL_STATUS_UPDATE);

    public const string EVENT_MAIL_OPEN_STATUS_UPDATE = nameof(EVENT_MAIL_OPEN_STATUS_UPDATE);

    /// <summary>Scripts listen to both under these names, with the blank at the end.</summary>
    public const string EVENT_MAIL_UPDATE = "EVENT_MAIL_UPDATE ", EVENT_MAIL_FORCE_DELETE = "EVENT_MAIL_FORCE_DELETE ";

    /// <summary>All letters in short, and those that were loaded whole. Null after a login, until the server has sent them.</summary>
    List<RespMail.Summary>? _mailList = [];
    List<RespMail.Info>? _infoList = [];

    public static int MinLevel => Settings.MailMinLevel;

    public override void Init()
    {
        WatchEvent(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, (_, _) => _CheckStatus());
        WatchState<RespMail.Mail>(_updateMail);
        WatchState<RespMail.MailDeletion>(_deleteMail);
    }

    public override void ClearUserCache() => (_mailList, _infoList) = (null, null);

    /// <summary>Loads the letters. The game starts even if that fails.</summary>
    public override async Task<bool> OnGameInit()
    {
        await _GetMailList();
        return true;
    }

    void _CheckStatus()
    {
        if (moduleUser.GetLevel() >= MinLevel) DispatchEvent(EVENT_MAIL_OPEN_STATUS_UPDATE, true);
    }

    // ---- what is there

    public List<RespMail.Summary>? GetMailList() => _mailList;

    [ForScripts] public List<RespMail.Info>? GetInfoList() => _infoList;

    /// <summary>The first letter of a kind; "" when there is none.</summary>
    public string GetGIdByMailId(string mailId) => _mailList?.Find(mail => mail.mailId == mailId)?.gId ?? "";

    /// <summary>Whether a letter is unread, or its gift not taken.</summary>
    public bool needNotify() =>
        _mailList?.Exists(static mail => mail.isReward ? mail.status != RespMail.CLAIMED : mail.status == RespMail.UNREAD) ?? false;

    /// <summary>The level from which on friends send thanks for help: that of the lottery which takes their clovers.</summary>
    public int GetLetterMinLevel() =>
        moduleTpl.GetMapBuildingTpl(QMConfig.BUILDING_ID_LOTTERY_HOUSE)?.unlockLevel is [var level, ..] ? level : int.MaxValue;

    public bool InfoListContains(string gId) => GetMailInfoFromCache(gId) is not null;

    public RespMail.Info? GetMailInfoFromCache(string gId) => _infoList?.Find(info => info.gId == gId);

    public void DeleteCachedMailInfo(string gId)
    {
        if (_infoList?.FindLastIndex(info => info.gId == gId) is >= 0 and var index) _infoList.RemoveAt(index);
    }

    /// <summary>Raises the status of a letter. What was read never becomes unread.</summary>
    public void SetStatus(string gId, int status)
    {
        foreach (var info in _infoList ?? [])
            if (info.gId == gId) info.status = Math.Max(info.status, status);
        foreach (var mail in (_mailList ?? []).Where(mail => mail.gId == gId && mail.status < status).ToArray())
        {
            mail.status = status;
            DispatchEvent(EVENT_MAIL_STATUS_UPDATE, gId, status);
        }
    }

    // ---- requests

    public Task<bool> _GetMailList() => Load(new ReqGetMailList(), reply =>
    {
        _mailList = [.. reply?.data ?? []];
        DispatchEvent(EVENT_MAIL_UPDATE);
    });

    /// <summary>Loads a whole letter, which counts as read from then on.</summary>
    public async Task<bool> GetMailInfoFromServer(string gId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMailInfo(gId)) is not { data: { } info }) return false;
        (_infoList ??= []).Add(info);
        if (info.status == RespMail.UNREAD) await SendReadMail([gId]);
        return true;
    }

    public async Task<bool> SendReadMail(string[] gIds)
    {
        if (!await moduleNet.SendAsync(new ReqReadMail(gIds))) return false;
        foreach (string gId in gIds) SetStatus(gId, RespMail.READ);
        return true;
    }

    public async Task<bool> GetMailAttach(string[] gIds)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMailAttach(gIds)) is not { } reply) return false;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        foreach (string gId in gIds) SetStatus(gId, RespMail.CLAIMED);
        return true;
    }

    // ---- what the server says by itself

    /// <summary>Takes over a letter that is new or has changed. A changed one is loaded again when the player opens it.</summary>
    void _updateMail(JObject? body)
    {
        if (Json.Read<RespMail.Mail>(body)?.data is not { } mail) return;
        _mailList ??= [];
        bool isKnown = false;
        for (int i = 0; i < _mailList.Count; i++)
        {
            if (_mailList[i].gId != mail.gId) continue;
            _mailList[i] = mail;
            isKnown = true;
        }
        if (isKnown) DeleteCachedMailInfo(mail.gId);
        else
        {
            _mailList.Add(mail);
            SoundManager.Instance.PlayEffect("mail");
        }
        DispatchEvent(EVENT_MAIL_UPDATE);
    }

    void _deleteMail(JObject? body)
    {
        if (Json.Read<RespMail.MailDeletion>(body) is not { } gone) return;
        _mailList ??= [];
        if (_mailList.FindLastIndex(mail => mail.gId == gone.gId) is >= 0 and var index) _mailList.RemoveAt(index);
        DispatchEvent(EVENT_MAIL_FORCE_DELETE);
    }
}
