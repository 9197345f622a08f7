/*
 * Ties a tree's look, taps and prizes to its remaining hit points. Grown and GetYield compare
 * LeftCost with the same thresholds, so the model number and the prizes still to come move on
 * together. A tap brings the camera to the tree and opens LumberView, where the felling takes
 * place.
 */
namespace Town;

/// <summary>A tree that is felled stroke by stroke. It looks smaller as its hit points fall.</summary>
[ForBuildings(BuildType.Lumber)]
public class BuildLumberGameObject : BuildGameObject
{
    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (!moduleOtherUser.Viewing) Listen(EventConfig.MAP_INFO_UPDATE, EventRefresh);
    }

    /// <summary>
    /// Takes no notice of param: the model's name is worked out again from m_data, whichever object
    /// the news was about.
    /// </summary>
    public void EventRefresh(object?[] param) => SetModelName(m_data.GetResName());

    /// <summary>The model's number: how many thresholds, from the highest down, its hit points have reached.</summary>
    protected override string Grown(BaseGameObjectData data)
    {
        string[] segments = moduleTpl.GetMapBuildingParamTpl(data.resource_id)?.lumberHPSegments ?? [];
        // With thresholds 100, 50 and 20, 120 points left give 0, 60 give 1, and exactly 50
        // already give 2. Thresholds of 0 are passed over.
        return Numbered("_",
            1 + Array.FindLastIndex(segments, segment => segment.ToInt() is not 0 and var hitPoints && hitPoints >= data.LeftCost));
    }

    public override void OnClick()
    {
        if (moduleTpl.GetMapBuildingTpl(GetConfigID()) is null) return;
        var camera = MapCameraController.instance;
        // An aim point may lie near the edge of the map, so the camera's limit is ignored for it.
        if (Node.GetBelow<ObjHuntNode>() is { } aim)
            camera.MoveToScreenPosLerp(camera.GetCameraPositionByWorldPos(aim.Node.Position + aim.offset, ignoreLimit: true).xy(),
                open_building: true);
        else camera.MoveToTarget(m_data, ZoomType.In);
        LumberView.Show(m_data);
    }

    public override void OnHold()
    {
        if (!m_data.IsFinished) base.OnHold();
        else if (MapCameraController.instance.InputStatus == MapInputStatus.Normal) MapManager.Instance.OnShowResInfo(m_data);
    }

    /// <summary>Lumber gives something each time its strength falls below a mark.</summary>
    public override (string? NameId, IEnumerable<int> Items) GetYield()
    {
        var param = moduleTpl.GetMapBuildingParamTpl(m_data.resource_id);
        string[] marks = param?.lumberHPSegments ?? [], libraries = param?.lumberRewardLibTpls ?? [];
        // Counts the marks already reached, whose libraries are skipped below: with marks 100, 50
        // and 20 and 60 points left, the first library is left out.
        int passed = 1 + Array.FindLastIndex(marks, mark => mark.ToInt() is not 0 and var strength && strength >= m_data.LeftCost);
        var ids = from library in libraries.Skip(passed)
                  let row = moduleTpl.GetRewardLib(library)
                  where row is not null
                  from reward in row.rewardTypes.Zip(row.rewardIds, QMConvert.ConvertRewardStrToConfigItemId)
                  select reward;
        return (moduleTpl.GetMapBuildingTpl(m_data.resource_id)?.nameId, ids);
    }
}
