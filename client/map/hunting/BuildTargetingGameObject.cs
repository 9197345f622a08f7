namespace Town;

/// <summary>Something to aim at. Some want to be asked a few questions first.</summary>
[ForBuildings(BuildType.Animal)]
public class BuildTargetingGameObject : BuildGameObject
{
    const int ALL_ANSWERED = -2;

    public override void OnClick()
    {
        if (ZOZire.moduleTpl.GetMapBuildingTpl(GetConfigID()) is { huntingCost: < 1 }) ZOZire.moduleView.ShowStaticTipsWithId("Module.desc.ForbitHunt", "hunt_forbit");
        else if (ZOZire.moduleUser.account is not { huntingUnlock: > 0 } && ZOZire.moduleTpl.GetMapTpl(ZOZire.moduleMap.curMapId) is { type: QMConfig.MAP_TYPE_NORMAL }) ZOZire.moduleView.ShowStaticTipsWithId("Module.desc.NeedUnlockHuntFunc", "hunt_need_unlock");
        else if (m_data is { question_id: not "", current_question: >= 0 })
        {
            LookAt();
            QuestionHuntingView.Show(m_data);
        }
        else Aim();
    }

    void Aim()
    {
        if (m_data.question_id != "")
        {
            StoryDataManager.Instance.CheckFinishQuestionStory($"{GetID()}", m_data.current_question == ALL_ANSWERED);
            if (StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        }
        if (ZOZire.moduleMap.huntingBuildingId is not 0 and var other && other != GetID())
        {
            ZOZire.moduleView.ShowStaticTipsWithId("hunting.ishunting.other");
            return;
        }
        LookAt();
        TargetingView.Show(m_data);
    }

    void LookAt()
    {
        var camera = MapCameraController.instance;
        if (Node.GetBelow<ObjHuntNode>() is { } aim) camera.MoveToScreenPosLerp(camera.GetCameraPositionByWorldPos(aim.Node.Position + aim.offset, ignoreLimit: true).xy(), open_building: true);
        else camera.MoveToTarget(m_data, ZoomType.In);
    }
}
