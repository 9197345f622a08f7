namespace Town;

/// <summary>A building of an event that is improved step by step and turned into a chest in the end.</summary>
[ForBuildings(BuildType.Turnable)]
public sealed class BuildTurnableGameObject : BuildGameObject
{
    public override void OnClick()
    {
        MapCameraController.instance.MoveToTarget(m_data, ZoomType.In);
        TurnBuildingsView.Show(m_data);
    }
}
