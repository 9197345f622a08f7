/*
 * Shows one building site and lets the player pay for its current stage. Show hands the site to
 * SetData; Refresh, which also runs on map and bag events, reads it again from MapManager, fills
 * in title, stage and reward, and ends with CheckUpgradable, which fills the conditions and
 * decides whether the button appears. The button runs RequestBuildBuilding, which holds
 * is_upgrade_lock until the answer is in. Meanwhile events don't refresh the window and the player
 * can't close it.
 */
namespace Town;

/// <summary>A building site: what the current stage needs and what it brings. Every building is built here, stage by stage.</summary>
public sealed partial class BuildBuildingsView : LayoutBase
{
    const int GARDEN_FIELD = (int)BuildType.PlantCultivation;

    public Node mask, btnBuild;
    public Text lblTitle, lblDesc, lblStatus, lblReward, lblBuild, lbl_awake;
    public Image texIcon, texReward;
    public BuildBuildingConditionItem[] conditions;

    /// <summary>
    /// Null until SetData, and again once Refresh no longer finds the site on the map.
    /// </summary>
    BaseGameObjectData? targetData;

    /// <summary>Whether the player has pressed the button and the server hasn't answered yet.</summary>
    bool is_upgrade_lock { get; set => btnBuild.Grey(field = value); }

    public override bool HideMainMenu => true;

    public static void Show(BaseGameObjectData targetData) =>
        Open<BuildBuildingsView>(view => view.SetData(targetData), about: targetData.id);

    public override void OnShow()
    {
        Listen(EventConfig.MAP_INFO_UPDATE, EventRefresh);
        Listen(EventConfig.BAG_INFO_UPDATE, EventRefresh);
        // The setter also takes the grey off the button.
        is_upgrade_lock = false;
        btnBuild.OnTap(RequestBuildBuilding);
    }

    protected override void CloseByHand()
    {
        if (!is_upgrade_lock) Hide();
    }

    public void SetData(BaseGameObjectData targetBuilding)
    {
        targetData = targetBuilding;
        Refresh();
    }

    void EventRefresh(object?[] param)
    {
        // Changes that come in during a request are skipped; after a refusal RequestBuildBuilding
        // releases the lock and refreshes by itself.
        if (!is_upgrade_lock && isShow) Refresh();
    }

    public void Refresh()
    {
        if (targetData is null) return;
        // Read again by id, so that stage and status are those MapManager holds now. A site that
        // is gone gives null and closes the window below, just as a finished one does.
        targetData = MapManager.Instance.GetGameObjectData(targetData.id);
        if (targetData is not { IsFinished: false } site || MapBuildingConfig.GetRow(site.resource_id) is not { } row)
        {
            Hide();
            return;
        }
        lblTitle.Value = UtilsFunc.I18n(row.type == GARDEN_FIELD ? "ui.garden.text.field" : row.name);
        texIcon.SetTexture(row.icon);
        lblStatus.Value = UtilsFunc.I18n("ui.stage.title", site.status, StagesOf(row));
        ShowReward(row, site.status);
        ShowAwakeValue(site.resource_id);
        CheckUpgradable();
    }

    static int StagesOf(MapBuildingConfig row)
    {
        int map = MapManager.CurMapId;
        return Construction.Stages(row.GetStage1Cost(map), row.GetStage2Cost(map), row.GetStage3Cost(map));
    }

    void ShowReward(MapBuildingConfig row, int stage)
    {
        int map = MapManager.CurMapId;
        string[] ids = row.GetRewardItemIds(map);
        int[] counts = row.GetRewardItemNums(map), exp = row.GetRewards(map);
        // Items take precedence; the plain amounts count only when no item ids are set. Stages
        // start at 1 and arrays at 0, so stage 2 shows ids[1] with counts[1], and an empty id
        // hides the reward of that stage.
        if (ids.Length > 0)
        {
            if (ids.Length < stage || ids.Length != counts.Length)
                Log.Error($"建筑{row.id}的建造阶段道具奖励配置错误，阶段是{stage}, 道具id长度{ids.Length}, 道具数量长度{counts.Length}"); // too few, or without numbers
            else if (moduleTpl.GetItemTpl(ids[stage - 1]) is { } item) Show(item.icon, counts[stage - 1], ids[stage - 1] != "");
        }
        else
        {
            // Stages past the end of the list bring nothing: with two entries, stage 3 gives 0,
            // which hides the icon and empties the text.
            int amount = stage <= exp.Length ? exp[stage - 1] : 0;
            Show(Settings.FinanceItem(4), amount, amount != 0);
        }

        void Show(string[] icon, int amount, bool isShown)
        {
            texReward.SetTexture(icon);
            texReward.Node.SetActive(isShown);
            lblReward.Value = isShown ? $"+{amount}" : "";
        }
    }

    void ShowAwakeValue(int buildingId)
    {
        int value = moduleMap.IsGuildMineMap() ? moduleTpl.GetMapBuildingParamTpl(buildingId)?.addAwakeValue ?? 0 : 0;
        lbl_awake.Node.SetActive(value != 0);
        if (value == 0) return;
        // The bonus is a percentage, rounded up: a value of 15 with a buff of 10 gains 1.5,
        // rounded to 2, and shows as 17.
        value += (int)MathF.Ceiling(moduleGuildMine.GetBuffValueByParam(QMConfig.GMINEAWAKEVALUEADDRATIO) / 100f * value);
        lbl_awake.Value = UtilsFunc.I18n("ui.guildmine.building.awake", value);
    }

    /// <summary>The row with the cost of the current stage, which depends on how many copies are finished; null for none.</summary>
    static int? CostOf(BaseGameObjectData site, MapBuildingConfig row)
    {
        int map = MapManager.CurMapId;
        int[] costs = site.status switch { 1 => row.GetStage1Cost(map), 2 => row.GetStage2Cost(map), _ => row.GetStage3Cost(map) };
        return Construction.Cost(costs, MapManager.Instance.GetBuildingFinishCountByResourceId(site.resource_id));
    }

    /// <summary>
    /// Without a cost for this stage the conditions and the button disappear. The button is hidden,
    /// not greyed, when ShowAll returns false, because grey is kept for a running request.
    /// </summary>
    public void CheckUpgradable()
    {
        if (targetData is not { } site || MapBuildingConfig.GetRow(site.resource_id) is not { } row || CostOf(site, row) is not { } costId
            || moduleTpl.GetMapBuildingCostTpl(costId) is not { } cost)
        {
            foreach (var cell in conditions) cell.Node.SetActive(false);
            btnBuild.SetActive(false);
            return;
        }
        lblDesc.Value = UtilsFunc.I18n(cost.desc);
        lblBuild.Value = UtilsFunc.I18n(cost.btnNameId == "" ? "button.build.1" : cost.btnNameId);
        btnBuild.SetActive(BuildBuildingConditionItem.ShowAll(conditions, costId, cost));
    }
}
