using System.Collections;

namespace Town;

/// <summary>The one-stroke puzzle: one line through all lamps of a board, without lifting the finger.
/// Board after board, with chests on the way.</summary>
public sealed partial class OneStrokeGameView : LayoutBase
{
    const int LEAST_WAIT = 300;
    const float CLAIM_LATER = 0.6f, CLAIM_LOWER = 50;

    public Node mask, btnClose, btnHelp, btnOK;
    public Slider sliderProg;

    /// <summary>Hidden; each chest on the bar is a copy of it.</summary>
    public OneStrokeRewardNode rewardItem;
    public OneStrokeRewardTips tips;

    /// <summary>Shown over the last prize, to say that everything is lit.</summary>
    public Canvas canvasFinal;
    public Node imgContent;

    readonly List<OneStrokeRewardNode> _rewards = [];
    TplOneStroke? _tplGame;
    TplOneStrokeReward[] _tplRewards = [];
    string _itemId = "";

    int Solved => moduleUser.GetOneStrokeLevel(_itemId) is >= 0 and var level ? level : _tplGame!.layouts.Length;

    public static void Show(string itemId)
    {
        if (GameOf(itemId) is not { } row) return;
        if (moduleUser.HasFinishOneStroke(itemId, row))
            moduleView.ShowStaticTipsWithId("ui.onestroke.stage.clear.prompt", HUDController.NEWS);
        else Open<OneStrokeGameView>(view => view.SetData(itemId, row));
    }

    [Sample("wires")] static void ShowSample() => Show("24100");

    static TplOneStroke? GameOf(string itemId)
    {
        if (moduleMap.GetMapItem(itemId) is not { } item) return Miss($"找不到地图对象 {itemId} 对应的数据");
        if (moduleTpl.GetMapBuildingParamTpl(item.resourceId) is not { } param) return Miss($"找不到建筑 {item.resourceId} 的参数模板");
        if (param.strokeId is not { Length: > 0 } id) return Miss($"建筑 {item.resourceId} 的参数模板没有配置 strokeId");
        return moduleTpl.GetOneStrokeTpl(id) ?? Miss($"找不到一笔画游戏模板：{id}");
    }

    /// <summary>Says in the log which row or value is missing.</summary>
    static TplOneStroke? Miss(string what)
    {
        Log.Error(what);
        return null;
    }

    protected override void OnCreated()
    {
        btnHelp.OnTap(static () => HelpItemView.Show("ui.strokegame.help"));
        btnOK.OnTap(() =>
        {
            if (Claim is { isShow: true } claim) claim.SetStayTime(0);
            else Hide();
        });
    }

    static ClaimRewardsView? Claim => moduleView.GetLayout(LayoutType.ClaimRewardsView) as ClaimRewardsView;

    public override void OnShow() => Clear();

    public override void OnHide()
    {
        if (imgContent.ActiveSelf) Claim?.SetStayTime(0); // nothing else could send the last prize on its way now
        Clear();
    }

    void Clear()
    {
        StopAllRoutines();
        ClearBoard();
        RecycleNPCImage();
        tips.Hide();
        imgContent.SetActive(false);
        sliderProg.Value = 0;
    }

    void SetData(string itemId, TplOneStroke tplGame)
    {
        _itemId = itemId;
        _tplGame = tplGame;
        _tplRewards = moduleTpl.GetOneStrokeRewardLib(tplGame.rewardLibId) ?? [];
        if (_tplRewards.Length == 0) Miss($"找不到一笔画游戏奖励库模板：{tplGame.rewardLibId}");
        ShowProgress();
        var pending = Array.FindLast(_tplRewards, row => Solved >= row.condition && !moduleUser.HasGotOneStrokeReward(_itemId, row.id));
        ShowLevel(pending is null ? Solved : Math.Max(0, Solved - 1), passed: pending is not null);
        if (pending is not null) GetLevelReward(pending).Forget();
    }

    // ---- on to the next board

    /// <summary>Reports a board whose last lamp is lit, and goes on to its reward or the next board.</summary>
    async Task NotifyLevelPassed()
    {
        SoundManager.Instance.PlayEffect("lamp_light");
        var shown = Clock.Delay(LEAST_WAIT);
        _isUnsent = !await moduleUser.SubmitOneStrokeData(_itemId);
        await shown;
        if (!isShow) return;
        if (_isUnsent)
        {
            moduleView.ShowStaticTipsWithId("ui.wires.unsent");
            return;
        }
        _isPassed = true; // also if the window was opened anew before the answer: nobody solves a board twice
        ShowProgress();
        if (Array.Find(_tplRewards, row => row.condition == Solved && !moduleUser.HasGotOneStrokeReward(_itemId, row.id)) is { } row)
            await GetLevelReward(row);
        else Next();
    }

    void Next()
    {
        if (!isShow) return;
        if (moduleUser.GetOneStrokeLevel(_itemId) < 0) Hide();
        else FadeOut(() => ShowLevel(Solved, passed: false));
    }

    async Task GetLevelReward(TplOneStrokeReward row)
    {
        var chosen = await Here(Exchange(row));
        if (await moduleUser.GetOneStrokeReward(_itemId, row.id, chosen) is not { } reply)
        {
            if (isShow) Next(); // the reward waits until the window next opens
            return;
        }
        var drops = reply.AsPlayerDropOut();
        var show = GUIManager.Instance.HereOrLater(() =>
            BagDataManager.Instance.OnMineOutput(drops, QMConfig.MAPITEM_TYPE_ITEM, isShow ? Next : null));
        if (!isShow) return;
        ShowProgress();
        if (drops.ItemDrops.Count == 0) Next();
        else if (moduleUser.GetOneStrokeLevel(_itemId) < 0) StartRoutine(ShowStageClear());
        show();
    }

    /// <summary>Asks whether to exchange a reward. If there are several that could be exchanged, it asks about the first.</summary>
    static async Task<List<TplReproductionConversion>> Exchange(TplOneStrokeReward row)
    {
        if (moduleTask.ConversionsOf(row.RewardItems, [moduleMap.curMapId]) is not [var first, ..]) return [];
        var answer = new TaskCompletionSource<List<TplReproductionConversion>>();
        RewardConvertView.Show([first], chosen => answer.TrySetResult(chosen), noClose: true);
        return await answer.Task;
    }

    /// <summary>Keeps the last prize on the screen until the player has seen that all boards are done.</summary>
    IEnumerator ShowStageClear()
    {
        yield return Wait.Until(static () => Claim is { isShow: true });
        if (Claim is not { } claim || Canvas.Of(claim.Node) is not { } below) yield break;
        claim.SetStayTime(-1);
        claim.SetStartDelay(CLAIM_LATER);
        claim.SetItemOffset(new(0, -CLAIM_LOWER, 0));
        canvasFinal.Order = below.Order + 1;
        imgContent.SetActive(true);
        imgContent.Grow();
    }

    // ---- the bar

    /// <summary>Fills the bar. Each chest has an equal stretch of it, however many boards that is.
    /// After the last chest there may be another stretch without one.</summary>
    void ShowProgress()
    {
        int[] goals = [.. _tplRewards.Select(static row => row.condition)];
        if (goals.Length == 0) return;
        int boards = _tplGame!.layouts.Length, solved = Solved, count = goals.Length + (goals[^1] == boards ? 0 : 1);
        while (_rewards.Count < goals.Length) _rewards.Add(NewReward(_rewards.Count));
        foreach (var (i, node) in _rewards.Index())
        {
            node.Node.SetActive(i < goals.Length);
            if (i < goals.Length)
                node.SetData(_tplRewards[i], solved, moduleUser.HasGotOneStrokeReward(_itemId, _tplRewards[i].id), (i + 1f) / count);
        }
        sliderProg.MoveValue(Share(goals, boards, solved), 0.1f);
    }

    public static float Share(int[] goals, int boards, int solved)
    {
        int reached = Array.FindLastIndex(goals, goal => solved >= goal), count = goals.Length + (goals[^1] == boards ? 0 : 1);
        int from = reached < 0 ? 0 : goals[reached], to = reached + 1 == goals.Length ? boards : goals[reached + 1];
        return ((from == to ? 0 : (float)(solved - from) / (to - from)) + reached + 1) / count;
    }

    OneStrokeRewardNode NewReward(int index)
    {
        var node = rewardItem.Node.Copy(rewardItem.Node.Parent, $"{index}").Get<OneStrokeRewardNode>()!;
        node.icon.OnTap(() => tips.Show(node.icon.Node, _tplRewards[index]));
        return node;
    }
}

/// <summary>A chest on the bar, and after how many boards it opens.</summary>
public sealed class OneStrokeRewardNode : Component
{
    public Image icon;
    public Node txbg;
    public Text text;

    public void SetData(TplOneStrokeReward row, int solved, bool isTaken, float place)
    {
        var middle = Node.Rect;
        middle.AnchorMin = middle.AnchorMax = new(place, 0.5f);
        middle.AnchoredPosition = default;
        icon.SetSpriteTo(isTaken ? "open" : "close");
        text.Value = solved < row.condition ? $"<color=#E0FF10>{solved}</color>/{row.condition}" : $"{row.condition}";
    }
}

/// <summary>What lies in a chest on the bar.</summary>
public sealed class OneStrokeRewardTips : GuildActTipsSimple
{
    public RewardItemEx[] items;

    /// <summary>Marks what the player could exchange.</summary>
    public Node[] flags;

    /// <summary>Shown if there are more rewards than fit.</summary>
    public Node rawMark;

    public override void Show(Node target, params object?[] param)
    {
        if (param is not [TplOneStrokeReward row, ..]) return;
        var rewards = row.RewardItems;
        bool hasMore = rewards.Length > items.Length;
        rawMark.SetActive(hasMore);
        for (int i = 0; i < items.Length; i++)
        {
            bool isShown = i < rewards.Length && !(hasMore && i == items.Length - 1);
            items[i].Node.SetActive(isShown);
            flags[i].SetActive(isShown
                && moduleTask.CheckReproductionRewardConversion(moduleMap.curMapId, row.rewardIds[i], row.rewardTypes[i]) is not null);
            if (!isShown) continue;
            items[i].tex_icon.SetTexture(rewards[i].icon);
            items[i].lbl_count.Value = $"x{row.rewardNums[i]}";
        }
        base.Show(target);
    }
}
