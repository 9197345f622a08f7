namespace Town;

/// <summary>The entrance to the guild mine, a guest bed. Its bubble invites players with enough energy to start a run.</summary>
[ForBuildings(BuildType.GMineEnter)]
public sealed class BuildGuildMineEnterGameObject() : BuildWithBubble("hud_gmentry_tips",
    BubbleRule.Built | BubbleRule.OutOfFog | BubbleRule.AtHome | BubbleRule.NotMoved, (null, EventConfig.PLAYER_SPIRITUAL_CHANGE))
{
    protected override bool HasSomethingToDo => moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL) > GuildMineEntryView.MinSpiritual;

    public override void OnClick() => GuildMineEntryView.Show();
}

/// <summary>The way out of a map: to one of the next stages, or a layer deeper.</summary>
[ForBuildings(BuildType.GMineExit)]
public sealed class BuildGuildMineExitGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (!MapManager.Instance.MayLeave()) return;
        var mine = moduleGuildMine;
        if (moduleTpl.GetGuildMineMapStageTpl(mine.GetCurStageId()) is { nextIds: [_, ..] })
            GuildMineMapView.Show($"{GetID()}", "", onlyShow: false, showBtnHome: true);
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.guildmine.nextlayer.title"), UtilsFunc.I18n("ui.guildmine.nextlayer"),
                btnOK: UtilsFunc.I18n(CommonTexts.ALL_RIGHT), btnCancel: UtilsFunc.I18n("ui.btn.cancel"),
                funcOK: () => mine.GuildMineEnterMap($"{GetID()}", "", "", autoBuy: false).Forget());
    }
}
