/*
 * Shows the stamina pot with the model that ModuleStaminaPot names for its level, and opens
 * StaminaPotInfoView when it is clicked.
 */
namespace Town;

/// <summary>The stamina pot on the map. It looks finer with every level.</summary>
[ForBuildings(BuildType.StaminaPot)]
public sealed class BuildStaminaPotGameObject : BuildGameObject
{
    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        // The module stores the new level before it sends this event.
        Listen(moduleStaminaPot, ModuleStaminaPot.EVENT_STAMINAPOT_LEVELUP, () => SetModelName(m_data.GetResName()));
    }

    protected override string LookOfTheMoment(BaseGameObjectData data) => moduleStaminaPot.GetStaminaPotResName();

    public override void OnClick()
    {
        MapCameraController.instance.MoveToTarget(m_data, ZoomType.In);
        StaminaPotInfoView.Show(m_data);
    }
}
