/*
 * Draws one station of the chain, and the garden at the beginning of the line. SetData fetches the
 * map id and status for an index, Refresh turns them into pictures, and OnEnabled starts what
 * moves: the light, and the countdown that ticks while the station is Running. OnClick goes by the
 * same stored status. MapUIItemGarden stores no such status: its Refresh and OnClick ask the
 * modules anew whether the gate is built.
 */
namespace Town;

/// <summary>A station of the chain: over, open, next, or still to come.</summary>
public sealed class MapUIItemRift : Component
{
    static readonly Color _color = new(0.4f, 0.4f, 0.4f);

    public Picture imageBg, rawIcon;
    public Text txtName, txtTime;
    public Node imageLight, imageAdd, imageFlag, imageLock, imageDone, imageEnd, panelBox, imageClose, imageOpen, imageTime;

    int _index = -1;
    string _mapId = "";
    ModuleRift.RiftMapStatus _status = ModuleRift.RiftMapStatus.Locked;
    ChapterTipsRift _tips;
    Action<int> _pointAt;
    Repeat? _tick;

    /// <summary>Whether the station is just done, and the player can still go back into it.</summary>
    bool IsLatest =>
        _status == ModuleRift.RiftMapStatus.Finished && _index + 1 == moduleRift.GetFinishedMapCount() && moduleRift.IsRewarded();

    protected override void OnCreated()
    {
        Node.OnTap(OnClick);
        panelBox.OnTap(() => _tips.Show(imageClose));
    }

    /// <param name="pointAt">Shows which station comes first.</param>
    public void SetData(int index, ChapterTipsRift tips, Action<int> pointAt)
    {
        _index = index;
        _tips = tips;
        _pointAt = pointAt;
        (_mapId, _status) = moduleRift.GetRiftMapInfo(index);
        Refresh();
    }

    public void Refresh()
    {
        bool isNext = _status == ModuleRift.RiftMapStatus.ToOpen, isLocked = _status == ModuleRift.RiftMapStatus.Locked;
        imageBg.SetSpriteTo(moduleRift.IsSpecialMap(_index) ? "special" : "normal");
        imageEnd.SetActive(_index == RiftRules.STATIONS - 1);
        imageAdd.SetActive(isNext);
        imageFlag.SetActive(isNext);
        imageLock.SetActive(isLocked);
        imageDone.SetActive(_status == ModuleRift.RiftMapStatus.Finished && !IsLatest);
        panelBox.SetActive(IsLatest || _status == ModuleRift.RiftMapStatus.Running);
        ShowBox(isOpened: IsLatest);
        // A station that isn't opened yet has no map to look up, so it falls back to the default
        // icon and name, and the icon is darkened.
        var map = isNext || isLocked ? null : moduleTpl.GetMapTpl(_mapId);
        rawIcon.SetTexture(map?.icon ?? moduleRift.baseTpl.defaultIcon);
        rawIcon.Color = map is null ? _color : Color.White;
        txtName.Value = UtilsFunc.I18n(map?.nameId ?? moduleRift.baseTpl.defaultNameId);
        // Called by hand, because the node may be enabled already when new data comes, and light
        // and countdown must follow the new status. Running it twice does no harm, as it stops the
        // old tick first.
        OnEnabled();
    }

    protected override void OnEnabled()
    {
        imageLight.Spin(_mapId != "" && _mapId == moduleMap.curMapId && (_status == ModuleRift.RiftMapStatus.Running || IsLatest));
        _tick?.Stop();
        if (_status == ModuleRift.RiftMapStatus.Running) _tick = Repeat(_Countdown, 0, 1);
    }

    protected override void OnDisabled()
    {
        imageLight.Spin(false);
        _tick?.Stop();
    }

    /// <summary>
    /// The two ends differ. When the prize is won, the open box stays; when the time runs out, the
    /// box goes. At 0 seconds it still shows, and only a negative value hides it and stops the
    /// tick.
    /// </summary>
    void _Countdown()
    {
        int left = moduleRift.GetRewardRemainTime();
        bool isOver = moduleRift.IsRewarded() || left < 0;
        ShowBox(moduleRift.IsRewarded());
        panelBox.SetActive(moduleRift.IsRewarded() || left >= 0);
        txtTime.Value = UtilsFunc.FormatCooldownTime(Math.Max(0, left));
        if (isOver) _tick?.Stop();
    }

    void ShowBox(bool isOpened)
    {
        imageClose.SetActive(!isOpened);
        imageOpen.SetActive(isOpened);
        imageTime.SetActive(!isOpened);
    }

    /// <summary>
    /// An earlier station that is finished and left matches no branch, so a tap on it does nothing.
    /// A tap on a locked station 3 points at 2.
    /// </summary>
    void OnClick()
    {
        if (_status == ModuleRift.RiftMapStatus.ToOpen) RiftSelectView.Show();
        else if (_status == ModuleRift.RiftMapStatus.Locked) _pointAt(_index - 1);
        else if (IsLatest || _status == ModuleRift.RiftMapStatus.Running)
        {
            // From inside a rift map, closing the window is enough. Only from elsewhere is a
            // switch asked for.
            if (!moduleRift.IsRiftMap(MapManager.CurMapId)) MapChapterDataManager.Instance.RequestSwitchMap(_mapId.ToInt());
            GUIManager.Instance.HideLayout(LayoutType.ChapterView);
        }
    }
}

/// <summary>The garden, which lies at the beginning of the line of stations.</summary>
public sealed class MapUIItemGarden : Component
{
    public Picture imageBg, rawIcon, rawRewrad;
    public Text txtName;
    public Node imageLight, imageLock, imageTip;

    TplMap? _mapTpl;
    TplMapBuilding? _entryTpl;

    static string Home => moduleTpl.GetHomeMapId();

    protected override void OnCreated()
    {
        _mapTpl = moduleTpl.GetMapTpl(moduleTpl.GetGardenMapId());
        _entryTpl = moduleTpl.GardenGate;
        rawIcon.SetTexture(_mapTpl?.icon);
        txtName.Value = UtilsFunc.I18n(_mapTpl?.nameId ?? "");
        Node.OnTap(OnClick);
    }

    bool _IsEntryBuilt() => moduleMap.CheckBuildingByMapId(Home, _entryTpl?.id ?? "");

    public void Refresh()
    {
        imageLock.SetActive(!_IsEntryBuilt());
        imageTip.SetActive(moduleRift.NeedShowGardenRewardTips());
        // The page can be shown before the garden's data has arrived. Until then the chest stays
        // hidden, and the garden update calls this again.
        bool hasChest = moduleGarden.GetBaseData() is not null && moduleGarden.CanClaimReward();
        rawRewrad.Node.SetActive(hasChest);
        if (hasChest) rawRewrad.SetTexture(moduleTpl.GetGardenPrestigeLevelTpl(moduleGarden.GetBaseData()!.level)?.chestIcon);
    }

    protected override void OnEnabled() => imageLight.Spin(moduleMap.curMapId == moduleTpl.GetGardenMapId());

    protected override void OnDisabled() => imageLight.Spin(false);

    void OnClick()
    {
        if (_mapTpl is not { } garden) return;
        // The gate comes first, as nobody is sent to the garden without it. A player who is
        // already there just has the window closed, and anyone else must confirm before the map
        // switches.
        if (!_IsEntryBuilt()) ShowEntry();
        else if (moduleMap.curMapId == garden.id) GUIManager.Instance.HideLayout(LayoutType.ChapterView);
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.garden.entry.btn.go"), UtilsFunc.I18n("ui.rift.garden.confirm"),
                btnOK: UtilsFunc.I18n("ui.garden.entry.btn.go"), btnCancel: UtilsFunc.I18n("ui.time.not"),
                tex_info: garden.icon, funcOK: () =>
                {
                    GUIManager.Instance.HideLayout(LayoutType.ChapterView);
                    moduleMap.SwitchMap(garden.id, force: false);
                });
    }

    /// <summary>Leads to the gate of the garden, which is a ruin at first, or else to the shop that sells it.</summary>
    void ShowEntry()
    {
        // The gate is looked for on the home map, so from another map the window is asked to go
        // there instead. At home, a false from GotoBuilding leads to the shop.
        if (moduleMap.IsHomeMap())
        {
            GUIManager.Instance.HideLayout(LayoutType.ChapterView);
            if (!TaskDataManager.Instance.GotoBuilding(_entryTpl!.id.ToInt(), goto_in_fog: true, go_fog_first: false))
                MarketView.Show(_entryTpl.id.ToInt());
        }
        else if (moduleView.GetLayout(LayoutType.ChapterView) is ChapterView view)
            view.GotoMap(MapChapterDataManager.Instance.GetCurChapterID(), Home.ToInt(), autoHide: true);
    }
}
