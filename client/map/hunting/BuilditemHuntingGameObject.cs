/*
 * Answers a tap on the target: refuses with a message when melt_from is empty, otherwise moves the
 * camera there and opens the item window.
 */
namespace Town;

/// <summary>Something that goes when enough is thrown at it.</summary>
[ForBuildings(BuildType.ItemHunting)]
public sealed class BuilditemHuntingGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (build_config.melt_from.Length == 0)
        {
            moduleView.ShowStaticTipsWithId("Module.desc.ForbitHunt", "hunt_forbit");
            return;
        }
        var camera = MapCameraController.instance;
        // An ObjHuntNode below sets the point to look at, shifted by its offset.
        if (Node.GetBelow<ObjHuntNode>() is { } aim)
            camera.MoveToScreenPosLerp(camera.GetCameraPositionByWorldPos(aim.Node.Position + aim.offset, ignoreLimit: true).xy(),
                open_building: true);
        else camera.MoveToTarget(m_data, ZoomType.In);
        itemHuntingView.Show(m_data);
    }
}
