namespace Town;

/// <summary>The main menu's entry for the player's task in the guild contest. A tap says what it is about.</summary>
public sealed class GuildActItemTaskEntry : MainMenuButton
{
    public GuildActTipsTask tips;

    internal static RespCommon.RespGuildActData? Data => moduleGuildAct.GetActDataForHUD();

    internal static TplGuildActivityTask? Task => Data?.GetTaskTpl();

    public override bool IsOpen => Task is not null;

    protected override string[]? Icon => Task?.icon;

    public override string Info => Task is { } task ? $"{Data!.curr}/{task.targetNum}" : "";

    protected override float? Progress => Task is { targetNum: > 0 } task ? Data!.curr / (float)task.targetNum : null;

    protected override bool IsDone => Task is { } task && Data!.curr >= task.targetNum;

    public override bool HasNews => IsDone;

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_TASK_CHANGE), (moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_HUD_CHANGE)];

    protected override void OnDisabled() => tips.Hide();

    /// <summary>Opens the tip. From the overview of folded events, which closes, it opens the contest at once.</summary>
    protected override void OnTapped()
    {
        if (Node.Parent?.Name == slot) tips.Show();
        else GuildActView.Show((int)GuildActView.Tab.Auto);
    }

    public override void OnClickScene() => tips.Hide();

    public override void Tick()
    {
        base.Tick();
        tips.Refresh();
    }
}

/// <summary>The tip with the player's task: what it is, how long it can wait, and buttons that lead on.</summary>
public sealed class GuildActTipsTask : Component
{
    /// <summary>The first two lead to where the task is done, and to the board.</summary>
    public Node btnGo, btnGoto, panelTime, panelScore;
    public Text txtTitle, txtTime, txtScore;

    protected override void OnCreated()
    {
        btnGo.OnTap(() =>
        {
            Hide();
            QuickTaps.IgnoreTapsBelow(btnGo); // the second one of a double click doesn't take the finger away that shows the place
            if (moduleTpl.GetGoLogicTpl(GuildActItemTaskEntry.Task?.gologicId) is { } way) moduleItem.GotoWithLogicParams(way);
        });
        btnGoto.OnTap(() =>
        {
            Hide();
            GuildActView.Show((int)GuildActView.Tab.Auto);
        });
    }

    public void Show()
    {
        Node.SetActive(true);
        Refresh();
    }

    public void Hide() => Node.SetActive(false);

    public void Refresh()
    {
        if (!Node.ActiveSelf) return;
        if (GuildActItemTaskEntry.Data is not { } data || data.GetTaskTpl() is not { } task)
        {
            Hide();
            return;
        }
        bool isDone = data.curr >= task.targetNum;
        txtTitle.Value = isDone ? UtilsFunc.I18n("ui.guild.act.task.finish") : task.GetTaskDesc();
        btnGo.SetActive(!isDone && task.gologicId != "");
        panelTime.SetActive(!isDone);
        panelScore.SetActive(!isDone);
        txtScore.Value = $"{task.score}";
        txtTime.Value = data.time - Now is > 0 and var left ? TimeManager.FormatCountdown2(left) : "";
    }
}
