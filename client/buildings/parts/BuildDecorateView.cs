namespace Town;

/// <summary>Decorates a building: a wheel of parts for each place, the building as it would look,
/// and the rewards for owning many parts.</summary>
public sealed partial class BuildDecorateView : LayoutBase
{
    public Node mask, btnHelp, btnClose;
    public Text txtTitle;
    public BuildDecorateBuildItem buildItem;
    public Image btnSave;
    public BuildDecorateScrollCtrl[] scrollCtrls;
    public BuildDecorateRewardPanel rewardPanel;

    /// <summary>The explanations of parts and of rewards.</summary>
    public GuildActTipsText partTips;
    public BuildDecorateTipsReward rewardTips;

    /// <summary>Where parts that come as rewards fly to.</summary>
    public Node flyTarget;

    /// <summary>Empty while the window is closed.</summary>
    string _buildId = "";

    /// <summary>What the player has chosen here, by place; empty for none.</summary>
    readonly Dictionary<string, string> _dictPlacePart = [];

    public override bool HideMainMenu => true;

    /// <param name="partId">A part that is already selected; empty for those that stand there.</param>
    public static void Show(string buildId, string partId = "")
    {
        string look = moduleTpl.GetMapBuildingParamTpl(buildId)?.uiprefabName ?? "";
        Open<BuildDecorateView>(view => view._SetData(buildId, partId), asset: look == "" ? null : look);
    }

    protected override void OnCreated()
    {
        btnHelp.OnTap(static () => HelpItemView.Show("ui.build.decorate.help", ""));
        btnSave.Node.OnTap(Save);
        foreach (var wheel in scrollCtrls)
        {
            wheel.onPartSelectChange = _OnPartSelect;
            wheel.scrollChangeEvent += _RefreshSaveBtn;
        }
    }

    public override void OnShow()
    {
        Listen(moduleMapBuilding, ModuleMapBuilding.EVENT_BUILD_PART_CHANGE, _RefreshScroll);
        Listen(moduleMapBuilding, ModuleMapBuilding.EVENT_BUILD_PLACE_CHANGE, (_, _) =>
        {
            _RefreshScroll();
            _RefreshSaveBtn();
        });
        Listen(moduleMapBuilding, ModuleMapBuilding.EVENT_BUILD_PART_UNLOCK_CHANGE, (_, _) =>
        {
            _RefreshScroll();
            rewardPanel.Refresh();
        });
        Listen(moduleMapBuilding, ModuleMapBuilding.EVENT_BUILD_PART_UNLOCK_REWARD_CHANGE, rewardPanel.Refresh);
    }

    public override void OnHide()
    {
        _RecycleBuildRes();
        _buildId = "";
    }

    void _SetData(string buildId, string partId)
    {
        _buildId = buildId;
        _dictPlacePart.Clear(); // forgets what was chosen for another building
        rewardPanel.SetData(buildId);
        txtTitle.Value = UtilsFunc.I18n(moduleTpl.GetMapBuildingTpl(buildId)?.nameId ?? "");
        var given = moduleTpl.GetMapBuildingPartTpl(partId) is { } row && row.buildingId == buildId ? row : null;
        foreach (var wheel in scrollCtrls)
        {
            wheel.SetData(buildId, given);
            _dictPlacePart[wheel.placeId] = moduleMapBuilding.GetPartByPlace(buildId, wheel.placeId);
        }
        if (given is not null) _dictPlacePart[given.placeId] = given.id;
        _RefreshScroll();
        rewardPanel.Refresh();
        _RefreshSaveBtn();
        _LoadBuildRes();
        rewardPanel.CheckReward().Forget();
    }

    void _OnPartSelect(string placeId, string partId)
    {
        _dictPlacePart[placeId] = partId;
        buildItem.ShowPlacePart(placeId, partId);
        _RefreshSaveBtn();
    }

    void _RefreshScroll()
    {
        foreach (var wheel in scrollCtrls) wheel.Refresh();
    }

    void _RefreshSaveBtn() => btnSave.Grey(_buildId == "" || !_CheckCanSave());

    /// <summary>Whether no wheel is turning, something has changed, and the player owns every chosen part.</summary>
    bool _CheckCanSave() => !IsTurning && Differs && _dictPlacePart.Values.All(moduleMapBuilding.IsPartUnlocked);

    bool IsTurning => Array.Exists(scrollCtrls, static wheel => wheel.IsScrolling());

    bool Differs => _dictPlacePart.Any(choice => choice.Value != moduleMapBuilding.GetPartByPlace(_buildId, choice.Key));

    async Task Save()
    {
        if (IsTurning) return;
        if (!_CheckCanSave())
        {
            moduleView.ShowStaticTipsWithId(Differs ? "ui.build.decorate.locked" : "ui.build.decorate.same");
            return;
        }
        string[] placeIds = [.. scrollCtrls.Select(static wheel => wheel.placeId)];
        await moduleMapBuilding.SetBuildingPart(_buildId, placeIds,
            [.. placeIds.Select(place => _dictPlacePart.GetValueOrDefault(place, ""))]);
    }

    /// <summary>Shows a part that came as a reward at its place. The player's own choices stay.</summary>
    public void ShowBuildItemPart(string placeId, string partId) =>
        buildItem.ShowPlacePart(placeId,
            moduleTpl.GetMapBuildingPartTpl(partId) is { type: TplMapBuildingPart.BY_ITSELF }
                ? moduleMapBuilding.GetPartByPlace(_buildId, placeId)
                : partId);
}
