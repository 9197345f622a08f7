namespace Town;

/// <summary>Big Huff, who guards the stairs of a dream.</summary>
[ForBuildings(BuildType.HuntingAttribute)]
public sealed class BuildGuildMineBossHuntingGameObject : BuildTargetingGameObject
{
    public override void OnClick()
    {
        if (IsFree() && CanAim()) GuildMineBossHuntingView.Show(LookAt(isNear: false));
    }
}
