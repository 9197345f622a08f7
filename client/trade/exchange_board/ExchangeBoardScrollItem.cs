/*
 * Draws one row of an exchange board's list in one of two ways. SetSendData fills it with a wish
 * that can be collected, shared or taken down, and SetLogData with a past swap; both go through
 * ShowParts and ShowGoods. For a wish, Update then works out in every frame how long sharing and
 * cancelling are still barred, and Share and Cancel rely on those results. A _sendTime of 0 marks
 * a past swap and stops Update.
 */
namespace Town;

/// <summary>One of the player's own wishes, or a past swap.</summary>
public sealed class ExchangeBoardScrollItem : Component
{
    /// <summary>Who has filled it.</summary>
    public Picture accountIcon;
    public Text desc;

    /// <summary>What is given, and what is wanted for it.</summary>
    public Picture itemIcon, exItemIcon;
    public Text itemNum, exItemNum;

    public Node parent_completed, parent_not_completed, parent_claimed, parent_not_claimed;

    /// <summary>Darkens past swaps.</summary>
    public Image shadow;
    public Node btn_collect, btn_share, btn_share_bg, obj_share_cd;
    public Text shareCd;
    public Node obj_noguild, btn_cancel, btn_cancel_bg, obj_cancel_cd;
    public Text cancelCd;

    /// <summary>
    /// The moment from which sharing is allowed again, and the moment the wish was hung up; both
    /// are compared with Now.
    /// </summary>
    int _shareTime, _sendTime;
    bool _isSharing;

    /// <summary>Seconds until the wish can be taken down, and until one can be shared with the guild again.</summary>
    int _cancelRemainTime, _shareRemainTime;
    TplExchangeBoard? _exTpl;

    public void SetSendData(RespExchangeBoard.Send info, string buildId)
    {
        _exTpl = moduleExchangeBoard.GetExTpl(buildId);
        _sendTime = info.startTime;
        _shareTime = moduleExchangeBoard.GetShareTime(buildId);
        ShowParts(info.IsFilled, isCollected: false);
        if (info.IsFilled) SwapPartner.Show(accountIcon, desc, info.playerId, info.icon, info.name, buildId);
        ShowGoods(buildId, info.itemId, info.num, info.exItemId);
        btn_collect.OnTap(() => Collect(buildId, info.gId));
        btn_cancel.OnTap(() => Cancel(info, buildId));
        btn_cancel_bg.OnTap(static () => Tip("ui.exboard.tips.cancelorder.cd"));
        btn_share.OnTap(() => Share(buildId, info.gId));
        btn_share_bg.OnTap(static () =>
            Tip(moduleGuild.IsJoined() ? "ui.exboard.tips.shareorder.cd" : "ui.exboard.tips.shareorder.noguild"));
        // Works out the waits at once, so that the buttons do not show what the row held before.
        Update();
    }

    public void SetLogData(RespExchangeBoard.Log info, string buildId)
    {
        _sendTime = 0;
        ShowParts(isFilled: true, isCollected: true);
        SwapPartner.Show(accountIcon, desc, info.playerId, info.icon, info.name, buildId);
        ShowGoods(buildId, info.itemId, info.num, info.exItemId);
    }

    /// <summary>
    /// An open wish is neither filled nor collected, one that waits to be fetched is only filled,
    /// and a past swap is both. This also brings back btn_collect, which Collect hides.
    /// </summary>
    void ShowParts(bool isFilled, bool isCollected)
    {
        shadow.Node.SetActive(isCollected);
        parent_not_completed.SetActive(!isFilled);
        parent_completed.SetActive(isFilled);
        parent_not_claimed.SetActive(!isCollected);
        parent_claimed.SetActive(isCollected);
        btn_collect.SetActive(!isCollected);
        accountIcon.Node.SetActive(isFilled);
    }

    void ShowGoods(string buildId, string item, int num, string exItem)
    {
        itemIcon.SetTexture(moduleTpl.GetItemTpl(item)?.icon);
        exItemIcon.SetTexture(moduleTpl.GetItemTpl(exItem)?.icon);
        itemNum.Value = $"x{num}";
        exItemNum.Value = $"x{moduleExchangeBoard.GetExItemNum(buildId, item, num, exItem)}";
    }

    static void Tip(string key) => moduleView.ShowStaticTipsWithId(key);

    /// <summary>Fetches what the wish has brought. If that works, the window redraws its list.</summary>
    async Task Collect(string buildId, string gId)
    {
        // Hidden before the request starts, so that a second tap cannot send it again; it returns
        // only if the request fails.
        btn_collect.SetActive(false);
        if (!await Here(moduleExchangeBoard.GetExchangeBoardExItem(buildId, gId))) btn_collect.SetActive(true);
    }

    async Task Share(string buildId, string gId)
    {
        if (_shareRemainTime != 0) return;
        // While the request runs, _isSharing makes Update keep the share button hidden.
        using (Meanwhile.On(on => _isSharing = on)) await moduleExchangeBoard.ShareExchangeBoard(buildId, gId);
    }

    void Cancel(RespExchangeBoard.Send info, string buildId)
    {
        // A request that is still waiting for its answer blocks only the wish with the same gId.
        if (_cancelRemainTime != 0 || moduleNet.IsWaiting<ReqCancelExchangeBoard>(ask => ask.gId == info.gId)) return;
        ExchangeBoardConfirmView.Show(buildId, isRefresh: false, "", () =>
        {
            // Read when the player confirms, not when the question opens. A filled wish is not
            // cancelled; the player gets a tip instead.
            if (info.IsFilled) Tip("ui.exboard.tips.cancelorder.completed");
            else moduleExchangeBoard.CancelExchangeBoard(buildId, info.gId).Forget();
        });
    }

    protected override void Update()
    {
        if (_sendTime == 0 || _exTpl is null) return;
        int now = Now;
        bool hasGuild = moduleGuild.IsJoined();
        _shareRemainTime = Math.Max(0, _shareTime - now);
        obj_noguild.SetActive(!hasGuild);
        // Without a guild the wait is passed as 0, which hides the clock, and obj_noguild is shown
        // instead.
        Wait(hasGuild ? _shareRemainTime : 0, shareCd, obj_share_cd);
        btn_share.SetActive(hasGuild && _shareRemainTime == 0 && !_isSharing);
        // Hung up at 1000 with a cancelCd of 600, the wish has 150 seconds left at 1450, shown as
        // 2:30. Max stops the result at 0, which the tests for 0 here and in Cancel need.
        _cancelRemainTime = Math.Max(0, _sendTime + _exTpl.cancelCd - now);
        Wait(_cancelRemainTime, cancelCd, obj_cancel_cd);
        btn_cancel.SetActive(_cancelRemainTime == 0);
    }

    static void Wait(int seconds, Text text, Node clock)
    {
        clock.SetActive(seconds > 0);
        if (seconds > 0) text.Value = UtilsFunc.formatH2M2S2Timer(seconds);
    }
}
