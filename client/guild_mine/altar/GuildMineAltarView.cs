namespace Town;

/// <summary>The window of the guild's altar, a pillow: what members give and get for it, milestones, and rankings of guilds.</summary>
public sealed class GuildMineAltarView : LayoutBase, IForMembers, IGuildNews
{
    public enum GuildMineTab { Goal, Miles, RankL, RankG }

    public Node mask, btn_close, btn_help;

    /// <summary>One for each page.</summary>
    public ToggleTag[] tags;
    public GuildMineTabBase[] tab_view;

    /// <summary>Shown while a milestone's reward is waiting.</summary>
    public Node obj_reward;

    /// <summary>Shows how long the season still lasts.</summary>
    public Node obj_time;
    public Text lbl_time;

    int end_time;

    static RespCommon.OperationScheduleData? Schedule => moduleActivity.GetActivityGuildMineData(getMap: false);

    public override bool HideMainMenu => true;

    /// <summary>Opens the window or, if the altar isn't available, says why.</summary>
    public static void Show(GuildMineTab tab)
    {
        if (moduleView.GetLayout(LayoutType.GuildMineAltarView) is GuildMineAltarView { isShow: true } open) open._SwitchTo(tab);
        else if (!moduleGuild.IsOpened() || !moduleGuild.IsJoined()) moduleView.ShowStaticTipsWithId("ui.guild.invite.noguild");
        else if (Schedule is not { status: ActivityState.RUNNING or ActivityState.ENDED })
            moduleView.ShowStaticTipsWithId(CommonTexts.IS_OVER);
        else Open<GuildMineAltarView>(view => view._SwitchTo(tab));
    }

    [Sample("pillow")] static void ShowGoals() => Show(GuildMineTab.Goal);

    [Sample("pillow-miles")] static void ShowMiles() => Show(GuildMineTab.Miles);

    [Sample("pillow-street")] static void ShowStreet() => Show(GuildMineTab.RankL);

    [Sample("pillow-town")] static void ShowTown() => Show(GuildMineTab.RankG);

    protected override void OnCreated()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.guildmine.altar.help"));
        for (int i = 0; i < tags.Length; i++)
        {
            var tab = (GuildMineTab)i;
            tags[i].obj.OnTap(() => _SwitchTo(tab));
        }
    }

    void _SwitchTo(GuildMineTab tab)
    {
        for (int i = 0; i < Math.Min(tags.Length, tab_view.Length); i++)
        {
            tab_view[i].Node.SetActive(i == (int)tab);
            tags[i].Show(i == (int)tab);
        }
    }

    public override void OnShow()
    {
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_MILEPOST_UPDATE, _RefreshNews);
        Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, _RefreshTabCtrl);
        foreach (var page in tab_view) page.OnViewShow();
        _SwitchTo(GuildMineTab.Goal);
        _RefreshNews();
        _RefreshTabCtrl();
    }

    public override void OnHide()
    {
        foreach (var page in tab_view)
        {
            page.OnViewHide();
            page.Node.SetActive(false);
        }
    }

    void _RefreshNews() => obj_reward.SetActive(moduleGuildMine.HasMilepostReward());

    /// <summary>Shows the time that is left. Without a season, closes the window.</summary>
    void _RefreshTabCtrl()
    {
        if (Schedule is not { status: ActivityState.RUNNING or ActivityState.ENDED } season)
        {
            Hide();
            return;
        }
        obj_time.SetActive(season.status == ActivityState.RUNNING);
        end_time = season.endTime;
        UpdatePerSecond();
    }

    public override void UpdatePerSecond() => lbl_time.Value = UtilsFunc.formatH2M2S2Timer(Math.Max(0, end_time - Now));
}

/// <summary>A page of the altar's window.</summary>
public class GuildMineTabBase : ListeningComponent
{
    /// <summary>Whether the season is over, so that its rewards are handed over.</summary>
    protected static bool IsOver => moduleActivity.GetActivityGuildMineData(getMap: false) is { status: ActivityState.ENDED };

    /// <summary>Called when the window opens.</summary>
    public virtual void OnViewShow() { }

    public virtual void OnViewHide() { }

    protected override void OnDisabled() => StopListening();
}
