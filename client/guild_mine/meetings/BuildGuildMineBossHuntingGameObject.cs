namespace Town;

/// <summary>A boss that guards the way out of a map. He is called Big Huff, and cheered up rather than fought.</summary>
[ForBuildings(BuildType.HuntingAttribute)]
public sealed class BuildGuildMineBossHuntingGameObject : BuildTargetingGameObject
{
    public override void OnClick()
    {
        if (IsFree() && CanAim()) GuildMineBossHuntingView.Show(LookAt(isNear: false));
    }
}
