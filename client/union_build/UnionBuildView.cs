/*
 * Works with two sets of numbers: what the module reports (_realProgress, _realScore) and what is
 * on the screen (_showProgress, _showScore). _SetData fills them for one building, and score
 * events raise the real ones through _OnScoreChanged. Grow and CountUp then bring the shown ones
 * up step by step and read the goal afresh each time, so news during an animation only lengthens
 * it. A null in _buildRoutine or _textRoutine means that no such routine runs and a new one may
 * start. moduleUnionBuild.lastShowProgress outlives the window, which is how the next opening
 * knows where to begin.
 */
using System.Collections;

namespace Town;

/// <summary>
/// The window of the building that all players put up together. Goods are dragged up to it, the bar fills, and what others have given since
/// the last visit is shown step by step.
/// </summary>
public sealed partial class UnionBuildView : LayoutBase, IUnionBuildAnimInfo
{
    public Node mask, btnHelp, btnClose, btnRank, panelScore;

    /// <summary>Says that the prize for the player's place waits in the ranking.</summary>
    public Node imgRankDot;

    /// <summary>Gives everything at once.</summary>
    public Node btnPutAll;

    /// <summary>The area over which goods have to be let go.</summary>
    public Node dropRoot;
    /// <summary>
    /// Matched by position with the building's meltFrom list, both when the cells are filled and
    /// when everything is given at once.
    /// </summary>
    public UnionBuildStuffItem[] stuffItems;
    public Node panelBuild, panelTower;
    public Node[] posAnims, posEffect, posLihua;

    /// <summary>The ground, and a layer for each stage.</summary>
    public UnionBuildLayerItem[] layers;
    public Node lihuaObj, effectObj;
    public UnionBuildMapEntryItem mapEntry;
    public UnionBuildRewardItem[] rewardItems;
    public UnionBuildRewardTips rewardTips;
    public Text txtScore, txtScoreAdd;
    public Node[] animClouds;

    /// <summary>The waiting time that a stage saves, on its way to the clock of the next map.</summary>
    public AlphaGroup imageTimeFly;
    public Text txtTimeFly;
    public Node transTime;

    /// <summary>How far the picture moves down with each stage.</summary>
    public float layerHeight = 320;

    string _buildId = "";
    /// <summary>
    /// Progress is the stage times ten plus the step within it: 23 is stage 2, step 3, and the
    /// initial 10 is stage 1 with no step done.
    /// </summary>
    int _showProgress = 10, _realProgress = 10, _lastScore, _showScore, _realScore;
    Vector2 _initPos;
    Routine? _buildRoutine, _textRoutine, _progRoutine, _timeRoutine;

    public override bool HideMainMenu => true;

    public static void Show(string buildId)
    {
        // Without a template or a first entry in unlockLevel the pattern doesn't match, and the
        // window opens for any level.
        if (moduleTpl.GetMapBuildingTpl(buildId)?.unlockLevel is [var level, ..] && moduleUser.GetLevel() < level)
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.requires.level", level));
        else Open<UnionBuildView>(view => view._SetData(buildId));
    }

    [Sample("night-light")] static void ShowSample() => Show("2427001");

    protected override void OnCreated()
    {
        btnHelp.OnTap(static () => HelpItemView.Show("ui.unionbuild.help"));
        btnPutAll.OnTap(_OnPutAll);
        // _buildId is still empty here. The handler reads it at the tap, so it finds the building
        // that is shown then.
        foreach (var way in (ReadOnlySpan<Node>)[btnRank, panelScore]) way.OnTap(() => UnionBuildRankView.Show(_buildId));
        // Has to be read before _RefreshLayers first moves the panel, because each later position
        // is reckoned from it.
        _initPos = panelBuild.Rect.AnchoredPosition;
        foreach (var item in stuffItems) item.dragItem.dropRoot = dropRoot;
        foreach (var item in rewardItems) item.tips = rewardTips;
    }

    public override void OnShow()
    {
        Listen(EventConfig.BAG_INFO_UPDATE, _RefreshItems);
        Listen(moduleUnionBuild, ModuleUnionBuild.EVENT_SCORE_CHANGED, (_, param) => _OnScoreChanged((string)param[0]!));
        Listen(moduleUnionBuild, ModuleUnionBuild.EVENT_SCORE_REWARD, _RefreshRewards);
        Listen(moduleUnionBuild, ModuleUnionBuild._EVENT_PLAY_FINISHED, _RefreshRewards);
        // The event tells of any building, so others are left out. A second stage change restarts
        // the flight instead of running beside the first.
        Listen(moduleUnionBuild, ModuleUnionBuild.EVENT_STAGE_CHANGED,
            (_, param) => { if (param[0] as string == _buildId) Run(ref _timeRoutine, ShowTimeSaved()); });
        foreach (var cloud in animClouds) Drift(cloud);
        effectObj.SetActive(false);
        lihuaObj.SetActive(false);
        progEffect.Hide();
    }

    public override void OnHide()
    {
        mapEntry.Clear();
        foreach (var item in stuffItems) item.Clear();
        foreach (var layer in layers) layer.Clear();
        StopAllRoutines();
        // Stopped routines don't reach their own last line, which would set these to null. Left as
        // they were, they would keep Grow and CountUp from starting at the next visit.
        _buildRoutine = _textRoutine = _progRoutine = _timeRoutine = null;
        // The fade hangs on the group and the flight on its node, so both have to be killed. The
        // routine that would have hidden the image has just been stopped.
        Tweens.Kill(imageTimeFly);
        Tweens.Kill(imageTimeFly.Node);
        imageTimeFly.Node.SetActive(false);
        txtScoreAdd.Node.SetActive(false);
    }

    void Run(ref Routine? routine, IEnumerator steps)
    {
        routine?.Stop();
        routine = StartRoutine(steps);
    }

    /// <summary>Lets a cloud drift to and fro. Each one begins somewhere else on its way.</summary>
    static void Drift(Node cloud)
    {
        const float WAY = 60, TIME = 9;
        // Stops the drift of an earlier visit, so that two never pull at the same cloud.
        Tweens.Kill(cloud);
        float start = 0.2f + Luck.Dice().NextSingle() * 0.6f;
        var home = cloud.GetOrAdd<Home>().Place;
        // From part 0 to 1 the sine makes one whole turn, so the end of a loop meets its beginning
        // without a jump. A start of 0.25 begins at the far right, 60 from home.
        Tweens.Progress(cloud, TIME, part => cloud.LocalPosition = home + new Vector3(WAY * MathF.Sin((part + start) * 2 * MathF.PI), 0, 0))
            .SetLoops(-1);
    }

    /// <summary>Where the template has put something that moves.</summary>
    sealed class Home : Component
    {
        /// <summary>
        /// Taken at the first reading and then kept, so Place has to be asked for before anything
        /// moves the node. An animation that is cut short and begun again still starts from the
        /// same spot.
        /// </summary>
        Vector3? _place;

        public Vector3 Place => _place ??= Node.LocalPosition;
    }

    void _SetData(string buildId)
    {
        _buildId = buildId;
        mapEntry.SetData(buildId);
        // Stage 1 is where building begins and has no chest, so the first chest belongs to stage
        // 2. ShowTimeSaved reckons back with stage - 2.
        for (int i = 0; i < rewardItems.Length; i++) rewardItems[i].SetData(buildId, i + 2);
        _realProgress = moduleUnionBuild.GetUnionBuildProgress(buildId);
        // A negative value means that nothing has been shown yet: the building then stands at once
        // as it is. Otherwise _showProgress takes the old value before it is overwritten, and Grow
        // plays the difference.
        if (moduleUnionBuild.lastShowProgress < 0) moduleUnionBuild.lastShowProgress = _realProgress;
        _showProgress = moduleUnionBuild.lastShowProgress;
        moduleUnionBuild.lastShowProgress = _realProgress;
        if (moduleUnionBuild.lastShowTotalScore < 0)
            moduleUnionBuild.lastShowTotalScore = moduleUnionBuild.GetUnionBuildTotalScore(buildId);
        _RefreshItems();
        _RefreshScore(first: true);
        moduleUnionBuild.GetUnionBuildData(buildId).Forget();
    }

    // ---- goods

    void _RefreshItems()
    {
        if (_buildId == "") return;
        string[] goods = moduleTpl.GetMapBuildingTpl(_buildId)?.meltFrom ?? [];
        int sum = 0;
        stuffItems.Show(goods.Length, (cell, i) =>
        {
            int count = moduleItem.GetItemCount(goods[i]);
            sum += count;
            cell.SetData(_buildId, goods[i], count, i, this);
        });
        // Needs the sum that the cells have added up above. The lower bound of 1 hides the button
        // without goods, even if the setting is 0.
        btnPutAll.SetActive(sum >= Math.Max(1, Settings.UnionBuildOneKeyPutLimit));
    }

    async Task _OnPutAll()
    {
        if (moduleUnionBuild.IsGiving(_buildId)) return;
        if (moduleUnionBuild.GetUnionBuildStatus(_buildId) != ModuleUnionBuild.Status.Running)
        {
            UnionBuildDragDropItem.Refuse("ui.unionbuild.ended");
            return;
        }
        List<RespCommon.ItemInfo> costs = [];
        // Zip ends with the shorter list, so goods without a cell are not given. The effects start
        // here, before the server has answered.
        foreach (var (item, id) in stuffItems.Zip(moduleTpl.GetMapBuildingTpl(_buildId)?.meltFrom ?? []))
            if (moduleItem.GetItemCount(id) is > 0 and var count)
            {
                costs.Add(new() { itemId = id, count = count });
                item.PlayEffect(count, GetFlyTarget(), () => PlayProgEffect(2));
            }
        if (costs.Count == 0) return;
        PlayUnionBuildPutAnim(true);
        SoundManager.Instance.PlayEffect("general_confirm");
        SoundManager.Instance.VibrateOnceSuccess();
        await moduleUnionBuild.UpgradeUnionBuild(_buildId, costs);
    }

    // ---- points

    void _OnScoreChanged(string buildId)
    {
        if (buildId != _buildId) return;
        // Also noted as shown, so that the next opening doesn't play this growth again.
        _realProgress = moduleUnionBuild.lastShowProgress = moduleUnionBuild.GetUnionBuildProgress(buildId);
        _RefreshScore(first: false);
    }

    void _RefreshScore(bool first)
    {
        _RefreshScoreText(first);
        _RefreshProgress(first);
        _RefreshRewards();
        _RefreshStageShow();
    }

    void _RefreshRewards()
    {
        foreach (var item in rewardItems) item.Refresh();
        imgRankDot.SetActive(moduleUnionBuild.HasRankReward(_buildId));
    }

    void _RefreshScoreText(bool first)
    {
        int gain = (_realScore = moduleUnionBuild.GetUnionBuildScore(_buildId)) - _lastScore;
        _lastScore = _realScore;
        if (first) WriteScore(_realScore);
        else if (gain > 0)
        {
            Rise(txtScoreAdd, $"+{gain}");
            // A running count is left alone: it reads _realScore in each frame and goes on to the
            // new goal.
            _textRoutine ??= StartRoutine(CountUp());
        }
    }

    void WriteScore(int score) => txtScore.Value = UtilsFunc.Number(_showScore = score);

    static void Rise(Text label, string text)
    {
        const float TIME = 1.2f, WAY = 40;
        var (home, whole) = (label.Node.GetOrAdd<Home>().Place, label.Node.GetOrAdd<AlphaGroup>()); // its ground fades too
        label.Value = text;
        label.Node.SetActive(true);
        Tweens.Kill(label);
        Tweens.Progress(label, TIME, part =>
        {
            label.Node.LocalPosition = home + new Vector3(0, WAY * part, 0);
            // Stays opaque for the first two thirds of the way, then fades evenly: at part 5/6 the
            // alpha is 0.5.
            whole.Alpha = Math.Min(1, 3 * (1 - part));
        }).OnComplete(() => label.Node.SetActive(false));
    }

    IEnumerator CountUp()
    {
        yield return Wait.Seconds(0.5f);
        while (_showScore < _realScore)
        {
            // Fast at first, then slower: with 500 points to go it adds 10, and below 100 a single
            // one per frame. Without the minimum of 1 the division would give 0 for the last 49
            // and the loop would not end.
            WriteScore(Math.Min(_realScore, _showScore + Math.Max(1, (_realScore - _showScore) / 50)));
            yield return null;
        }
        _textRoutine = null;
    }

    /// <summary>Lets the time that a stage saves fly from its chest to the clock of the next map, which then runs down by it.</summary>
    IEnumerator ShowTimeSaved()
    {
        const float FLIGHT = 0.5f, FADE = 0.1f;
        int stage = moduleUnionBuild.GetUnionBuildStage(_buildId);
        // Only what this stage adds to the one before: 7200 against 3600 lets 3600 seconds fly.
        int seconds = moduleUnionBuild.GetUnionBuildStageTpl(_buildId, stage).TimeSaved()
            - moduleUnionBuild.GetUnionBuildStageTpl(_buildId, stage - 1).TimeSaved();
        if (seconds > 0 && rewardItems.ElementAtOrDefault(stage - 2) is { } chest)
        {
            Tweens.Kill(imageTimeFly);
            // The last flight has left the image faded out.
            imageTimeFly.Alpha = 1;
            imageTimeFly.Node.SetActive(true);
            imageTimeFly.Node.Position = chest.imageTime.Position;
            txtTimeFly.Value = $"-{UtilsFunc.FormatH2M2S2Trim(seconds, -1)}";
            imageTimeFly.Node.Move(transTime.Position, FLIGHT).SetEase(Ease.OutSine);
            imageTimeFly.Fade(0, FADE).SetDelay(FLIGHT);
            yield return Wait.Seconds(FLIGHT + FADE);
            imageTimeFly.Node.SetActive(false);
        }
        // Runs without a flight too, so the map entry is refreshed at each change of stage.
        mapEntry.Refresh(seconds);
        _timeRoutine = null;
    }

    // ---- the building

    void _RefreshLayers()
    {
        for (int i = 0; i < layers.Length; i++) layers[i].SetData(_buildId, i, _showProgress, this);
        // The last stage doesn't move the picture any further. With a height of 320, stage 1 stays
        // at _initPos and stage 3 lies 640 lower.
        int stage = Math.Min(_showProgress / 10, moduleUnionBuild.GetMaxStage(_buildId) - 1);
        var offset = new Vector2(0, -layerHeight * (stage - 1));
        panelBuild.Rect.AnchoredPosition = _initPos + offset;
    }

    void _RefreshStageShow()
    {
        // While Grow runs it owns the layers, and setting them now would cut into its step. It
        // sees the new _realProgress by itself.
        if (_buildRoutine is not null) return;
        _RefreshLayers();
        if (_showProgress < _realProgress) _buildRoutine = StartRoutine(Grow());
    }

    /// <summary>Lets the building grow step by step, until it is shown as tall as it really is.</summary>
    IEnumerator Grow()
    {
        const float CLIMB = 0.5f;
        yield return Wait.Seconds(0.5f);
        // The second condition keeps the index into layers valid, whatever progress is reported.
        while (_showProgress < _realProgress && _showProgress / 10 < layers.Length)
        {
            int stage = _showProgress / 10;
            yield return layers[stage].SwitchToNext();
            // With three interval scores the way is 20, 21, 22, 23, 30. A stage without a template
            // has no steps and leads straight to the next.
            bool hasMore = _showProgress % 10 < (moduleUnionBuild.GetUnionBuildStageTpl(_buildId, stage)?.intervalScores.Length ?? 0);
            _showProgress = hasMore ? _showProgress + 1 : stage * 10 + 10;
            // The same limit as in _RefreshLayers, so the slide ends just where that method then
            // puts the panel.
            if (!hasMore && stage + 1 < moduleUnionBuild.GetMaxStage(_buildId) && layerHeight != 0)
            {
                panelBuild.AnchorMove(panelBuild.Rect.AnchoredPosition - new Vector2(0, layerHeight), CLIMB);
                yield return Wait.Seconds(CLIMB);
            }
            _RefreshLayers();
        }
        _buildRoutine = null;
    }

    /// <summary>
    /// Null for an index without a position, so callers have to check; the same holds for the two
    /// lookups by stage below.
    /// </summary>
    public Node? GetAnimPos(int index) => posAnims.ElementAtOrDefault(index);

    public Node GetEffectObj() => effectObj;

    public Node? GetEffectPos(int stage) => posEffect.ElementAtOrDefault(stage);

    public Node GetLihuaObj() => lihuaObj;

    public Node? GetLihuaPos(int stage) => posLihua.ElementAtOrDefault(stage);

    public void PlayUnionBuildPutAnim(bool putAll)
    {
        // Left out while the building grows, so that it doesn't disturb the layer that is
        // changing.
        if (_buildRoutine is null) layers.ElementAtOrDefault(_showProgress / 10)?.PlayPutAnim(putAll);
    }
}
