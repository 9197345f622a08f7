/*
 * A tap opens the messages of this building on the current map; under a level limit it only tells
 * the level.
 */
namespace Town;

/// <summary>A message board on the map.</summary>
[ForBuildings(BuildType.MsgBoard)]
public sealed class BuildMsgBoardGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (IsLevelLimited()) Tell(UtilsFunc.I18n("tips.levellimited", GetLevelLimited()), "tips.levellimited");
        else MsgBoardContentView.Show(ZOZire.moduleMap.curMapId, $"{m_data.id}");
    }
}
