/*
 * Ties the parts of the menu together: it listens for news, redraws the screen and connects the
 * buttons. Changes to the bag or the mine call Refresh, while a change of energy goes to its own
 * counter. Redraw looks up the season first, then switches between the parts for the mine and
 * those for the entrance, and lets ShowAwake, ShowTools and ShowCompass draw the rest. The last
 * two rely on _baseTpl, so it has to be set before they run.
 */
namespace Town;

/// <summary>The main menu in the guild mine and at its entrance:
/// energy (hush), danger level, currency, and things that help on the way.</summary>
public sealed partial class GuildMineMenuView : ClearingMenu
{
    /// <summary>The counters: gold at the entrance, the mine's own currency (sleep sand) inside.</summary>
    public Node obj_gold, tran_gmgold;
    public Picture tran_gmgold_item;
    public Text lbl_gmgold_num;

    public Node btn_exit, img_home, img_gmine_map, btn_gm_bag, btn_bag, btn_actbag, btn_entry, btn_target, obj_target_tips, btn_altar,
        obj_altar_reward, btn_buff, btn_help, btn_jumplayer;

    /// <summary>
    /// The current season, looked up anew by each Redraw. It is null before the first one and when
    /// no season is found, so code that can run outside Redraw reads it with a null check.
    /// </summary>
    TplGuildMine? _baseTpl;

    static bool IsInGuildMine => moduleMap.IsGuildMineMap();

    public override void OnShow()
    {
        // The board is closed before the base class shows the menu, so a slide left half done last
        // time isn't seen.
        ResetTools();
        base.OnShow();
    }

    public override void OnHide()
    {
        base.OnHide();
        // Forgetting the level makes the veil start afresh. If the menu is hidden at level 3 and
        // shown again at level 3, ShowAwake compares 3 with 0 and calls Breathe.
        last_awake_level = 0;
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        Listen(EventConfig.PLAYER_SPIRITUAL_CHANGE, OnSpiritualChange);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
        foreach (string news in (string[])[ModuleGuildMine.EVENT_BASE_UPDATE, ModuleGuildMine.EVENT_BUFF_UPDATE,
                ModuleGuildMine.EVENT_SCORE_UPDATE, ModuleGuildMine.EVENT_MILEPOST_UPDATE, ModuleGuildMine.EVENT_TARGET_UPDATE,
                ModuleGuildMine.EVENT_TOOLSLEVEL_UPDATE, ModuleGuildMine.EVENT_JUMP_LAYER_UPDATE])
            Listen(moduleGuildMine, news, Refresh);
    }

    protected override void Redraw()
    {
        _baseTpl = moduleGuildMine.GetTplGuildMine();
        if (_baseTpl is null) return; // the season has ended meanwhile: the way home still shows
        base.Redraw();
        // Asked once, so that the two lists below are exact opposites: whatever the answer, one
        // group is shown and the other hidden.
        bool isInMine = IsInGuildMine;
        foreach (var part in new[] { root_awakable.Node, btn_exit, tran_gmgold, btn_gm_bag, btn_bomb, img_gmine_map })
            part.SetActive(isInMine);
        foreach (var part in new[] { obj_gold, btn_bag, btn_entry, btn_altar, img_home }) part.SetActive(!isInMine);
        tran_gmgold_item.SetTexture(moduleTpl.GetItemTpl(_baseTpl.goldItemId)?.icon);
        moduleView.BindTipsForItem(tran_gmgold, _baseTpl.goldItemId, isTop: true, isHide: false,
            bagType: QMConfig.BAG_TYPE_FORCE_GUILDMINE);
        lbl_gmgold_num.Value = $"{moduleItem.GetItemCount(_baseTpl.goldItemId)}";
        ShowAwake();
        ShowTools();
        _spiritual.Refresh();
        ShowCompass();
        btn_buff.SetActive(isInMine && moduleGuildMine.GetGuildMineBuff() is not []);
        obj_altar_reward.SetActive(moduleGuildMine.HasAltarReward() || moduleGuildMine.HasMilepostReward());
        obj_target_tips.SetActive(moduleGuildMine.GetHasRewardTarget());
        ShowJumpNotice();
    }

    protected override void WireTaps()
    {
        base.WireTaps();
        Wire(btn_home!, GoHome);
        // MayLeave comes first; if it refuses, the question about ending the run isn't asked.
        Wire(btn_exit, static () => { if (MapManager.Instance.MayLeave()) GuildMineEndView.Show(QMConfig.DREAM_END_TYPE_ACTIVE); });
        Wire(btn_spiritual, AddSpiritual);
        Wire(btn_add_spiritual, AddSpiritual);
        Wire(root_awakable.Node, () => HUDController.ShowNote(awake_tips.Node));
        foreach (var button in new[] { btn_tools, btn_tools_left, btn_tools_right }) Wire(button, () => ClickBtnTools().Forget());
        Wire(btn_bomb, TakeBomb);
        Wire(btn_compass, ClickBtnCompass);
        Wire(btn_entry, GuildMineEntryView.Show);
        Wire(btn_altar, static () => GuildMineAltarView.Show(GuildMineAltarView.GuildMineTab.Goal));
        Wire(btn_target, GuildMineTargetView.Show);
        Wire(btn_buff, GuildMineBuffShowView.Show);
        Wire(btn_gm_bag, GuildMineBagView.Show);
        // BringHome gets the first say, and the bag opens only if it returns false.
        Wire(btn_actbag, static () => { if (!moduleGuildMine.BringHome(isAsked: true)) GuildMineActBagView.Show(); });
        Wire(btn_bag, static () => GUIManager.Instance.ShowLayout(LayoutType.BagView));
        Wire(btn_help, static () => HelpItemView.Show("ui.guildmine.help"));
        Wire(btn_jumplayer, ExplainJumps);
    }

    public override void EventClickScene(object?[] all_params)
    {
        base.EventClickScene(all_params);
        foreach (var tips in new[] { awake_tips.Node, tool_tips.Node }) tips.SetActive(false);
    }

    /// <summary>Leads home. During a run, the stages of the layer are shown first.</summary>
    static void GoHome()
    {
        // Inside a run this only opens the map of stages, whose own home button makes the switch.
        // Without a season there are no stages to show, so the player is taken home directly, as
        // from the entrance.
        if (!MapManager.Instance.MayLeave()) return;
        if (IsInGuildMine && moduleGuildMine.GetTplGuildMine() is not null)
            GuildMineMapView.Show("", "", onlyShow: true, showBtnHome: true);
        else moduleMap.SwitchMap(moduleTpl.GetHomeMapId(), force: false);
    }

    // ---- jumps

    static string JumpKey => $"{moduleUser.userId}_GuildMineMaxLayerTplId";

    /// <summary>Shows a notice, once for each deeper layer at which a run may begin.</summary>
    void ShowJumpNotice() =>
        btn_jumplayer.SetActive(moduleGuildMine.maxTplId is { } deepest && deepest != moduleTpl.guildMineJumpLayer.FirstOrDefault()?.id
            && deepest != Preferences.GetText(JumpKey, ""));

    /// <summary>
    /// Confirming stores the deepest id under a key that contains the user's id. ShowJumpNotice
    /// then finds both ids equal and hides the button until maxTplId changes; for the first layer
    /// in the table it doesn't appear at all.
    /// </summary>
    void ExplainJumps() =>
        ConfirmView.Show(UtilsFunc.I18n("ui.dream.deeper"), UtilsFunc.I18n("ui.guildmine.jumplayer.desc"), oneBtn: true, funcOK: () =>
        {
            Preferences.Set(JumpKey, moduleGuildMine.maxTplId ?? "");
            Refresh();
        });
}
