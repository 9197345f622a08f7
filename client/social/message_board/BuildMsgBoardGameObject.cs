/*
 * Turns a tap on a board into its view of notes, or into a hint while the level is too low.
 */
namespace Town;

/// <summary>A message board on the map.</summary>
[ForBuildings(BuildType.MsgBoard)]
public sealed class BuildMsgBoardGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (IsLevelLimited()) TellLevelNeeded();
        else MsgBoardContentView.Show(moduleMap.curMapId, $"{m_data.id}");
    }
}
