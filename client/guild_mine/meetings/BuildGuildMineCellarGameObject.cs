namespace Town;

/// <summary>A side way to another map of the same layer: the dark under the bed, through which the player can crawl.</summary>
[ForBuildings(BuildType.GMineCellar)]
public sealed class BuildGuildMineCellarGameObject() : BuildWithBubble("hud_cellar_tips", BubbleRule.All)
{
    protected override bool HasSomethingToDo => true;

    public override void OnClick()
    {
        if (MapManager.Instance.MayLeave()) LookBelow().Forget();
    }

    async Task LookBelow()
    {
        if (!await Here(moduleGuildMine.GuildMineRandomCellarQuestion(moduleMap.curMapId, $"{GetID()}"))) return;
        if (moduleGuildMine.GetCellarQuestionData() is [_, ..]) GuildMineCellarView.Show($"{GetID()}", m_data.resource_id);
        else moduleView.ShowStaticTipsWithId("ui.guildmine.cellar.none");
    }
}
