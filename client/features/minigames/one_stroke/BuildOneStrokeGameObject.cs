namespace Town;

/// <summary>The building of the one-stroke puzzle, lamps without a wire.
/// Its bubble goes when every board is solved and every chest is open.</summary>
[ForBuildings(BuildType.OneStroke)]
public sealed class BuildOneStrokeGameObject() : BuildWithBubble("hud_onestroke_info", BubbleRule.All,
    (moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE), (moduleUser, ModuleUser.EVENT_ONESTROKE_STAGECLEAR))
{
    protected override bool HasSomethingToDo => !moduleUser.HasFinishOneStroke($"{m_data.id}");

    public override void OnClick()
    {
        if (!m_data.IsFinished || moduleOtherUser.Viewing) base.OnClick();
        else OneStrokeGameView.Show($"{m_data.id}");
    }
}
