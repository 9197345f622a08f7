namespace Town;

/// <summary>A laundry chute that sends some finds home during a run. It can be used once.</summary>
[ForBuildings(BuildType.GMineRecovery)]
public sealed class BuildGuildMineRecoveryGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (m_data.status < 0) GuildMineRecycleView.Show($"{GetID()}", $"{m_data.resource_id}");
        else base.OnClick();
    }
}
