/*
 * Draws one card of the board and keeps its countdown and selection border up to date. A card is
 * filled again and again with different entries, so SetData first undoes what the last one left,
 * then ShowWaiting or ShowTaken draws the new one. A tap passes the entry to the page, whose
 * selectChangeEvent makes the cards work out their borders anew. LockOf also serves the large
 * panel, and the page calls SwitchToWait when a card flies away.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>A card on the board: free, reserved, empty, or a task that somebody works on.</summary>
public sealed class GuildActItemTaskInfo : Component
{
    public Image imageBg, rawHead, rawIcon, imageReserve;
    public Node panelRecv, panelWait, imageFlag, imageBorder, canvasGroup, panelEmpty;
    public Text txtLevel, txtName, txtTime, txtCoin, txtScore, txtLock;

    GuildActPageTask? _page;
    IGetHash? _data;
    /// <summary>
    /// 0 means no countdown; Count then leaves txtTime alone.
    /// </summary>
    int _endTime;

    static string Self => moduleUser.userId;

    protected override void OnCreated()
    {
        Node.OnTap(() =>
        {
            if (_page is { } page && page.CanSwitchSelect()) page.SetSelectedData(_data);
        });
        Repeat(Count, 1, 1);
    }

    protected override void OnDestroyed()
    {
        if (_page is not null) _page.selectChangeEvent -= _CheckBorder;
    }

    public bool HasData(string hash) => _data?.GetHash() == hash;

    /// <param name="data">Null hides it.</param>
    public void SetData(IGetHash? data, GuildActPageTask page)
    {
        // Subscribes only at the first fill, as each later one would add the handler again.
        // OnDestroyed removes it from the page held then, so a card must keep the same page.
        if (_page is null) page.selectChangeEvent += _CheckBorder;
        _page = page;
        _data = data;
        // Ends the countdown of the previous entry.
        _endTime = 0;
        Node.SetActive(data is not null);
        if (data is null) return;
        var whole = canvasGroup.GetOrAdd<AlphaGroup>();
        // A done task may have left this card faded or still fading.
        Tweens.Kill(whole);
        whole.Alpha = 1;
        canvasGroup.Grey(false);
        foreach (var part in (Node[])[panelRecv, panelWait, imageReserve.Node, txtLock.Node, txtTime.Node, panelEmpty])
            part.SetActive(false);
        imageBg.Node.SetActive(true);
        _CheckBorder();
        if (data is RespGuildActWaitTask wait) ShowWaiting(wait);
        else if (data is RespGuildActTasking taken) ShowTaken(taken);
    }

    void _CheckBorder() => imageBorder.SetActive(_data is { } data && data.GetHash() == _page?.GetSelectedHash());

    void ShowWaiting(RespGuildActWaitTask wait)
    {
        if (wait.status >= QMConfig.GUILD_ACT_TASK_STATUS_DELETE)
        {
            SwitchToWait();
            // SwitchToWait hides the border, so it is worked out again in case this place is the
            // chosen one.
            _CheckBorder();
            return;
        }
        imageBg.SetSpriteTo("normal");
        var task = moduleTpl.GetGuildActivityTaskTpl(wait.taskId);
        ShowTask(task, isTaken: false);
        // The reservation mark goes before the lock, so a reserved card gives no lock reason.
        if (wait.status == QMConfig.GUILD_ACT_TASK_STATUS_RETAIN)
        {
            imageReserve.Node.SetActive(true);
            imageReserve.SetSpriteTo(wait.retainPlayerId == Self ? "self" : "other");
        }
        else if (LockOf(task) is { Length: > 0 } reason)
        {
            txtLock.Value = reason;
            canvasGroup.Grey(true);
            txtLock.Node.SetActive(true);
        }
    }

    /// <summary>Why the player can't do a task yet; "" if they can.</summary>
    public static string LockOf(TplGuildActivityTask? task) => task is null ? "" : LockOf(task.unlockLevel, task.unlockBuildId);

    /// <summary>Which level or building the player lacks for something; "" if neither.</summary>
    public static string LockOf(int level, string building)
    {
        // Only one reason is given, the level first: a player at level 5 who lacks both level 8
        // and the building is told about the level. An empty building id asks for nothing.
        if (moduleUser.GetLevel() < level) return UtilsFunc.I18n("ui.guild.act.task.lock.level", level);
        if (building == "" || moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), building)) return "";
        return UtilsFunc.I18n("ui.guild.act.task.lock.build", UtilsFunc.I18n(moduleTpl.GetMapBuildingTpl(building)?.nameId ?? ""));
    }

    void ShowTaken(RespGuildActTasking taken)
    {
        imageBg.SetSpriteTo("accept");
        // Another member's card shows the member, not the task. The player's own entry without a
        // taskId is the place where a card will land, and has no background.
        if (taken.playerId != Self)
        {
            var member = moduleGuild.GetMemberInfo(taken.playerId);
            panelRecv.SetActive(true);
            rawHead.SetFace(member?.icon);
            txtLevel.Value = $"{member?.level}";
            txtName.Value = member?.name ?? "";
        }
        else if (taken.taskId == "") imageBg.Node.SetActive(false);
        else
        {
            var task = taken.GetTaskTpl();
            ShowTask(task, isTaken: true);
            txtTime.Node.SetActive(true);
            if (task is not null && moduleGuildAct.GetActDataForHUD() is { } own && own.curr >= task.targetNum)
            {
                moduleGuildAct.ResetTaskHud();
                // _endTime is still 0, so Count won't overwrite this text. The card waits one
                // second and fades for another, in step with Finish on the large panel.
                txtTime.Value = UtilsFunc.I18n("ui.guild.act.task.finish");
                FadeOut(1, 1);
            }
            else
            {
                // Whichever ends first: a task due in 900 seconds counts from 300 if the stage
                // ends then.
                _endTime = Math.Min(taken.time, moduleGuildAct.GetNextKeyTime());
                Count();
            }
        }
    }

    void Count()
    {
        if (_endTime == 0) return;
        int left = _endTime - Now;
        txtTime.Value = left > 0 ? TimeManager.FormatCountdown2(left) : "";
    }

    void ShowTask(TplGuildActivityTask? task, bool isTaken)
    {
        panelWait.SetActive(true);
        rawIcon.SetTexture(task?.icon);
        imageFlag.SetActive(task?.IsSeasonTask() == true);
        txtCoin.Value = $"{(task is null ? 0 : GuildContest.CoinsOf(task, moduleGuildAct.GetActTpl()))}";
        txtScore.Value = $"{task?.score}";
        txtScore.SetColorTo(isTaken ? "accept" : "default");
    }

    /// <summary>Shows an empty place: the card is gone, and the next one isn't there yet.</summary>
    public void SwitchToWait()
    {
        // _data stays, so HasData still finds the card, and the next SetData brings its panels
        // back.
        imageBg.SetSpriteTo("wait");
        foreach (var part in (Node[])[imageBorder, panelRecv, panelWait, imageReserve.Node]) part.SetActive(false);
        panelEmpty.SetActive(true);
    }

    public void FadeOut(float time, float delay)
    {
        var whole = canvasGroup.GetOrAdd<AlphaGroup>();
        Tweens.Kill(whole);
        whole.Fade(0, time).SetDelay(delay);
    }
}
