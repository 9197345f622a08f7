/*
 * Draws one goal and plays a short fade when its reward has just been taken. MazeTabGoal calls
 * SetData once after copying the cell, then Refresh whenever the view is updated. Both end in
 * _Refresh, which compares the new status with _rewarded to choose between fading and setting the
 * final state through Settle. What is offered depends on where the player is: the way into the
 * maze from outside, details of the goal inside.
 */
namespace Town;

/// <summary>A goal: what there is to do, the progress, the rewards, and the way there.</summary>
public sealed class MazeTabGoalItem : Component
{
    const int BEHIND_A_STORY = 500;

    [Serializable]
    public sealed class RewardShow
    {
        public Picture icon;
        public Text count;
    }

    public Picture imageReward;
    public Node panelInfo, btnGoTo, imageGoto, panelRewards, imageFinish;
    public Text txtFinish, txtGoal;
    public Slider barFinish;
    public RewardShow[] rewards = [];

    TplTaskMazeSub? _tpl;
    /// <summary>
    /// Whether the reward was taken as of the last refresh. Only a change from false to true can
    /// start the fade.
    /// </summary>
    bool _rewarded;

    protected override void OnCreated()
    {
        btnGoTo.OnTap(() => GoInside().Forget());
        imageGoto.OnTap(_OnGoto);
    }

    public void SetData(string taskSubId)
    {
        // For an unknown id _tpl stays as it was; while it is null, refreshing and the way there
        // do nothing.
        if (moduleTpl.GetTaskMazeSubTpl(taskSubId) is not { } row) return;
        _tpl = row;
        txtGoal.Value = UtilsFunc.I18n(row.desc, row.count);
        var prizes = row.RewardItems;
        for (int i = 0; i < rewards.Length; i++)
        {
            var cell = rewards[i];
            bool isThere = i < prizes.Length;
            // The count's parent holds the whole cell. With three cells and two prizes the third
            // is hidden; prizes beyond the last cell aren't shown.
            cell.count.Node.Parent!.SetActive(isThere);
            if (!isThere) continue;
            var reward = prizes[i];
            cell.icon.SetTexture(reward.icon);
            cell.count.Value = $"{reward.rewardCount}";
            moduleView.BindTipsForReward(cell.icon.Node, reward.rewardId, reward.rewardType, reward.rewardCount, isHide: true);
        }
        // Without a fade, but it records the status, so a reward taken long ago isn't celebrated
        // on the next Refresh.
        _Refresh(false);
    }

    public void Refresh() => _Refresh(true);

    public void _Refresh(bool fade)
    {
        const float OUT = 1, LATER = 0.7f, IN = 0.3f;
        if (_tpl is not { } row) return;
        bool isInside = moduleMaze.IsMazeMap(moduleMap.curMapId, isFirstMap: false);
        panelInfo.SetActive(isInside);
        imageReward.SetTexture(isInside ? row.icon : moduleTpl.GetMapTpl(moduleMaze.GetMapId())?.icon ?? row.icon);
        var data = moduleMaze.GetTaskData(row.id);
        int current = data?.current ?? 0;
        txtFinish.Value = $"{current}/{row.count}";
        // At least 1 as divisor, so a count of 0 can't give NaN. With 4 of 10 the bar stands at
        // 0.4.
        barFinish.Value = (float)current / Math.Max(row.count, 1);
        // Has to read _rewarded before the next line overwrites it. Without data the comparison
        // with null is false, so the goal counts as not rewarded.
        bool isNew = !_rewarded, isRewarded = data?.status > TaskState.DONE;
        _rewarded = isRewarded;
        btnGoTo.SetActive(!isInside);
        if (!fade || !isNew || !isRewarded || !Node.Active)
        {
            Settle();
            return;
        }
        AlphaControl.Get(panelRewards).FadeOut(OUT);
        AlphaControl.Get(imageGoto).FadeOut(OUT);
        // Starts at 0.7 of the 1 second fade and takes 0.3, so Settle runs just as the old parts
        // are gone.
        Tweens.Call(Node, LATER, () =>
        {
            imageFinish.SetActive(true);
            AlphaControl.Get(imageFinish).FadeIn(IN, Settle);
        });
    }

    void Settle()
    {
        // Full alpha for hidden parts too, or they would be invisible when switched on again.
        foreach (var piece in (Node[])[imageFinish, panelRewards, imageGoto]) AlphaControl.Get(piece).SetAlpha(1);
        imageFinish.SetActive(_rewarded);
        panelRewards.SetActive(!_rewarded);
        imageGoto.SetActive(!_rewarded);
    }

    static async Task GoInside()
    {
        GUIManager.Instance.HideLayout(LayoutType.MazeView);
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) await Delay(BEHIND_A_STORY);
        moduleMaze.EnterMap();
    }

    void _OnGoto()
    {
        if (_tpl is not { } row || moduleTpl.GetGoLogicTpl(row.goLogicId) is not { } way) return;
        // The shop is a tab of this same window, so for that the window stays open.
        if (way.goLogic != QMConfig.GO_LOGIC_MAZE_SHOP) GUIManager.Instance.HideLayout(LayoutType.MazeView);
        moduleItem.GotoWithLogicParams(way);
    }
}
