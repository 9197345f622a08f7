/*
 * Keeps the log sorted and limited in length, and tells unread lines by comparing the newest
 * line's time with a stored read time. The list is filled by a request; lines pushed later are
 * merged into it.
 */
namespace Town;

// Who has turned the player's wheel.
public partial class ModuleLotteryTurntable
{
    const string READ_TIME = "LotteryTurntableLogTime";

    /// <summary>Newest first; null until the player opens the log.</summary>
    List<RespLotteryTurntable.Log>? _logData;

    static int LOG_COUNT => Settings.LotteryTurntableLogCount;

    public List<RespLotteryTurntable.Log>? GetLogData() => _logData;

    static List<RespLotteryTurntable.Log> InOrder(IEnumerable<RespLotteryTurntable.Log> lines) =>
        [.. lines.OrderByDescending(static line => line.time).ThenBy(static line => line.idx)];

    public async Task<bool> GetLotteryTurntableLog()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetLotteryTurntableLog()) is not { data: { } lines }) return false;
        _logData = InOrder(lines);
        return true;
    }

    void AddLog(RespLotteryTurntable.Log line)
    {
        // Without a loaded list a single line would pass for the whole log, and the view would no
        // longer request the rest.
        if (_logData is null) return;
        // Makes room by dropping the oldest line. With a LOG_COUNT of 3 and lines of times 9, 7
        // and 5, a new one of time 10 leaves 10, 9 and 7.
        _logData = InOrder(_logData.Take(LOG_COUNT - 1).Append(line));
        DispatchEvent(EVENT_LOG_UPDATE);
        DispatchEvent(EVENT_LOG_RP_UPDATE);
    }

    public int GetLatestLogTime() => _logData is [var newest, ..] ? newest.time : 0;

    public int GetLatestReadLogTime() => UtilsFunc.GetInt(READ_TIME);

    public void SetLatestReadLogTime()
    {
        UtilsFunc.SetInt(READ_TIME, GetLatestLogTime());
        DispatchEvent(EVENT_LOG_RP_UPDATE);
    }

    public bool HasUnreadLog() => GetLatestReadLogTime() < GetLatestLogTime();
}
