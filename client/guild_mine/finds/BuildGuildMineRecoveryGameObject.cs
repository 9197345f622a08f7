namespace Town;

/// <summary>The laundry chute of a dream. It can be used once.</summary>
[ForBuildings(BuildType.GMineRecovery)]
public sealed class BuildGuildMineRecoveryGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (m_data.status < 0) GuildMineRecycleView.Show($"{GetID()}", $"{m_data.resource_id}");
        else base.OnClick();
    }
}
