namespace Town;

/// <summary>A house whose people work in the workshops.</summary>
[ForBuildings(BuildType.Workerhouse)]
public sealed class BuildWorkerGameObject : BuildGameObject
{
    public override void OnClick() => GUIManager.Instance.HUDController?.SetWorkerInfo(m_data);
}
