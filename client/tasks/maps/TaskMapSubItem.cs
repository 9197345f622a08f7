/*
 * Draws a goal from two states. The one the player saw last sets the count, the go button and the
 * done mark; the current one finds the table row, tells the count where to end and goes along with
 * a tap. SetData comes first, then PlayCountAnimation, and ShowDone when the reward has been
 * taken.
 */
using System.Collections;

namespace Town;

/// <summary>One goal of a map's task.</summary>
public sealed class TaskMapSubItem : Component
{
    const float SLOWEST = 0.5f;

    public Picture taskIcon;
    public Text descText;
    public Slider countSlider;
    public Text countText;
    public Node doneObj;
    public RewardBoxTipsItem tipsItem;
    public Button itemBtn;

    TplTaskMapSub? _curSubTaskTpl;

    /// <summary>The goal as it is, and as the player saw it last.</summary>
    RespCommon.TaskSubData? _curSubData, _curUISubData;

    public static float CountAnimationDuration => 2;

    /// <summary>Where its reward flies from.</summary>
    public Vector3 rewardItemPosition => doneObj.Position;

    protected override void OnCreated() => itemBtn.Node.OnTap(() =>
    {
        if (_curSubTaskTpl is { showGo: not 0 } row && _curSubData is { } goal) TaskDataManager.Instance.TaskGoto(row, goal);
    });

    public void SetData(RespCommon.TaskSubData uiState, RespCommon.TaskSubData curData)
    {
        _curUISubData = uiState;
        _curSubData = curData;
        // A count still running for the earlier data would go on overwriting what RefreshItem
        // shows.
        StopAllRoutines();
        RefreshItem();
    }

    void RefreshItem()
    {
        _curSubTaskTpl = moduleTpl.GetTaskMapSubTpl(_curSubData?.taskSubId);
        if (_curSubTaskTpl is not { } row || _curUISubData is not { } shown)
        {
            Log.Error($"找不到TplTaskMapSub, id是 {_curSubData?.taskSubId}");
            return;
        }
        taskIcon.SetTexture(row.icon);
        descText.Value = UtilsFunc.I18n(row.desc);
        tipsItem.SetRewardDatas([.. row.RewardItems]);
        ShowCount(shown.current);
        itemBtn.Node.SetActive(shown.status == TaskState.DOING && row.showGo != 0);
        ShowDone(shown.status == TaskState.OVER);
    }

    void ShowCount(float value)
    {
        // At least 1, so a missing row or a count of 0 can't lead to a division by zero. A value
        // of 2.7 out of 5 reads 2/5, with the slider at 0.54.
        int count = Math.Max(1, _curSubTaskTpl?.count ?? 1);
        countText.Value = $"{(int)value}/{count}";
        countSlider.Value = value / count;
    }

    public void ShowDone(bool isDone = true)
    {
        doneObj.SetActive(isDone);
        tipsItem.Node.SetActive(!isDone);
        // This only hides: with false the button stays as RefreshItem has set it.
        if (isDone) itemBtn.Node.SetActive(false);
        Node.LeadsTo(itemBtn.Node);
    }

    public void PlayCountAnimation()
    {
        StopAllRoutines();
        if (Node.Active && _curUISubData is { } shown && _curSubData is { } goal) StartRoutine(Count(shown.current, goal.current));
    }

    IEnumerator Count(float value, int end)
    {
        // The speed is fixed at the start. From 2 to 10 it is 4 a second, which takes the two
        // seconds that TaskMapView waits for. If there is nothing to climb, the end shows at once.
        for (float speed = MathF.Max(SLOWEST, (end - value) / CountAnimationDuration); value < end; value += Clock.Delta * speed)
        {
            ShowCount(value);
            yield return null;
        }
        ShowCount(end);
    }
}
