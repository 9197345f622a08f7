using static Town.RespCommon;

namespace Town;

/// <summary>The altar's main page: the guild's points, the rewards on the way, and the items that can be given.</summary>
public sealed class GuildMineTabGoal : GuildMineTabBase
{
    const float GROWS = 0.5f;

    public Slider schedule_score;
    public GuildMineScoreItem[] score_items;
    public GuildMineScoreDragItem[] drag_items;
    public Text lbl_score;
    public Node bg_scoreitem, btn_allin, btn_rank;

    /// <summary>The surface into which things sink that were given.</summary>
    public ItemCostDragDropSurface surface;

    /// <summary>The altar, a pillow with a look for each of its sizes.</summary>
    public Image imageAltar;

    int _stage = -1;

    static TplGuildMineAltarStage? Stage =>
        moduleTpl.mapBuildings.FirstOrDefault(static row => row.logic == QMConfig.LOGIC_TYPE_ALTAR) is { } altar
            ? moduleGuildMine.GetGuildMineAltarCurrStageTpl(altar.id)
            : null;

    static string[] Soft => moduleGuildMine.GetTplGuildMine()?.scoreItemList ?? [];

    bool HasAny => Array.Exists(drag_items, static cell => cell.Node.ActiveSelf && cell.Left > 0);

    protected override void OnCreated()
    {
        btn_rank.OnTap(GuildMineScoreShowView.Show);
        btn_allin.OnTap(GiveAll);
        imageAltar.Node.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.dream.pillow.hint"));
    }

    public override void OnViewHide() => _stage = -1;

    protected override void OnEnabled()
    {
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_SCORE_UPDATE, Refresh);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
        Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, Refresh);
        SetData().Forget();
    }

    public async Task SetData()
    {
        Refresh();
        await Here(moduleView.Load(moduleGuildMine.GuildGetMineRewardData()));
        if (Node.Active && IsOver && moduleGuildMine.HasAltarReward()) await moduleGuildMine.GuildMineGetAllScoreReward();
    }

    public void Refresh()
    {
        bg_scoreitem.SetActive(!IsOver);
        if (moduleGuildMine.GetScoreData() is not { } data
                || moduleActivity.GetActivityGuildMineData(getMap: false)?.actScoreRewardTpl is not { targetList: var steps })
            return;
        lbl_score.Value = UtilsFunc.I18n("ui.guildmine.altar.score", data.score);
        CalculateSchedule(data.score, steps);
        score_items.Show(steps.Length, (cell, i) => cell.SetData(steps[i], data, steps.Length, i));
        drag_items.Show(Soft.Length, (cell, i) => cell.SetData(Soft[i], this));
        btn_allin.Grey(!HasAny);
        if (Stage is { } stage) Grow(stage.stage);
    }

    /// <summary>Shows the altar's size. It swells when it has just reached the next one.</summary>
    void Grow(int stage)
    {
        if (stage == _stage) return;
        bool isNews = _stage >= 0 && stage > _stage;
        _stage = stage;
        imageAltar.Get<Styles>()?.Apply($"{stage}");
        if (!isNews) return;
        Tweens.Kill(imageAltar.Node);
        imageAltar.Node.LocalScale = new(0.8f);
        imageAltar.Node.Scale(1, GROWS).SetEase(Ease.OutBack);
        SoundManager.Instance.PlayEffect("building_done");
    }

    /// <summary>Fills the bar. Its steps are equally far apart, however many points lie between them.</summary>
    public void CalculateSchedule(float curScore, RewardTargetList[] targetList)
    {
        int passed = targetList.Count(step => step.score <= curScore);
        float from = passed == 0 ? 0 : targetList[passed - 1].score;
        schedule_score.Value = passed == targetList.Length
            ? 1
            : (passed + (curScore - from) / (targetList[passed].score - from)) / targetList.Length;
    }

    // ---- giving

    /// <returns>Whether anything can be given now; if not, the player has been told why.</returns>
    public bool Accepts()
    {
        if (moduleActivity.GetActivityGuildMineData(getMap: false) is { status: ActivityState.RUNNING }) return true;
        moduleView.ShowStaticTipsWithId(CommonTexts.IS_OVER);
        return false;
    }

    async Task GiveAll()
    {
        if (!HasAny)
        {
            moduleView.ShowStaticTipsWithId(CommonTexts.SOMETHING_MISSING);
            return;
        }
        if (!Accepts()) return;
        surface.SetIcons([.. drag_items.Where(static cell => cell.Node.ActiveSelf && cell.Left > 0)
            .Select(static cell => cell.ItemId.ToInt())], bg_scoreitem.Position);
        SoundManager.Instance.PlayEffect("general_confirm");
        await moduleGuildMine.GuildMineUpgradeScoreBuilding("", 0);
    }
}

/// <summary>A reward on the bar of the guild's points.</summary>
public sealed class GuildMineScoreItem : Component
{
    public Image icon;
    public Text lbl_score;

    /// <summary>The mark of a claimed reward, and the light around one that can be claimed.</summary>
    public Node done, obj_effect, reward_mask;

    public void SetData(RewardTargetList reward, RespGuildMineScoeData scoreData, int length, int i)
    {
        icon.SetTexture(reward.icon);
        lbl_score.Value = $"{reward.score}";
        bool isReached = scoreData.score >= reward.score, isTaken = scoreData.GetStatusByIdx(length, i) != 0;
        done.SetActive(isReached && isTaken);
        foreach (var light in (Node[])[obj_effect, reward_mask]) light.SetActive(isReached && !isTaken);
        if (isReached && !isTaken)
        {
            EventListener.Get(icon.Node).onPress = null; // a tap unpacks it, and must not open its tips
            icon.Node.OnTap(() => moduleGuildMine.GuildMineGetScoreReward(i));
            return;
        }
        icon.Node.OnTap((Action?)null);
        moduleView.BindCommonRewardTips(icon.Node, reward.RewardItems,
            UtilsFunc.I18n("ui.guildmine.altar.step", reward.score), UtilsFunc.I18n("ui.order.reward"), isTop: true);
    }
}
