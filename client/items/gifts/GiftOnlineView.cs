/*
 * Draws the day's playing-time chests from a copy of ModuleUser's state kept in fields. SetData
 * renews that copy when the window opens, when EVENT_GIFTONLINE_UPDATE arrives and when the day
 * changes, and then calls Refresh. UpdatePerSecond repeats Refresh on the stored fields, while
 * Update only rewrites the two countdowns and moves the remaining time along.
 */
namespace Town;

/// <summary>The chests for playing time. Every day they open one after the other while the player stays in the game.</summary>
public sealed class GiftOnlineView : LayoutBase
{
    public Node mask, btn_close;
    public Text txt_cd;
    public MultiFillSlider[] sld_progress;
    public GiftOnlineChestItem[] img_chests;

    /// <summary>The remaining time, which moves along the bar.</summary>
    public Node obj_remain, rect_remain;
    public Text txt_remain;
    public Node txt_desc, txt_done;

    List<TplGiftOnline> _giftOnlineTpls = [];
    int _nextRefreshTime, _curStage, _newDayTime;

    public static void Show() => Open<GiftOnlineView>(static view => view.SetData());

    public override void OnShow() => Listen(moduleUser, ModuleUser.EVENT_GIFTONLINE_UPDATE, SetData);

    void SetData()
    {
        _giftOnlineTpls = moduleUser.giftOnlineTpls;
        _curStage = moduleUser.giftOnlineCurStage;
        _nextRefreshTime = moduleUser.GetOnlineTimeRewardRefreshTime(_curStage);
        _newDayTime = TimeManager.GetServerNewDayTime();
        Refresh();
    }

    public override void UpdatePerSecond() => Refresh();

    void Refresh()
    {
        // Zero means that SetData hasn't run yet, so an early tick isn't taken for a new day.
        if (_newDayTime != 0 && Now >= _newDayTime)
        {
            SetData(); // a new day has begun
            return;
        }
        img_chests.Show(_giftOnlineTpls.Count, (cell, i) => cell.SetData(i, _giftOnlineTpls[i]));
        bool isDone = moduleUser.AllOnlineTimeRewardClaimed();
        int remain = _nextRefreshTime - Now;
        txt_desc.SetActive(!isDone);
        txt_done.SetActive(isDone);
        obj_remain.SetActive(!isDone && remain > 0 && _giftOnlineTpls.Count > 0);
        sld_progress.Show(_giftOnlineTpls.Count, (bar, i) =>
        {
            // Only the current stage is measured: with 150 of its 600 seconds left, its bar stands
            // at 1 - 150 / 600 = 0.75.
            float value = isDone || i < _curStage ? 1 : i > _curStage ? 0 : moduleUser.GetSliderValueForStage(i);
            bar.SetActiveFill(value >= 1 ? 1 : 0);
            bar.value = value;
            if (i == _curStage && !isDone) Ride(bar.Node, value);
        });
    }

    void Ride(Node bar, float value)
    {
        rect_remain.SetParent(bar, keepPlace: false); // in the row of the bars it would be lined up beside them
        var (min, max) = bar.Rect.Area;
        // Interpolates between the bar's edges at half its height: from -100 to 100, a value of
        // 0.75 gives x = 50.
        rect_remain.Position = bar.ToWorld(new(min.X + value * (max.X - min.X), (min.Y + max.Y) / 2, 0));
    }

    protected override void Update()
    {
        txt_cd.Value = UtilsFunc.I18n("ui.giftonline.refreshtime", UtilsFunc.formatH2M2S2Timer(Math.Max(0, _newDayTime - Now)));
        txt_remain.Value = UtilsFunc.formatH2M2S2Timer(Math.Max(0, _nextRefreshTime - Now));
        // Copies the place of the marker that Ride has attached to the current bar.
        obj_remain.Position = rect_remain.Position;
    }
}
