namespace Town;

/// <summary>A building on another map that a task is about: what its next stage costs, and the way there.</summary>
public sealed class TaskGotoBuildView : LayoutBase
{
    public Picture tex_map, tex_building;
    public Node btn_goto, spr_mask;
    public Text lbl_building_name, lbl_building_status;
    public TaskGotoBuildItem[] list;

    internal static readonly LayoutType[] Behind =
        [LayoutType.TaskGotoBuildView, LayoutType.TaskView, LayoutType.TaskActivityView, LayoutType.TaskMapView];

    /// <param name="itemNums">Kinds of buildings; the last that is still a site there counts.</param>
    /// <param name="stage">The stage that the task knows of; empty for the first.</param>
    public static void Show(string goMapId, int[] itemNums, string stage) => Open<TaskGotoBuildView>(view =>
    {
        var sites = moduleMap.GetBuildDataByMapId(goMapId).Values;
        int building = itemNums.LastOrDefault(id => sites.Any(site => site.status != Construction.FINISHED && site.resourceId == $"{id}"),
            itemNums.FirstOrDefault());
        view.UpdateData(goMapId.ToInt(), building, int.TryParse(stage, out int known) ? known : 1);
    });

    [Sample("go-build")]
    static void Sample() => Show("1", [2010105], "1");

    public override void OnShow()
    {
        spr_mask.OnTap(Hide);
        Listen(EventConfig.BAG_INFO_UPDATE, FillAgain);
    }

    public void UpdateData(int map_id, int building_id, int building_stage)
    {
        btn_goto.OnTap(() => Go(map_id, building_id));
        tex_map.SetTexture(moduleTpl.GetMapTpl(map_id)?.icon);
        if (MapBuildingConfig.GetRow(building_id) is not { } row) return;
        tex_building.SetTexture(row.icon);
        lbl_building_name.Value = UtilsFunc.I18n(row.name);

        int[][] stages = [row.GetStage1Cost(map_id), row.GetStage2Cost(map_id), row.GetStage3Cost(map_id)];
        lbl_building_status.Value = UtilsFunc.I18n("ui.stage.title", building_stage,
            Math.Max(Array.FindLastIndex(stages, static costs => costs.Length > 0) + 1, 1));
        int[] costs = building_stage is 2 or 3 ? stages[building_stage - 1] : stages[0];
        var cost = costs is [var first, ..] ? moduleTpl.GetMapBuildingCostTpl(first) : null;
        list.Show(cost?.costIds.Length ?? 0, (cell, i) => cell.SetData(cost!.costIds[i].ToInt(), cost.costNums[i], HideTips));
    }

    void HideTips()
    {
        foreach (var cell in list) cell.trips.SetActive(false);
    }

    /// <summary>Leads to the building, behind a door of this map or on another map. From there the way goes on by itself.</summary>
    static void Go(int map, int building)
    {
        GUIManager.Instance.Hide(Behind);
        var tasks = TaskDataManager.Instance;
        if (moduleTpl.GetMainMapId($"{map}") == $"{MapManager.Instance.GetSceneID()}")
        {
            if (MapManager.Instance.GetObjectDataByGotoMapId(map, find_in_fog: true) is not { } door)
            {
                TaskDataManager.TellToExplore();
                return;
            }
            if (!door.IsFinished || door.IsInFog())
            {
                tasks.GotoSubMapEntry(map);
                return;
            }
        }
        tasks.AddTaskGuide(map, building, 0);
        MapChapterDataManager.Instance.RequestSwitchMap(map);
    }
}

/// <summary>One good that it needs. A tap leads to where that can be had, or says what it is.</summary>
public sealed class TaskGotoBuildItem : UIItemPoolComponent
{
    const float SMALL = 0.8f, POP = 0.25f;
    static readonly Color Lacking = new(1, 0.5294118f, 0.21176471f), Enough = new(0.06666667f, 0.93333334f, 0);

    public Picture tex_item_icon;
    public Text lbl_count, lbl_tittle, lbl_desc;
    public Node trips;

    /// <param name="on_click_help">Called before this item explains itself.</param>
    public void SetData(int cost_item_id, int cost_item_num, Action on_click_help)
    {
        var row = ItemConfig.GetRow(cost_item_id);
        int owned = BagDataManager.Instance.GetItemCountById(cost_item_id, 0);
        tex_item_icon.SetTexture(row?.icon);
        lbl_count.Value = $"{owned}/{cost_item_num}";
        lbl_count.Color = owned < cost_item_num ? Lacking : Enough;
        trips.SetActive(false);
        Node.OnTap(() =>
        {
            if (TaskDataManager.Instance.GotoResourceByOutput(cost_item_id, goto_in_fog: true, go_fog_first: false, goMultiTargets: true))
            {
                GUIManager.Instance.Hide(TaskGotoBuildView.Behind);
                return;
            }
            on_click_help();
            lbl_tittle.Value = UtilsFunc.I18n(row?.name ?? "");
            lbl_desc.Value = UtilsFunc.I18n(row?.desc ?? "");
            trips.SetActive(true);
            Tweens.Kill(trips);
            trips.Scale(SMALL, POP).OnEnd(() => trips.Scale(1, POP));
        });
    }
}
