namespace Town;

/// <summary>The stages of a layer: where the player is, which ones lie behind, and where they can go. Their face walks there.</summary>
public sealed class GuildMineMapView : LayoutBase
{
    const float WALK = 1;

    public Node mask, btn_close, btn_home, obj_self;
    public GuildMineMapItem[] map_items;
    public Text lbl_layer;
    public RawImage self;

    (string Building, string Stage, bool OnlyShow, bool ShowHome) _shown = ("", "", true, true);
    bool _isWalking;

    /// <summary>Where the player is.</summary>
    public int curIndex;

    public override bool HideMainMenu => true;

    [Sample("dream-map")] static void Look() => Show("", "", onlyShow: true, showBtnHome: true);

    /// <param name="buildingId">The way out that was used; "" to only look at the map.</param>
    /// <param name="stageId">The stage to which the player has just come, so that their face walks there; "" for none.</param>
    public static void Show(string buildingId, string stageId, bool onlyShow, bool showBtnHome) =>
        Open<GuildMineMapView>(view => view.SetData(buildingId, stageId, onlyShow, showBtnHome));

    protected override void OnCreated()
    {
        btn_home.OnTap(() =>
        {
            Tweens.Kill(obj_self); // whoever turns back doesn't arrive
            moduleMap.SwitchMap(moduleTpl.GetHomeMapId(), force: false);
        });
    }

    public override void OnShow()
    {
        _isWalking = false;
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_MAP_UPDATE, () => Draw());
    }

    public override void OnHide() => Tweens.Kill(obj_self);

    /// <summary>The window can't be closed while the player's face is walking.</summary>
    protected override void CloseByHand()
    {
        if (!_isWalking) Hide();
    }

    void SetData(string buildingId, string stageId, bool onlyShow, bool showBtnHome)
    {
        _shown = (buildingId, stageId, onlyShow, showBtnHome);
        Draw();
        self.SetTexture(moduleUser.GetCurrentAccountIconTpl()?.icon);
        Put(curIndex);
        if (stageId != "") Move(stageId);
    }

    void Draw()
    {
        var blessings = moduleGuildMine.GetMapTypeList();
        for (int i = 0; i < map_items.Length; i++) map_items[i].SetData(i, _shown.Building, this, blessings, _shown.OnlyShow);
        lbl_layer.Value = UtilsFunc.I18n("ui.guildmine.map.layer", moduleGuildMine.GetMapInfo()?.layer ?? 1);
        btn_home.SetActive(_shown.ShowHome);
    }

    void Put(int index)
    {
        obj_self.SetParent(map_items[index].Node, keepPlace: false);
        obj_self.LocalPosition = default;
    }

    public void Move(string stageId)
    {
        if (Array.FindIndex(map_items, cell => cell.stageId == stageId) is >= 0 and var index) curIndex = index;
        SelfMove(curIndex);
    }

    /// <summary>Lets the player's face walk to a stage, then closes the window and calls back. If something else closes it before, such as
    /// the button that leads home, nobody is called.</summary>
    public void SelfMove(int index, Action? callback = null)
    {
        if (_isWalking) return;
        _isWalking = true;
        obj_self.SetParent(map_items[index].Node, keepPlace: true);
        obj_self.LocalMove(default, WALK).SetEase(Ease.InOutSine).OnComplete(() =>
        {
            Hide();
            callback?.Invoke();
        });
    }
}

/// <summary>A stage of the layer.</summary>
public sealed class GuildMineMapItem : Component
{
    public string stageId = "";
    public Node bg, pass, bg_cur, select, done, obj_buff_up;
    public RawImage icon_map, buff_icon;

    public void SetData(int index, string buildingId, GuildMineMapView view, Dictionary<string, List<string>> blessings, bool onlyShow)
    {
        foreach (var mark in (Node[])[bg_cur, done, select, pass, obj_buff_up]) mark.SetActive(false);
        Node.OnTap((Action?)null);
        var layer = moduleGuildMine.GetMapInfo();
        string mapId = moduleGuildMine.GetMapIdByStageId(stageId) ?? "", here = moduleGuildMine.GetCurStageId() ?? "";
        bool isMissing = layer?.emptyStageIds?.Contains(stageId) == true || moduleTpl.GetGuildMineMapTpl(mapId) is null;
        bg.SetActive(!isMissing);
        if (isMissing || moduleTpl.GetGuildMineMapTpl(mapId) is not { } map || moduleTpl.GetGuildMineMapStageTpl(stageId) is not { } stage)
            return;

        var from = moduleTpl.GetGuildMineMapStageTpl(here);
        if (layer?.hideStageIds?.Contains(stageId) == true) bg.SetActive(from is not null && Math.Abs(stage.row - from.row) < 2);
        icon_map.SetTexture(map.icon);
        var helping = blessings.GetValueOrDefault(map.gMineType);
        bool isNext = false, isPast = false;
        if (stageId == here)
        {
            view.curIndex = index;
            bg_cur.SetActive(true);
        }
        else if (layer?.finishStageList?.Contains(stageId) == true)
        {
            isPast = true;
            done.SetActive(true);
            bg.SetActive(true);
        }
        else if (stage.row > (from?.row ?? 0))
        {
            bool follows = from?.nextIds.Contains(stageId) == true;
            isNext = follows && !onlyShow;
            select.SetActive(isNext);
            if (follows) bg.SetActive(true);
            if (follows && helping is [var first, ..])
            {
                obj_buff_up.SetActive(true);
                buff_icon.SetTexture(moduleTpl.GetGuildMineBuffTpl(helping.Find(moduleGuildMine.LastsLonger) ?? first)?.icon);
            }
        }
        else isPast = true;
        pass.SetActive(isPast);
        icon_map.SetGreyColor(isPast);
        if (stageId == here) Node.OnTap(() => Node.Pulse()); // the player is there already
        else if (bg.ActiveSelf) Node.OnTap(() => GuildMineMapInfoView.Show(mapId, buildingId, stageId, isNext, view, index, helping));
    }
}
