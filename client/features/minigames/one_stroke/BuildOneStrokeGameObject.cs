namespace Town;

/// <summary>The building of the one-stroke puzzle, lamps without a wire.
/// Its bubble goes when every board is solved and every chest is open.</summary>
[ForBuildings(BuildType.OneStroke)]
public sealed class BuildOneStrokeGameObject() : BuildWithBubble("hud_onestroke_info", BubbleRule.All,
    (ZOZire.moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE), (ZOZire.moduleUser, ModuleUser.EVENT_ONESTROKE_STAGECLEAR))
{
    protected override bool HasSomethingToDo => !ZOZire.moduleUser.HasFinishOneStroke($"{m_data.id}");

    public override void OnClick()
    {
        if (!m_data.IsFinished || ZOZire.moduleOtherUser.Viewing) base.OnClick();
        else OneStrokeGameView.Show($"{m_data.id}");
    }
}
