namespace Town;

/// <summary>The window of the magic mirror: shows the stages around the current one, and exchanges the map of one of the next.</summary>
public sealed class GuildMineMirrorView : LayoutBase
{
    /// <summary>The kind of a map that is a riddle already.</summary>
    const string QUESTION = QMConfig.GUILDMINE_MAPTYPE_QUESTION;

    public Node mask, btn_close, btn_help;
    public GuildMineMirrorItem cur_stage;
    public GuildMineMirrorItem[] around_stage;
    public Node btn_ok;
    public Image self_icon;

    string _buildingId = "", selectStageId = "";

    public override bool HideMainMenu => true;

    public static void Show(string buildingId, string resourceId) =>
        Open<GuildMineMirrorView>(view => view.SetData(buildingId, resourceId));

    protected override void OnCreated()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.guildmine.mirror.help"));
        btn_ok.OnTap(() => Confirm().Forget());
    }

    void SetData(string buildingId, string resourceId)
    {
        _buildingId = buildingId;
        cur_stage.SetData(moduleGuildMine.GetCurStageId(), -1, this);
        for (int i = 0; i < around_stage.Length; i++) around_stage[i].SetData(null, i, this);
        if (moduleUser.GetCurrentAccountIconTpl() is { } face) self_icon.SetTexture(face.icon);
        SelectStageId("");
    }

    internal void SelectStageId(string stageId)
    {
        selectStageId = stageId;
        foreach (var cell in around_stage) cell.Mark(stageId);
        btn_ok.Grey(stageId == "");
    }

    async Task Confirm()
    {
        if (selectStageId == "") moduleView.ShowStaticTipsWithId("ui.guildmine.mirror.choose");
        else if (moduleTpl.GetGuildMineMapTpl(moduleGuildMine.GetMapIdByStageId(selectStageId)) is { gMineType: QUESTION })
            moduleView.ShowStaticTipsWithId("ui.guildmine.mirror.ques");
        else
        {
            string stage = selectStageId;
            bool isDone = await moduleGuildMine.GuildMineMagicMirror(moduleMap.curMapId, _buildingId, stage);
            if (isDone)
                moduleView.ShowStaticTips(UtilsFunc.I18n("ui.guildmine.succeed",
                        UtilsFunc.I18n(moduleTpl.GetMapTpl(moduleGuildMine.GetMapIdByStageId(stage))?.nameId ?? "")),
                    HUDController.NEWS);
            Hide();
        }
    }
}

/// <summary>A stage in the mirror.</summary>
public sealed class GuildMineMirrorItem : Component
{
    /// <summary>The steps from the current stage to those around it, which are numbered by row and place.</summary>
    static readonly int[] Steps = [-1, 100, 101, 1, -100, -101];

    /// <summary>A stage that is known, and the mist over one that isn't.</summary>
    public Node bg, shadow;

    /// <summary>The marks for a stage that can be chosen, and for the chosen one.</summary>
    public Node bg_canselect, select;
    public Image icon_map;

    string _stageId = "";

    /// <param name="stageId">Only given for the current stage, with the index -1.</param>
    internal void SetData(string? stageId, int index, GuildMineMirrorView view)
    {
        string current = moduleGuildMine.GetCurStageId() ?? "";
        _stageId = index < 0 ? stageId ?? "" : index < Steps.Length ? $"{current.ToInt() + Steps[index]}" : "";
        bool isMissing = moduleGuildMine.GetMapInfo()?.emptyStageIds?.Contains(_stageId) == true;
        var row = isMissing ? null : moduleTpl.GetGuildMineMapTpl(moduleGuildMine.GetMapIdByStageId(_stageId));
        bool isNext = row is not null && moduleTpl.GetGuildMineMapStageTpl(current)?.nextIds.Contains(_stageId) == true;
        bg.SetActive(row is not null);
        shadow.SetActive(row is null);
        bg_canselect.SetActive(isNext);
        icon_map.SetTexture(row?.icon);
        icon_map.SetGreyColor(!isNext && index >= 0);
        Node.OnTap(() =>
        {
            if (isNext) view.SelectStageId(select.Active ? "" : _stageId);
            else
                moduleView.ShowStaticTipsWithId(index < 0 ? "ui.guildmine.mirror.here"
                    : row is null ? "ui.guildmine.mirror.mist"
                    : "ui.guildmine.mirror.past");
        });
    }

    internal void Mark(string chosen) => select.SetActive(chosen != "" && chosen == _stageId);
}
