/*
 * Shows visits to the fort in two ways: as a list on demand, and as a strip for a single visit.
 * Both draw their lines with SlotLogItem. The list refreshes itself at each log update while it is
 * open. The strip runs a timed routine, and its OnHide hands control to the callback.
 */
using System.Collections;

namespace Town;

/// <summary>Who has attacked or raided the player's fort, the latest first. Opening the list marks it as read.</summary>
public sealed class SlotLogView : LayoutBase
{
    public Node mask, btnClose, objNoLog;
    public GridView gvLogs;

    [Sample("visitors")]
    public static void Show() => Open<SlotLogView>(static view =>
    {
        moduleSlot.ClearLogQueue();
        // Both stay hidden until Refresh knows whether there is anything to list.
        view.objNoLog.SetActive(false);
        view.gvLogs.Node.SetActive(false);
        view.Refresh().Forget();
    });

    public override void OnShow() => Listen(moduleSlot, ModuleSlot.EVENT_LOG_UPDATE, () => Refresh().Forget());

    public async Task Refresh()
    {
        // The log is requested only while the module holds none. It is then read from the module
        // again, and counts as empty if it is still null.
        if (moduleSlot.GetLogData() is null) await Here(moduleView.Load(moduleSlot.GetSlotMachineLogData()));
        var log = moduleSlot.GetLogData() ?? [];
        moduleSlot.SetLatestReadLogTime();
        objNoLog.SetActive(log.Count == 0);
        gvLogs.Node.SetActive(log.Count > 0);
        gvLogs.Show<SlotLogItem>(log.Count, (item, i) => item.SetData(log[i]));
    }
}

/// <summary>A visit in one line.</summary>
public sealed class SlotLogItem : Component
{
    public Picture img_avatar, img_type;
    public Text lbl_name, lbl_log, lbl_time;

    public void SetData(RespSlot.Log data)
    {
        img_avatar.SetFace(data.icon);
        // The player's own entry doesn't react to a tap.
        img_avatar.OnTap(() => { if (data.playerId != moduleUser.userId) RankOtherInfoView.Show(data.playerId); });
        img_type.SetTexture(moduleSlot.ConvertLogDataToIcon(data));
        lbl_name.Value = data.name;
        lbl_log.Value = ModuleSlot.ConvertLogDataToText(data);
        lbl_time.Value = TimeManager.Instance.FormatSendTime(data.time);
    }
}

/// <summary>A visit to the player's fort as it happens, on a strip that comes, waits and leaves. The next one follows.</summary>
public sealed class SlotLogWindowView : LayoutBase
{
    const float SLIDE = 0.3f, STAYS = 5;

    public SlotLogItem item;
    public Node bg;

    /// <summary>
    /// What to do after this strip; it is cleared on hiding so that it runs at most once.
    /// </summary>
    Action? _then;

    [Sample("visitor")]
    static void ShowLast() => Show(moduleSlot.GetLogData()![0], null);

    public static void Show(RespSlot.Log log, Action? callback) => Open<SlotLogWindowView>(view => view.Run(log, callback));

    void Run(RespSlot.Log log, Action? callback)
    {
        _then = callback;
        // OnHide sets this back to false, so the two calls must stay paired.
        moduleSlot.SetWindowPopShowStatus(true);
        item.SetData(log);
        SoundManager.Instance.PlayEffect("slot_log");
        // If the strip is still open, the old routine would otherwise hide it in the middle of the
        // new visit.
        StopAllRoutines();
        StartRoutine(Stay());
    }

    IEnumerator Stay()
    {
        // Sliding in, staying and leaving take 0.3 + 5 + 0.3 s, so 5.6 s in all.
        yield return EdgePanel.Of(bg).Hide().Come(SLIDE).Task;
        yield return Wait.Seconds(STAYS);
        yield return EdgePanel.Of(bg).Leave(SLIDE).Task;
        Hide();
    }

    /// <summary>Lets the next one follow, however this one closes.</summary>
    public override void OnHide()
    {
        StopAllRoutines();
        moduleSlot.SetWindowPopShowStatus(false);
        // The field is emptied before the callback is posted, so a strip opened by the callback
        // can store its own.
        var then = _then;
        _then = null;
        if (then is not null) MainThread.Post(then);
    }
}
