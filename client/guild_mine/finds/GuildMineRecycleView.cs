/*
 * Lets the player fill a limited selection of finds and sends it off through the chute. The
 * selection lives in the module, so taps change it there and then call Refresh, which redraws both
 * lists, the counter and the buttons. Throw sends it, and the window closes after the animation if
 * that succeeds, or stays open for another try.
 */
namespace Town;

/// <summary>The window of the laundry chute: chosen finds go home at once, beyond the usual limit, but raise the danger level.</summary>
public sealed class GuildMineRecycleView : GuildMineRecycleLayout
{
    const int LANDS_MS = 900;

    public Node btn_help, btn_auto, btn_certain, lbl_empty;
    public GridView select_view;
    public Text lbl_capacity, gid_num, lbl_awake;

    string _buildingId = "";
    /// <summary>
    /// The limit is kept in two parts, from the building and from blessings, because the counter
    /// shows them apart: 5 and 2 with 3 chosen read "3/5(+2)", though 7 fit.
    /// </summary>
    int _itemNum, _buffNum;

    int Most => _itemNum + _buffNum;

    public static void Show(string buildingId, string resourceId) =>
        Open<GuildMineRecycleView>(view => view.SetData(buildingId, resourceId));

    public override void OnShow()
    {
        base.OnShow();
        btn_help.OnTap(static () => HelpItemView.Show("ui.guildmine.recycle.help"));
    }

    /// <summary>
    /// The other window for choosing finds uses the same selection, so it must not outlive this
    /// one.
    /// </summary>
    public override void OnHide() => moduleGuildMine.ClearRecoveryList();

    public void SetData(string buildingId, string resourceId)
    {
        var row = moduleTpl.GetMapBuildingParamTpl(resourceId);
        _buildingId = buildingId;
        _itemNum = row?.itemNum ?? 0;
        _buffNum = moduleGuildMine.GetBuffValueByParam(QMConfig.GMINERECOVERY);
        int noise = row?.addAwakeValue ?? 0;
        lbl_awake.Value = UtilsFunc.I18n("ui.guildmine.recyce.awake",
            GuildMineRules.Stirring(noise, moduleGuildMine.GetBuffValueByParam(QMConfig.GMINEAWAKEVALUEADDRATIO)));
        btn_auto.OnTap(() =>
        {
            moduleGuildMine.AutoSelectRecovery(Most, _gidList);
            Refresh();
        });
        btn_certain.OnTap(Throw);
        Refresh();
    }

    public override void Refresh()
    {
        // Fewer finds than the limit also count as full: with 4 finds and room for 7, btn_clear
        // replaces btn_auto at 4 chosen. Without finds, both are hidden.
        int most = Math.Min(_gidList.Length, Most);
        lbl_capacity.Value = UtilsFunc.I18n("ui.guildmine.pocket.pacacity",
            $"{moduleGuildMine.GetBaseData()?.itemCount ?? 0}/{moduleGuildMine.GetPocketSize()}");
        gid_num.Value = UtilsFunc.I18n("ui.guildmine.recyce.count", $"{_selectList.Count}/{_itemNum}")
            + (_buffNum == 0 ? "" : $"<color=#F26C00>(+{_buffNum})</color>");
        lbl_empty.SetActive(_gidList is []);
        btn_auto.SetActive(_selectList.Count < most);
        btn_clear.SetActive(most > 0 && _selectList.Count >= most);
        ShowFinds(gid =>
        {
            if (_selectList.Count >= Most) moduleView.ShowStaticTipsWithId("ui.guildmine.recyce.full");
            else moduleGuildMine.AddRecoveryList(gid);
            Refresh();
        });
        ShowStacks(select_view, _selectList, static _ => false, gid =>
        {
            moduleGuildMine.RemoveRecoveryList(gid);
            Refresh();
        });
    }

    async Task Throw()
    {
        if (_selectList is [])
        {
            moduleView.ShowStaticTipsWithId("ui.guildmine.recycle.empty");
            return;
        }
        // While this is set, the base ignores bag updates, which would otherwise drop the sent
        // stacks from the selection and redraw the lists during the request.
        _isTaking = true;
        // ToArray reads the places now, while the cells still show the stacks. A stack without a
        // cell has no place and is skipped by the animation.
        var flights = Chosen.Select((stack, i) => (stack, select_view.GetItemByIndex(i)?.Position)).ToArray();
        bool isSent = await Here(moduleGuildMine.GuildMineRecovery(moduleMap.curMapId, _buildingId));
        _isTaking = false;
        if (isSent) await PlayRecycleAnim(flights);
        else Refresh();
    }

    async Task PlayRecycleAnim(((string[]? Icon, int Count) Stack, Vector3? From)[] flights)
    {
        bg_view.SetActive(false);
        foreach (var (stack, from) in flights)
            if (from is { } place) Fly(stack, place);
        // Only the panel is hidden so far; the window stays until the finds have had time to reach
        // the bag button.
        await Here(Delay(LANDS_MS));
        Hide();
    }
}
