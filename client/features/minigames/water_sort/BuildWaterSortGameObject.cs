/*
 * Ignores taps in fog or while viewing another player, leaves an unfinished building to the base
 * class, and opens the puzzle's entry window for a finished one.
 */
namespace Town;

/// <summary>The building of the sorting puzzle, a shelf of jars.</summary>
[ForBuildings(BuildType.WaterSorting)]
public sealed class BuildWaterSortGameObject()
    : BuildWithBubble("hud_minigame_tips", BubbleRule.All, (moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE))
{
    protected override bool HasSomethingToDo => true;

    public override void OnClick()
    {
        if (m_data.IsInFog() || moduleOtherUser.Viewing) return;
        if (!m_data.IsFinished) base.OnClick();
        else WaterSortEntryView.Show($"{m_data.id}");
    }
}
