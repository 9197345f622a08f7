/*
 * Ties a map building to its lens game: the bubble asks whether everything was found, and a tap
 * zooms in and opens the window under the same map and building ids.
 */
namespace Town;

/// <summary>A building that holds a picture to be searched with a lens.</summary>
[ForBuildings(BuildType.Magnifier)]
public sealed class BuildMagnifierGameObject() : BuildWithBubble("hud_magnifier_tips", BubbleRule.All,
    (moduleMagnifier, ModuleMagnifier.EVENT_MAGNIFIER_UPDATE))
{
    protected override bool HasSomethingToDo => !moduleMagnifier.IsMagnifierDone(moduleMap.curMapId, $"{m_data.id}");

    public override IEnumerable<string> GetOtherModels(TplMapBuilding row)
    {
        // Without a template the building keeps just its base models.
        var thing = moduleTpl.GetMagnifierTpl(moduleTpl.GetMapBuildingParamTpl(row.id)?.magnifierId);
        return thing is null ? base.GetOtherModels(row) : [.. base.GetOtherModels(row), thing.prefab];
    }

    public override void OnClick()
    {
        // While another player is being viewed, no game opens.
        if (moduleOtherUser.Viewing) base.OnClick();
        else
        {
            MapCameraController.instance.MoveToTarget(m_data, ZoomType.In);
            MagnifierView.Show(moduleMap.curMapId, $"{m_data.id}");
        }
    }
}
