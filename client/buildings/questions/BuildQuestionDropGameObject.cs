namespace Town;

/// <summary>A building that asks its questions when it is tapped; once all are answered it is a building like any other.</summary>
[ForBuildings(BuildType.BuildingQuestion)]
public sealed class BuildQuestionDropGameObject : BuildGameObject
{
    public override void OnClick() => Ask().Forget();

    async Task Ask()
    {
        if (moduleNet.IsWaiting<ReqGetBuildingQuestion>()) return; // or the answers would change places
        var questions = moduleBuildingQuestion;
        string mapId = moduleMap.curMapId, series = moduleTpl.GetMapBuildingParamTpl(GetConfigID())?.question ?? "";
        await Here(questions.GetBuildingQuestion(mapId, GetID()));
        if (GUIManager.Instance.IsMapCovered) return; // the player may have opened a window since the tap
        UIItemAnimationManager.Instance.cache_world_position = GetCenterWorldPos(); // the reward comes from here
        if (questions.GetCurQuestionData(mapId, GetID()) is { currQuestion: >= 0 } && moduleTpl.GetBuildingQuestionTpl(series) is not null)
            QuestionDropView.Show(series, $"{GetID()}", $"{GetConfigID()}");
        else base.OnClick();
    }
}
