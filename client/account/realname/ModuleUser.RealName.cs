namespace Town;

// For countries whose laws limit how long young people may play: checks the player's age and playing time.
public partial class ModuleUser
{
    const int WARNING_SECONDS = 300;

    RespCommon.RespRealNameData? _realNameData;
    int _ageGrade;
    bool _realNmaeHoliday, _showViewByFiveMin;
    float tempTime;

    /// <summary>Whether the player's age needs no check now: they are an adult, or the window about it is open.</summary>
    public bool realNameResult { get; set; }

    /// <summary>Whether the first check after a map has loaded is done.</summary>
    public bool realNameInit { get; set; }

    /// <summary>Whether a story was ended early by this check.</summary>
    public bool realNameStopStory { get; set; }

    /// <summary>Whether the pop-ups after a map has loaded wait for the window that asks for the player's real name.</summary>
    public bool needCheckTrigger { get; set; }

    public bool IsOpenRealName() => auth?.realNameConfirm ?? false;

    public int GetAgeStage() => _ageGrade;

    public async Task<bool> GetRealNameConfirm()
    {
        if (!IsOpenRealName()) return true;
        if (await moduleNet.SendAsync(new ReqGetRealNameConfirm()) is not { } reply) return false;
        StoreRealName(reply);
        return true;
    }

    public async Task<bool> SetRealNameConfirm(string name, string idnumber)
    {
        if (!IsOpenRealName()) return true;
        if (await moduleNet.SendAsync(new ReqRealNameConfirm(name, idnumber)) is not { } reply) return false;
        StoreRealName(reply);
        if (_ageGrade != QMConfig.REALNAME_AGEGRADE_CHILD && realNameStopStory) moduleView._Reconnect().Forget();
        if (_ageGrade is QMConfig.REALNAME_AGEGRADE_ADOLESCENT or QMConfig.REALNAME_AGEGRADE_TEENAGER)
            RealNameView.Show(QMConfig.REALNAME_VIEWTYPE_DONE);
        else GUIManager.Instance.HideLayout(LayoutType.RealNameView);
        DispatchEvent(EVENT_REALNAME_UPDATE);
        return true;
    }

    void StoreRealName(RespCommon.RespRealNameData reply)
    {
        _realNameData = reply;
        SetRealNameAgeGrades();
    }

    public void SetRealNameAgeGrades()
    {
        if (_realNameData is null || moduleTpl.GetRealNameConfirmTpl(_realNameData.tplId) is not { } rule) return;
        _ageGrade = (rule.startAge, rule.endAge) switch
        {
            ( < 0, _) => QMConfig.REALNAME_AGEGRADE_NONE,
            (0, 7) => QMConfig.REALNAME_AGEGRADE_CHILD,
            (8, 15) => QMConfig.REALNAME_AGEGRADE_ADOLESCENT,
            (16, 17) => QMConfig.REALNAME_AGEGRADE_TEENAGER,
            _ => QMConfig.REALNAME_AGEGRADE_ADULT
        };
        int now = Now;
        _realNmaeHoliday |= moduleTpl.realNameConfirmHoliday.Any(holiday => holiday.ContainsNow(now));
    }

    /// <summary>Checks the player once after a map has loaded. True if a window had to open.</summary>
    public bool CheckRealName()
    {
        bool shows = ShowRealNameView();
        realNameInit = true;
        return shows;
    }

    void RealNameUpdate()
    {
        tempTime += Clock.Delta;
        if (tempTime >= 1)
        {
            _realNameData!.totalOnlineTime += (int)tempTime;
            _realNameData.todayOnlineTime += (int)tempTime;
            tempTime = 0;
        }
        ShowRealNameView();
    }

    /// <summary>Opens the window that the rules require now. False if they require none.</summary>
    public bool ShowRealNameView()
    {
        if (_realNameData is not { } played || moduleTpl.GetRealNameConfirmTpl(played.tplId) is not { } rule) return false;
        switch (_ageGrade)
        {
            case QMConfig.REALNAME_AGEGRADE_NONE when played.totalOnlineTime >= rule.totalOnlineTime:
                return Say(QMConfig.REALNAME_VIEWTYPE_SGS);
            case QMConfig.REALNAME_AGEGRADE_NONE:
                return !realNameInit && Say(QMConfig.REALNAME_VIEWTYPE_FRISTLOGIN);
            case QMConfig.REALNAME_AGEGRADE_CHILD:
                return Say(QMConfig.REALNAME_VIEWTYPE_NOTIME);
            case QMConfig.REALNAME_AGEGRADE_ADOLESCENT or QMConfig.REALNAME_AGEGRADE_TEENAGER:
                if (rule.IsOverLogoutStartTime()) return Say(QMConfig.REALNAME_VIEWTYPE_NIGHT);
                int left = (_realNmaeHoliday ? rule.holidayOnlineTime : rule.todayOnlineTime) - played.todayOnlineTime;
                if (left <= 0) return Say(QMConfig.REALNAME_VIEWTYPE_NOTIME);
                if (left > WARNING_SECONDS || _showViewByFiveMin || StoryDataManager.Instance.IsCurrentStoryPlaying()) return false;
                _showViewByFiveMin = true;
                return Say(QMConfig.REALNAME_VIEWTYPE_FIVEMIN);
            case QMConfig.REALNAME_AGEGRADE_ADULT:
                realNameResult = true;
                return false;
            default:
                return false;
        }

        bool Say(int type)
        {
            realNameResult = true; // set at once, not only when the window has opened, or it would be asked for in every frame
            RealNameView.Show(type);
            return true;
        }
    }
}
