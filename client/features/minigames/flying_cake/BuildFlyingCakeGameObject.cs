/*
 * Sends a tap on the finished building to the start window of the stacking game; an unfinished
 * one, or another player's, keeps the base class's click.
 */
namespace Town;

/// <summary>The building of the stacking game, a cake stand.</summary>
[ForBuildings(BuildType.FlyingCake)]
public sealed class BuildFlyingCakeGameObject() : BuildWithBubble("hud_flyingcake_tips", BubbleRule.All,
    (moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE))
{
    protected override bool HasSomethingToDo => true;

    public override void OnClick()
    {
        if (!m_data.IsFinished || moduleOtherUser.Viewing) base.OnClick();
        else FlyingCakeStartView.Show(moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.cakeId ?? "", $"{m_data.id}");
    }
}
