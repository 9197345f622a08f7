/*
 * Offers the player a drink from the bowl, which lowers the danger level through moduleGuildMine.
 * While the status is negative, the bowl reports something to do and takes the "_unused" state. A
 * tap on an unused bowl leads from OnClick through a question to Drink; with another status the
 * base class handles the tap.
 */
namespace Town;

/// <summary>A bowl of warm milk that lowers the danger level, once.</summary>
[ForBuildings(BuildType.GMinePensieve)]
public sealed class BuildGuildMinePensieveGameObject() : BuildWithBubble("hud_pensieve_tips",
    BubbleRule.OutOfFog | BubbleRule.AtHome | BubbleRule.NotMoved)
{
    protected override bool HasSomethingToDo => m_data.status < 0;

    protected override string State(BaseGameObjectData data) => data.status < 0 ? "_unused" : "";

    public override void OnClick()
    {
        if (m_data.status != Construction.UNUSED)
        {
            base.OnClick();
            return;
        }
        int value = moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.value ?? 0;
        string question = $"{UtilsFunc.I18n("ui.guildmine.pensieve.desc")}\n\n{UtilsFunc.I18n("ui.guildmine.pensieve.value", value)}";
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), question, funcOK: () => Drink().Forget(),
            tex_info: moduleTpl.GetMapBuildingTpl(m_data.resource_id)?.icon);
    }

    /// <summary>
    /// At a danger level below 1 no request is sent, so the bowl stays as it is. Without base data
    /// the request still goes out.
    /// </summary>
    async Task Drink()
    {
        if (moduleGuildMine.GetBaseData() is { awakeValue: < 1 })
        {
            moduleView.ShowStaticTipsWithId("ui.guildmine.pensieve.calm");
            return;
        }
        if (await Here(moduleGuildMine.GuildMinePensieve(moduleMap.curMapId, $"{GetID()}"))) SoundManager.Instance.PlayEffect("hill_sigh");
        RefreshTips(false);
    }
}
